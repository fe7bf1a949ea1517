#pragma once
// An upright bar of power, with a mark at the best shot.
#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}

class UIEnergyBar : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::RectTransform> shotBarRectTransform;
    engine::Ref<engine::SceneObject> bestShotIndicator;
    float minBarH = 3, maxBarH = 463;

    // `value` and `height` are from 0 to 1.
    void UpdatePowerBar(float value);
    void SetBestShotIndicator(float height);
};
