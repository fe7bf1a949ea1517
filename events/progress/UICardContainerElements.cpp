#include "events/progress/UICardContainerElements.h"

#include <algorithm>

#include "core/math/VoskEasing.h"
#include "economy/bags/UIBagCardSection.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/effects/UILightEffect.h"
#include "ui/motion/UIPulseEffect.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE(UICardContainerElements) {
    FIELDS(cardGlow, cardIcon, cardParticles, cardParticles2, questionMarkTf, secondCardGlow, animation);
}

static constexpr Color kPremiumGlow = UIBagCardSection::cardColors[1], kVipGlow = UIBagCardSection::cardColors[2];
static constexpr float kSweepOpacity = 0.6f;

void UICardContainerElements::OnCreate() {
    lightEffect_ = Get<UILightEffect>();
    if (lightEffect_) lightEffect_->SetLightActive(false);
    Show(cardParticles2, false);
    Show(questionMarkTf, false);
}

// --- Looks by rarity

void UICardContainerElements::ShowRarity(SpecialEventReward::Type type) {
    using Type = SpecialEventReward::Type;
    ActivateSecondGlow(false);
    SetEmissionModuleEnable(type != Type::Common);
    SetEffectColor(UIBagCardSection::cardColors[static_cast<int>(std::min(type, Type::Vip))]);
    if (type != Type::Vip || !Owner().IsActive()) return;
    AddAnimation();
    SetLightColor(kVipGlow.WithAlpha(kSweepOpacity));
    StartAutoLightAnimation();
}

RoutineHandle UICardContainerElements::ShowRandom(const Picture& face, float timeForFade, float hold) {
    ChangeCardIconSprite(face);
    ActivateSecondGlow(true);
    SetEmissionModuleEnable(true);
    SetTwoEffectColor(kVipGlow, kPremiumGlow);
    SetVipShare(0);
    return Owner().IsActive() ? StartRoutine(ChangeGlows(timeForFade, hold)) : RoutineHandle();
}

void UICardContainerElements::SetVipShare(float share) {
    ChangeCardGlowColor(kVipGlow.WithAlpha(share));
    ChangeSecondCardGlowColor(kPremiumGlow.WithAlpha(1 - share));
}

Routine UICardContainerElements::ChangeGlows(float timeForFade, float hold) {
    constexpr float kSweepAt = 0.35f;  // of a fade
    for (bool toVip = true;; toVip = !toVip) {
        bool swept = false;
        for (float t = 0; t < timeForFade; t += Time::Delta()) {
            const float done = Vosk::Math::VoskEasing::EaseOutCubic(t, 0, 1, timeForFade);
            SetVipShare(toVip ? done : 1 - done);
            if (t >= kSweepAt * timeForFade && !std::exchange(swept, true)) {
                SetLightColor((toVip ? kVipGlow : kPremiumGlow).WithAlpha(kSweepOpacity));
                StartLightAnimation();
            }
            co_await NextFrame();
        }
        SetVipShare(toVip ? 1 : 0);
        co_await Seconds(hold);
    }
}

// --- Glows and particles

void UICardContainerElements::ActivateSecondGlow(bool val) {
    if (!secondCardGlow) return;
    Show(secondCardGlow, val);
    Show(cardParticles2, val);
}

void UICardContainerElements::ChangeCardIconSprite(const Picture& sprite) {
    cardIcon->SetSprite(sprite);
}

void UICardContainerElements::SetEmissionModuleEnable(bool on) {
    Show(cardParticles, on);
}

void UICardContainerElements::SetEffectColor(const Color& color) {
    ChangeCardGlowColor(color);
    SetParticlesMainColorSameAsGlow();
}

void UICardContainerElements::SetTwoEffectColor(const Color& first, const Color& second) {
    SetEffectColor(first);
    ChangeSecondCardGlowColor(second);
    SetParticles2MainColorSameAsGlow2();
}

void UICardContainerElements::SetParticlesMainColorSameAsGlow() {
    if (cardParticles) cardParticles->startColor = cardGlow->GetColor();
}

void UICardContainerElements::SetParticles2MainColorSameAsGlow2() {
    if (cardParticles2 && secondCardGlow) cardParticles2->startColor = secondCardGlow->GetColor();
}

void UICardContainerElements::ChangeCardGlowColor(const Color& color) {
    cardGlow->SetColor(color);
}

void UICardContainerElements::ChangeSecondCardGlowColor(const Color& color) {
    if (secondCardGlow) secondCardGlow->SetColor(color);
}

Color UICardContainerElements::GetCurrentCardGlowColor() const {
    return cardGlow->GetColor();
}

ParticleSystem* UICardContainerElements::GetFirstParticleSystem() const {
    return cardParticles;
}

ParticleSystem* UICardContainerElements::GetSecondParticleSystem() const {
    return cardParticles2;
}

// --- Pulse and light

void UICardContainerElements::AddAnimation() {
    if (pulseEffect_)
        pulseEffect_->StopAnimation();
    else
        pulseEffect_ = Owner().AddComponent<UIPulseEffect>();
    pulseEffect_->SetValues({0.2f, 0.2f, 0}, 1, 0.5f, 0.5f, 0, PulseEffectEasingTypes::Linear);
    pulseEffect_->StartAnimation();
}

void UICardContainerElements::SetLightColor(const Color& color) {
    if (lightEffect_) lightEffect_->ChangeLightColor(color);
}

void UICardContainerElements::StartLightAnimation() {
    if (!lightEffect_) return;
    lightEffect_->SetLightActive(true);
    lightEffect_->PlayOneShotLightAnimation();
}

void UICardContainerElements::StartAutoLightAnimation() {
    if (!lightEffect_) return;
    lightEffect_->SetLightActive(true);
    lightEffect_->SetAutoRepeating(true);
    lightEffect_->StartAutoAnimation();
}

void UICardContainerElements::StopLightAnimation() {
    if (lightEffect_) lightEffect_->StopWhenDestroyed();
}

void UICardContainerElements::DestroyElements() {
    StopAllRoutines();
    if (pulseEffect_) {
        pulseEffect_->StopAnimation();
        pulseEffect_->DestroyNow();
    }
    StopLightAnimation();
    ActivateSecondGlow(false);
}
