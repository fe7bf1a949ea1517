#include "ui/scrollers/UISliderElement.h"

#include "core/math/VoskEasing.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UIImage.h"
#include "ui/text/RtlTextEx.h"

using Vosk::Math::VoskEasing;

DESCRIBE(UISliderElement, OverlapEntry) {
    FIELDS(eventImage, backgroundImage, upBorder, downBorder, badgeCircle, clickableCircle, shinyEffectImage,
           lightEffectContainer, lightCanvasGroup, iconMask, elementText, lightAnimationDuration, timeToCupFadeIn);
    METHODS(Signal_OnElementClicked);
}

constexpr float kPlainX = 30, kCenteredX = 22;  // of logo and number
constexpr float kLightBeginsAt = -60;

void UISliderElement::SetNewContent(const UISliderElementContent& newContent, int index) {
    if (!initialized_) {
        initialized_ = true;
        badgeY_ = badgeCircle->OwnRect().AnchoredPosition().y;
        eventImageY_ = eventImage->OwnRect().AnchoredPosition().y;
        lightContainerStartPosition_ = lightEffectContainer->AnchoredPosition();
    }
    currentContent_ = newContent;
    Index = index;
    SetShinyEffectActive(newContent.useSparkles);
    if (newContent.eventSprite) eventImage->SetSprite(newContent.eventSprite);
    eventImage->Owner().SetActive(newContent.eventSprite != nullptr);
    for (engine::UIImage* part : {backgroundImage.Get(), upBorder.Get(), downBorder.Get(), badgeCircle.Get()})
        if (part) part->SetColor(newContent.color);
    elementText->SetText(engine::Str(newContent.eventId));
    if (Owner().IsActive())
        StartRoutine(FadeLogoIn());
    else
        eventImage->SetAlpha(1);  // it may have left the view during a fade
}

void UISliderElement::SetLogoCentered(bool centered) {
    float x = centered ? kCenteredX : kPlainX;
    badgeCircle->OwnRect().SetAnchoredPosition({x, badgeY_});
    eventImage->OwnRect().SetAnchoredPosition({x, eventImageY_});
}

void UISliderElement::SetShinyEffectActive(bool active) {
    if (shinyEffectImage) shinyEffectImage->Owner().SetActive(active);
}

engine::Routine UISliderElement::FadeLogoIn() {
    for (float t = 0; t < timeToCupFadeIn; t += engine::Time::Delta()) {
        eventImage->SetAlpha(VoskEasing::EaseInCubic(t, 0, 1, timeToCupFadeIn));
        co_await engine::NextFrame();
    }
    eventImage->SetAlpha(1);
}

void UISliderElement::AnimateLight() {
    if (!animatingLight_) StartRoutine(SweepLight());
}

void UISliderElement::StopAnimateLight() {
    StopAllRoutines();
    if (!initialized_ || !lightCanvasGroup || !lightEffectContainer) return;
    lightCanvasGroup->SetAlpha(0);
    lightEffectContainer->SetAnchoredPosition(lightContainerStartPosition_);
    animatingLight_ = false;
    if (iconMask) iconMask->SetEnabled(false);
}

engine::Routine UISliderElement::SweepLight() {
    animatingLight_ = true;
    if (iconMask) iconMask->SetEnabled(true);
    lightCanvasGroup->SetAlpha(0.8f);
    float way = lightContainerStartPosition_.x - kLightBeginsAt;
    for (float t = 0; t < lightAnimationDuration; t += engine::Time::Delta()) {
        lightEffectContainer->SetAnchoredX(VoskEasing::EaseOutCubic(t, kLightBeginsAt, way, lightAnimationDuration));
        co_await engine::NextFrame();
    }
    lightCanvasGroup->SetAlpha(0);
    lightEffectContainer->SetAnchoredX(kLightBeginsAt);
    animatingLight_ = false;
    if (iconMask) iconMask->SetEnabled(false);
}
