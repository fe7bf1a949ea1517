#pragma once
// The badge of a cup: the event's logo on colours, its number, maybe a sparkle, and a band of light that sweeps over
// it.
#include <memory>

#include "engine/base/Math.h"
#include "engine/scene/Routine.h"
#include "ui/scrollers/OverlapScroller.h"

class RtlTextEx;
namespace engine {
class Button;
class CanvasGroup;
class Mask;
class Sprite;
class UIImage;
}  // namespace engine

struct UISliderElementContent {
    std::shared_ptr<const engine::Sprite> eventSprite;  // the logo; nullptr until it has been loaded
    int eventId = 0;
    engine::Color color;
    bool useSparkles = false;
};

class UISliderElement : public OverlapEntry {
public:
    engine::Event<const UISliderElementContent&> ElementClickedListeners;

    // Set by the template
    engine::Ref<engine::UIImage> eventImage, backgroundImage, upBorder, downBorder, badgeCircle;
    engine::Ref<engine::Button> clickableCircle;
    engine::Ref<engine::UIImage> shinyEffectImage;            // may be absent
    engine::Ref<engine::RectTransform> lightEffectContainer;  // of the band of light
    engine::Ref<engine::CanvasGroup> lightCanvasGroup;
    engine::Ref<engine::Mask> iconMask;  // on during the sweep
    engine::Ref<RtlTextEx> elementText;
    float lightAnimationDuration = 0.4f;  // seconds
    float timeToCupFadeIn = 0.3f;

    void SetNewContent(const UISliderElementContent& newContent, int index);
    const UISliderElementContent& Content() const { return currentContent_; }
    void SetLogoCentered(bool centered);  // for the first badge, which no other one covers
    void SetShinyEffectActive(bool active);
    void AnimateLight();
    void StopAnimateLight();
    bool IsAnimatingLight() const { return animatingLight_; }
    void Signal_OnElementClicked() { ElementClickedListeners.Invoke(currentContent_); }

    void OnDisable() override { StopAnimateLight(); }

private:
    engine::Routine FadeLogoIn();
    engine::Routine SweepLight();

    UISliderElementContent currentContent_;
    float badgeY_ = 0, eventImageY_ = 0;
    engine::Vector2 lightContainerStartPosition_;
    bool animatingLight_ = false, initialized_ = false;
};
