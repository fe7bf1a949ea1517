#pragma once
// The keys of shader properties that are set every frame, looked up once.
#include "engine/draw/Properties.h"
#include "engine/scene/Component.h"

class ShadersProperties : public engine::Component {
public:
    struct Keys {
        engine::PropertyName tintColorId{"_TintColor"}, colorId{"_Color"}, alphaId{"_Alpha"}, frameId{"_Frame"};
    };

    static const Keys& Ids();
    static void RefreshIds() { Ids(); }  // a key never changes, so only the first call has work to do

    void OnCreate() override { RefreshIds(); }
};
