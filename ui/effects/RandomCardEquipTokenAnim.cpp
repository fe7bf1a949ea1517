#include "ui/effects/RandomCardEquipTokenAnim.h"

#include "core/math/VoskEasing.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

using Anim = RandomCardEquipTokenAnim;
using engine::Color;
using engine::Routine;

DESCRIBE_AS("RandomCardEquipTokenAnim", Anim) {
    FIELDS(premiumObjects, vipObjects, particles, waitBeforeChangeColor, timeForFade, premiumColor, vipColor);
}

static void Paint(const Anim::Glow& glow, const Color& color) {
    for (const auto& sprite : glow) sprite->color = color;
}

void Anim::ChangeCardGlowColor(const Color& color) {
    Paint(premiumObjects, color);
}

void Anim::ChangeSecondCardGlowColor(const Color& color) {
    Paint(vipObjects, color);
}

void Anim::SetTwoEffectColor(const Color& first, const Color& second) {
    ChangeCardGlowColor(first);
    ChangeSecondCardGlowColor(second);
}

void Anim::StopAnimating() {
    StopAllRoutines();
    animating_ = false;
}

void Anim::OnFrame() {
    if (animating_) return;
    animating_ = true;
    StartRoutine(CrossFade());
}

// premiumObjects get the VIP colour, and vipObjects the premium one.
Routine Anim::Fade(Color vip, Color premium, bool toVip) {
    for (float t = 0; t <= timeForFade; t += engine::Time::Delta()) {
        const float share = Vosk::Math::VoskEasing::EaseOutCubic(t, 0, 1, timeForFade);
        const float vipShare = toVip ? share : 1 - share;
        SetTwoEffectColor(vip.WithAlpha(vip.a * vipShare), premium.WithAlpha(premium.a * (1 - vipShare)));
        co_await engine::NextFrame();
    }
    SetTwoEffectColor(vip.WithAlpha(toVip ? vip.a : 0), premium.WithAlpha(toVip ? 0 : premium.a));
    co_await engine::Seconds(waitBeforeChangeColor);
}

Routine Anim::CrossFade() {
    for (;;) {
        const Color vip = vipColor, premium = premiumColor;
        co_await Fade(vip, premium, true);
        co_await Fade(vip, premium, false);
    }
}
