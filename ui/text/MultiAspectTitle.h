#pragma once
// A title that can be small or big. The big one has a background.
#include <string_view>

#include "engine/scene/Component.h"

class RtlTextEx;

class MultiAspectTitle : public engine::Component {
public:
    engine::Ref<engine::SceneObject> background;  // shown only behind the big title
    float sizeSmall = 60, sizeBig = 100;          // height of the title's object
    engine::Ref<RtlTextEx> titleText;
    float textScaleSmall = 0.7f, textScaleBig = 1;

    void SetAspect(bool bigAspect);
    void SetText(std::string_view content);
};
