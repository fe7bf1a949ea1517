#include "app/GameManager.h"
#include "app/HeldMoney.h"
#include "app/UserPlayerPrefsHandler.h"
#include "career/skills/UISkillItem.h"
#include "core/TimeManager.h"
#include "customization/balls/UIBallItem.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/EquipToken.h"
#include "economy/bags/TokenRevealEffects.h"
#include "economy/bags/UIBagCardSection.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallsManager.h"
#include "economy/currency/UICoinsFeedback.h"
#include "economy/currency/UICurrencyBar.h"
#include "economy/currency/UICurrencyItem.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/EventTrigger.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "match/skills/Skill.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"
#include "ui/effects/RevealEffectsElement.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

// ---- Hinting at the rarity

bool EquipToken::checkRevealEffectBefore(bool shake, bool noExplosion, bool noBack) {
    const bool isRare = !currency && HasContent() && !IsCommon();
    const bool isVip = OwnRarity().value_or(Rarity::vip) == Rarity::vip;
    Show(revealEffectsAfter, isRare);
    if (isRandomCard_ && (isRare || skill))
        SetRevealEffectsBefore(RevealEffectsTypes::Random, shake, noExplosion, noBack);
    else if (isRare)
        SetRevealEffectsBefore(isVip ? RevealEffectsTypes::Vip : RevealEffectsTypes::Premium, shake, noExplosion,
                               noBack);
    return isRare;
}

void EquipToken::SetRevealEffectsBefore(RevealEffectsTypes type, bool shake, bool noExplosion, bool noBack) {
    for (const auto& sparks : revealEffectsBefore->GetParticleSystems(type)) {
        sparks->SetEmission(!noExplosion);
        if (type != RevealEffectsTypes::Random)
            sparks->startColor = UIBagCardSection::cardColors[type == RevealEffectsTypes::Vip ? 2 : 1];
    }
    revealEffectsBefore->SetActiveEffectByType(type, true);
    revealEffectsBefore->SetShakeDispatcherEnable(type, shake);
    if (shake) tokenAnimation->Play("EquipTokenShake@");
    if (noBack) revealEffectsBefore->SetBackOverEnable(type, false);
}

// ---- Taps

bool EquipToken::TappedOnUI() {
    if (!Input::PointerWentDown()) return false;
    return std::ranges::any_of(EventSystem::HitsAt(Input::PointerPosition()), [](const UIHit& hit) {
        return (hit.object->Get<Button>() || hit.object->Get<EventTrigger>()) &&
               hit.object->Name().find("SwipeArea") == std::string::npos;
    });
}

void EquipToken::OnTap() {
    if (shown_ && EventSystem::IsDoubleTap(Input::PointerPosition())) return;  // the second tap would undo the first
    if (ball && shown_)
        OnCanvasTokenClick();
    else
        OnTokenClick();
}

static bool PanelCoversCards() {
    return UIRoot::Instance()->IsPanelActive() && !GameManager::Instance()->CanIgnorePanel();
}

void EquipToken::OnTokenClick() {
    if (showing_ || TappedOnUI() || PanelCoversCards() || !IsInPosition() || !HasContent()) return;
    if (shown_) {
        if (!item || isDuplicate()) return;
        UISound::Play("menu_close_sticker");
        if (openBagPage_) openBagPage_->OnEquipItem(*this);
        if (cupRewardPage_) cupRewardPage_->OnEquipItem(*this);
        return UserPlayerPrefsHandler::Get()->RemoveNewItem(item->id);
    }

    if (IsTimedBag(thisBagCategory) && tapCount != 1) {
        tapCount = 1;
        isRandomCard_ = false;
        if (checkRevealEffectBefore(true, false, false)) return UISound::Play("menu_card_fx");
    }
    tapCount = 2;
    for (auto type : {RevealEffectsTypes::Premium, RevealEffectsTypes::Vip, RevealEffectsTypes::Random})
        revealEffectsBefore->SetActiveEffectByType(type, false);
    PlayRevealSounds();
    StartRoutine(CollectTask());
}

void EquipToken::PlayRevealSounds() const {
    if (IsCommonItem()) GameAudioManager::Instance()->PlaySoundDelayed("menu_sticker_common", 0.75f, 0.3f);
    UISound::Play(skill || ball ? "menu_skills_sticker" : "menu_skills_sticker_short");
    if (skill || !(IsPremium() || IsVip())) return;
    UISound::Play(IsVip() ? "menu_sticker_epic" : "menu_sticker_premium");
    UISound::Play("menu_career_crowd");
}

void EquipToken::OnCanvasTokenClick() {
    if (!ball || showing_ || TappedOnUI() || PanelCoversCards()) return;
    BallsManager& balls = *BallsManager::Get();
    UIBallItem* ballCard = BallCard();
    if (ball != balls.CurrentBall) {
        prevBall_ = balls.CurrentBall;
        if (ballCard) ballCard->Signal_OnEquipRelease();
    } else if (prevBall_) {
        if (prevBall_ != balls.CurrentBall) UISound::Click();
        balls.onEquipBall(prevBall_);
        if (ballCard) ballCard->SetupStatus(false, false, false);
    }
    ManageMultipleEquippedBalls();
}

void EquipToken::ManageMultipleEquippedBalls() const {
    if (!openBagPage_ && !cupRewardPage_) return;
    for (const EquipToken* token : openBagPage_ ? openBagPage_->EquipTokens() : cupRewardPage_->EquipTokens())
        if (UIBallItem* ballCard = token->BallCard())
            ballCard->ShowEquippedLabel(token->ball == BallsManager::Get()->CurrentBall);
}

// Shows the equip button once the cards are counted. The price of an upgrade has the same place and comes first.
void EquipToken::OfferNewBall() const {
    const UIBallItem* ballCard = BallCard();
    const bool isReady = ballCard && ballCard->hasUpdated && !ballCard->IsUpgrading() && !ball->CanLevelUp();
    Show(equipButton, isReady && newLabel->IsActiveSelf() && ball != BallsManager::Get()->CurrentBall);
}

// ---- Turning over

Routine EquipToken::CollectTask() {
    const Rarity rarity = RevealRarity();
    showing_ = true;
    tokenAnimation->Play("EquipTokenCollect@");
    const ClipState& turn = *tokenAnimation->Find("EquipTokenCollect@");
    Show(equipIconBack, item != nullptr);
    co_await Seconds(turn.Length() / 3.5f);

    const Ref<SpriteRenderer> glow = LightGlow();
    // The card is edge-on now, so the player doesn't see the swap. A back that stayed would stick out behind the front.
    Show(rarityFrames, true);
    for (const Object& back : {insideNormal, insideRandom}) Show(back, false);
    Show(uiContainer, !item);
    while (turn.IsPlaying() && turn.NormalizedTime() < 0.65f) co_await NextFrame();
    Burst(rarity);
    if (glow) co_await FadeGlow(glow);

    Show(newLabel, ball && ball->PrevQuantity == 0 && ball->ID != BallsManager::kFirstBallID);
    Show(cardCount, (ball || skill) && gained > 1);
    co_await Seconds(0.1);
    if (isDuplicate()) co_await SwapDuplicate();
    co_await Seconds(0.3);
    shown_ = true;
    showing_ = false;

    if (skill && skillShinyWhirl && skill->Level < skill->skillData->MaxLevel()) co_await CelebrateSkill();
    if (openBagPage_) openBagPage_->OnEquipTokenShown(*this);
    if (cupRewardPage_) cupRewardPage_->OnEquipTokenShown(*this);
    if (item) ShowOutfit();
    co_await Seconds(0.3);

    if (UISkillItem* skillCard = SkillCard()) skillCard->AnimateExpFromPrevToCurrent();
    if (UIBallItem* ballCard = ballIsReady ? BallCard() : nullptr) ballCard->AnimateExpFromPrevToCurrent();
    if (currency) co_await PayOut();
}

SpriteRenderer* EquipToken::LightGlow() const {
    if (!revealEffectsAfter->IsActiveSelf()) return nullptr;
    auto* glow = revealEffectsAfter->Child(item ? 0 : ball ? 1 : 2)->Get<SpriteRenderer>();
    glow->color = IsPremium() ? categoryPremiumColorFade : categoryVipColorFade;
    Show(glow, true);
    Show(coloredStar, true);
    return glow;
}

void EquipToken::Burst(Rarity rarity) {
    Show(specularLayer, true);
    CameraShake& shake = *CameraManager::Instance()->shake();
    if (rarity == Rarity::vip)
        shake.RandomShake(0.016f, 5, 0.33f);
    else
        shake.RandomShake(rarity == Rarity::premium || skill ? 0.012f : 0.003f, 5, 0.3f);

    if (skill)
        revealEffects->ShowSkillEffect(*OwnRarity());
    else if (item)
        revealEffects->ShowItemEffect(rarity);
    else
        revealEffects->ShowBallEffect(rarity);
    isRandomCard_ = false;
    if (checkRevealEffectBefore(true, false, true)) UISound::Play("menu_card_fx");
}

Routine EquipToken::FadeGlow(Ref<SpriteRenderer> glow) const {
    constexpr float kFade = 0.55f;  // seconds
    co_await Seconds(0.15);
    Show(coloredStar, false);
    for (float t = 0; t < kFade; t += TimeManager::deltaTime()) {
        glow->color = Color::White().WithAlpha(1 - revealEffectsAfterAnim.At(t / kFade));
        co_await NextFrame();
    }
    Show(glow, false);
}

Routine EquipToken::SwapDuplicate() {
    Show(duplicateCard, true);
    Show(newLabel, false);
    Show(cardCount, false);
    UISound::Play("baloon_rematch_yes");
    co_await Seconds(1.2);
    Show(duplicateSwapEffect, true);
    if (auto* slap = GameAudioManager::Instance()->PlaySound("menu_skills_sticker_short", 0.8f))
        slap->SetOffset(0.44f);  // skips the sound of the turn; the slap follows after 0.1 seconds, with the money
    co_await Seconds(0.1);
    InitCurrency({replaceWithProduct_.quantity, replaceWithProduct_.type == BagsProductType::hardCurr});
    tokenAnimation->Play("EquipTokenShakeDuplicate@");
    co_await Seconds(0.3);
}

Routine EquipToken::CelebrateSkill() const {
    co_await Seconds(0.15);
    skillShinyWhirl->Find("EquipTokenSkillShiny@")->speed = 0.6f;
    co_await Seconds(0.35);
    UISound::Play("menu_skills_level_up");
    co_await Seconds(0.15);
    Show(skillIncrease, true);
    Show(skillNewLevel, true);
    co_await Seconds(0.15);
    skillShinyWhirl->Stop();
    skillShinyWhirl->Play("EquipTokenSkillShiny@");
}

Routine EquipToken::PayOut() {
    if (heldMoney) heldMoney->HandOver();
    const bool isCash = currency->isHardCurrency;
    const Vector3 onScreen = StageCamera().WorldToScreen(Owner().Position());
    Vector3 start = UIRoot::Instance()->UICamera->ScreenToWorld(onScreen);
    start.z = UICurrencyBar::COINS_POS->z;
    if (isCash)
        UICoinsFeedback::Instance()->SpawnCash(3, start, 0.1f);
    else
        UICoinsFeedback::Instance()->SpawnCoins(5, start, 0.1f);

    widget_->Get<UICurrencyItem>()->TogglePrizeRecivingAnim(true);
    co_await Seconds(isCash ? 0.5 : 0.8);
    UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar();
    if (bar && (openBagPage_ || cupRewardPage_)) bar->UpdateInterfaceCurrency(!isCash);
    widget_->Get<UICurrencyItem>()->TogglePrizeRecivingAnim(false);
}
