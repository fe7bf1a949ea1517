#pragma once
// A title that is sometimes small and sometimes big, on a plate.
#include <string_view>

#include "engine/scene/Component.h"

class RtlTextEx;

class MultiAspectTitle : public engine::Component {
public:
    engine::Ref<engine::SceneObject> background;  // only behind the big one
    float sizeSmall = 60, sizeBig = 100;          // its height
    engine::Ref<RtlTextEx> titleText;
    float textScaleSmall = 0.7f, textScaleBig = 1;

    void SetAspect(bool bigAspect);
    void SetText(std::string_view content);
};
