#include "screens/match/results/UIRewardBag.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "economy/types.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/FooterManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using engine::Vector3;

DESCRIBE(UIRewardBag) {
    FIELDS(timedBagAnimParent, timedBagAnimBg, timedBagAnimIcon, timedBagAnimShadow, timedBagAnimPlaceholder,
           timedBagAnimTextParent, timedBagAnimTextName, timedBagsParticles, noTimedBagAnimParent, noTimedBagText);
    FIELDS(timedBag_CommonParticlePrefab, timedBag_PremiumParticlePrefab, timedBag_VipParticlePrefab);
    FIELDS(commonTextStrokeColor, premiumTextStrokeColor, vipTextStrokeColor, timedBagMovementCurve,
           timedBagScaleCurve);
}

// In each frame, calls `show` with the share of `seconds` (game time) that has passed; the last time with 1.
static engine::Routine Over(float seconds, std::function<void(float share)> show) {
    for (float time = 0; time < seconds; time += TimeManager::deltaTime()) {
        show(time / seconds);
        co_await engine::NextFrame();
    }
    show(1);
}

void UIRewardBag::OnCreate() {
    iconPlace_ = timedBagAnimIcon->Owner().LocalPosition();
    backgroundColor_ = timedBagAnimBg->GetColor();
    shadowColor_ = timedBagAnimShadow->GetColor();
}

void UIRewardBag::Hide() {
    StopAllRoutines();
    if (burst_) burst_->Destroy();
    Show(timedBagAnimParent, false);
    Show(noTimedBagAnimParent, false);
    LightHome(0);
}

// --- A bag was won

void UIRewardBag::ShowBagAnim(BagCategory category, float delay, Callback onDone) {
    StartRoutine(Award(category, delay, std::move(onDone)));
}

engine::Routine UIRewardBag::Award(BagCategory category, float delay, Callback onDone) {
    co_await engine::Seconds(delay);
    while (UIRoot::Instance()->GetFrontPanel(true)) co_await engine::NextFrame();  // a panel would cover it
    UISound::Play("menu_rew_questionmark_bag");
    co_await Reveal(category);
    co_await FlyHome();
    UISound::Play("menu_rew_bag_house");
    Show(timedBagAnimParent, false);
    onDone();
    const std::function<void(float)> dimHome = [](float share) { LightHome(1 - share); };
    co_await Over(0.5f, dimHome);
}

engine::Routine UIRewardBag::Reveal(BagCategory category) {
    const std::function<void(float)> fadeIn = [this](float share) { timedBagAnimParent->SetAlpha(share); };
    const std::function<void(float)> lightUp = [this](float share) {
        timedBagAnimIcon->SetColor({share, share, share, share});
        timedBagAnimShadow->SetAlpha(shadowColor_.a * share);
    };
    const std::function<void(float)> dimRays = [this](float share) {
        timedBagAnimShadow->SetAlpha(shadowColor_.a * (1 - share));
    };

    engine::SceneObject& icon = timedBagAnimIcon->Owner();
    icon.SetLocalPosition(iconPlace_);
    icon.SetLocalScale(Vector3::One());
    timedBagAnimIcon->SetSprite(UIData::Get()->GetBagSprite(category));
    timedBagAnimBg->SetColor(backgroundColor_);
    lightUp(0);
    Show(timedBagAnimTextParent, false);
    Show(timedBagAnimPlaceholder, true);
    Show(timedBagAnimParent, true);
    co_await Over(0.35f, fadeIn);
    co_await engine::Seconds(0.35);

    icon.Get<engine::ClipPlayer>()->Play();
    co_await Over(0.08f, lightUp);
    Show(timedBagAnimPlaceholder, false);
    Celebrate(category);
    co_await engine::Seconds(0.5);
    if (burst_) burst_->Destroy();
    co_await Over(0.3f, dimRays);
    Show(timedBagAnimTextParent, false);
}

void UIRewardBag::Celebrate(BagCategory category) {
    const bool isVip = category == BagCategory::timedVip, isPremium = category == BagCategory::timedPremium;
    auto ofBag = [&](auto vip, auto premium, auto common) { return isVip ? vip : isPremium ? premium : common; };
    Show(timedBagAnimTextParent, true);
    timedBagAnimTextName->SetKey(ofBag("timed_bag_timedvip", "timed_bag_timedpremium", "timed_bag_timedcommon"));
    timedBagAnimTextName->SetOutlineColor(ofBag(vipTextStrokeColor, premiumTextStrokeColor, commonTextStrokeColor));
    UISound::Play("menu_rew_bag_light");
    if (isVip)
        for (const char* sound : {"menu_career_crowd", "goal_sound"})
            GameAudioManager::Instance()->PlaySound(sound, 0.5f);
    if (!isVip && !isPremium && category != BagCategory::timedCommon) return;
    burst_ = engine::World::Clone(
        *ofBag(timedBag_VipParticlePrefab, timedBag_PremiumParticlePrefab, timedBag_CommonParticlePrefab),
        timedBagsParticles);
    burst_->Get<engine::ParticleSystem>()->Play();
}

engine::Routine UIRewardBag::FlyHome() {
    constexpr float kArrival = 0.65f;  // share of the flight after which the bag fades into the button
    const Vector3 from = timedBagAnimIcon->Owner().Position();
    const Vector3 to = FooterManager::Instance()->Footer->HomeIcon->Owner().Position();
    const std::function<void(float)> fly = [&](float share) {
        engine::SceneObject& icon = timedBagAnimIcon->Owner();
        icon.SetPosition(from + (to - from) * timedBagMovementCurve.At(share));
        icon.SetLocalScale(Vector3::One() * (1 - 0.8f * timedBagScaleCurve.At(share)));
        timedBagAnimBg->SetAlpha(backgroundColor_.a * (1 - share));
        const float arrived = engine::InverseLerp(kArrival, 1, share);
        timedBagAnimIcon->SetAlpha(1 - arrived);
        LightHome(arrived);
    };
    UISound::Play("menu_rew_bag_bounce");
    co_await Over(0.6f, fly);
}

void UIRewardBag::LightHome(float share) {
    const FooterBar& footer = *FooterManager::Instance()->Footer;
    footer.HomeIcon->Owner().SetLocalScale(Vector3::One() * (1 + 0.5f * share));
    Show(footer.HomeGlow, share > 0);
    if (footer.HomeGlow) footer.HomeGlow->Get<engine::CanvasGroup>()->SetAlpha(share);
}

// --- No bag was won

void UIRewardBag::ShowNoBagAnim(const std::string& textKey, Callback onDone) {
    noTimedBagText->SetKey(textKey);
    StartRoutine(Note(std::move(onDone)));
}

engine::Routine UIRewardBag::Note(Callback onDone) {
    co_await engine::Seconds(0.1);
    Show(noTimedBagAnimParent, true);
    engine::ClipState& clip = *noTimedBagAnimParent->Find();
    clip.speed = 2;
    noTimedBagAnimParent->Play();
    co_await engine::Seconds(clip.Length() / 2 + 0.5);
    clip.speed = -3;
    clip.SetTime(clip.Length());
    co_await engine::Seconds(clip.Length() / 3);
    Show(noTimedBagAnimParent, false);
    onDone();
}
