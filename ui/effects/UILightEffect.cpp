#include "ui/effects/UILightEffect.h"

#include "core/math/VoskEasing.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UIImage.h"

using engine::Routine;

DESCRIBE(UILightEffect) {
    FIELDS(iconMask, lightEffectContainer, lightCanvasGroup, lightAnimationDuration, startPositionOffset,
           endPositionOffset, autoRepeating, waitTimeBetweenAnimation);
    METHODS(PlayOneShotLightAnimation, StartAutoAnimation);
}

void UILightEffect::OnCreate() {
    maskImg_ = iconMask->Get<engine::UIImage>();
    lightContainerStartPosition_ = lightEffectContainer->AnchoredPosition() + engine::Vector2(startPositionOffset, 0);
    for (engine::UIImage* image : lightEffectContainer->Owner().GetAllBelow<engine::UIImage>(true))
        lightImages_.emplace_back(image);
}

void UILightEffect::OnEnable() {
    if (autoRepeating) StartAutoAnimation();
}

void UILightEffect::OnDisable() {
    StopAllRoutines();
    animatingLight_ = false;
}

void UILightEffect::StopWhenDestroyed() {
    OnDisable();
    SetLightActive(false);
}

void UILightEffect::SetLightActive(bool val) {
    if (lightEffectContainer) lightEffectContainer->Owner().SetActive(val);
}

void UILightEffect::ChangeLightColor(const engine::Color& color) {
    for (const auto& image : lightImages_)
        if (image) image->SetColor(color);
}

void UILightEffect::PlayOneShotLightAnimation() {
    if (!animatingLight_) StartRoutine(PlayOnce());
}

void UILightEffect::StartAutoAnimation() {
    if (!animatingLight_) StartRoutine(Repeat());
}

void UILightEffect::ShowMask(bool shown) {
    iconMask->SetEnabled(shown);
    if (maskImg_ && !iconMask->showGraphic) maskImg_->SetEnabled(shown);
}

Routine UILightEffect::Sweep() {
    const engine::Vector2 start = lightContainerStartPosition_;
    ShowMask(true);
    animatingLight_ = true;
    lightEffectContainer->SetAnchoredPosition(start);
    lightCanvasGroup->SetAlpha(0.8f);
    for (float t = 0; t <= lightAnimationDuration; t += engine::Time::Delta()) {
        lightEffectContainer->SetAnchoredX(
            Vosk::Math::VoskEasing::EaseOutCubic(t, start.x, endPositionOffset, lightAnimationDuration));
        co_await engine::NextFrame();
    }
    lightCanvasGroup->SetAlpha(0);
    lightEffectContainer->SetAnchoredX(start.x + endPositionOffset);
    ShowMask(false);
}

Routine UILightEffect::PlayOnce() {
    co_await Sweep();
    animatingLight_ = false;
}

Routine UILightEffect::Repeat() {
    for (;;) {
        co_await Sweep();
        co_await engine::Seconds(waitTimeBetweenAnimation);
    }
}
