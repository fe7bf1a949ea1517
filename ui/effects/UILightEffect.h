#pragma once
// A glint that runs over a masked picture, once or again and again.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class CanvasGroup;
class Mask;
class RectTransform;
class UIImage;
}  // namespace engine

class UILightEffect : public engine::Component {
public:
    engine::Ref<engine::Mask> iconMask;
    engine::Ref<engine::RectTransform> lightEffectContainer;  // slides; holds the light's pictures
    engine::Ref<engine::CanvasGroup> lightCanvasGroup;
    float lightAnimationDuration = 0.3f;  // seconds
    // Changes of x: from the authored position to the start, and from the start to the end.
    float startPositionOffset = 0, endPositionOffset = 0;
    bool autoRepeating = true;
    float waitTimeBetweenAnimation = 2.5f;

    void SetLightActive(bool val);
    void PlayOneShotLightAnimation();  // does nothing while the light runs, nor does StartAutoAnimation()
    void StartAutoAnimation();
    void SetAutoRepeating(bool val) { autoRepeating = val; }
    void ChangeLightColor(const engine::Color& color);
    void StopWhenDestroyed();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnEnd() override { StopWhenDestroyed(); }

private:
    engine::Routine Sweep();
    engine::Routine PlayOnce();
    engine::Routine Repeat();
    void ShowMask(bool shown);

    engine::Vector2 lightContainerStartPosition_;
    engine::Ref<engine::UIImage> maskImg_;
    std::vector<engine::Ref<engine::UIImage>> lightImages_;
    bool animatingLight_ = false;
};
