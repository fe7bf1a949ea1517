#include "economy/bags/EquipToken.h"

#include <cmath>

#include "app/GameUtils.h"
#include "app/HeldMoney.h"
#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "career/skills/UISkillItem.h"
#include "core/TimeManager.h"
#include "customization/balls/UIBallItem.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/pages/GenderTokenSprite.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/TokenRevealEffects.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "economy/currency/UICurrencyItem.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/cups/UISpecialEventCupRewardPage.h"
#include "match/skills/Skill.h"
#include "stage/camera/CameraManager.h"
#include "ui/effects/RevealEffectsElement.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(EquipToken) {
    FIELDS(card, depth, insideNormal, insideRandom, face, rarityFrames, equipIconBack, uiContainer, equipIcon,
           equipIconTint, equipIconTexture, goalkeeperOnly, strikerOnly, genderSprite);
    FIELDS(equipButton, equippedIcon, newLabel, cardCount, duplicateCard, duplicateSwapEffect, specularLayer, tfCount,
           tfNew, tfDuplicate, tfPremiumTag, tfVipTag, tfEquip, tfEquipped);
    FIELDS(skillCardTemplate, ballCardTemplate, currencyCardTemplate, tokenAnimation, vanishEffect, stars,
           revealEffectsBefore, revealEffects, revealEffectsAfter, coloredStar, revealEffectsAfterAnim,
           categoryPremiumColorFade, categoryVipColorFade, skillShinyWhirl, skillIncrease, skillNewLevel, MoveSpeed,
           RotSpeed);
    METHODS(OnTap, OnTokenClick, OnCanvasTokenClick, IsShow, IsEquipped, IsInPosition);
}

// ---- The card's contents

void EquipToken::ClearContent() {
    item = nullptr;
    skill = nullptr;
    ball = nullptr;
    currency.reset();
    Show(duplicateCard, false);
    face->camera = &StageCamera();
}

Camera& EquipToken::StageCamera() const {
    return cupRewardPage_ ? *UIRoot::Instance()->UI3DCamera : *CameraManager::Instance()->cam();
}

SceneObject& EquipToken::ShowWidget(const SceneObject& original) {
    if (widget_) widget_->DestroyNow();
    Show(equipIconBack, false);
    Show(uiContainer, true);  // first: below an inactive parent, the widget wouldn't be created yet
    widget_ = World::Clone(original, uiContainer);
    widget_->SetLocalPosition({});
    widget_->SetAsFirstSibling();
    return *widget_;
}

// Prepares rarity and amount. They stay hidden until the card turns over.
void EquipToken::ShowGained() {
    levelAndCards_ = LevelAndCards();
    GameUtils::ActivateChild(*rarityFrames, NameOf(OwnRarity().value_or(Rarity::vip)));
    tfNew->SetText(Translate("label_new"));
    tfCount->SetText(Str("x", gained));
    Show(cardCount, false);
    Show(newLabel, false);
    Show(uiContainer, tapCount == 2);
}

void EquipToken::InitSkill(const std::shared_ptr<Skill>& pSkill) {
    ClearContent();
    skill = pSkill;
    currentSkillVipLine_ = cupRewardPage_ ? skillVipLineForSpecialEvents : skillVipLine;
    auto& skillCard = *ShowWidget(*skillCardTemplate).Get<UISkillItem>();
    skillCard.Setup({false, skill->Type}, true);
    const auto frame = static_cast<BallCategory>(*OwnRarity());  // balls of that category have the same frame
    skillCard.tfName->SetColor(UIData::Get()->GetBallCategoryData(frame).nameColor);
    ShowGained();
}

void EquipToken::InitBall(const std::shared_ptr<BallObj>& pBall) {
    if (ballIsReady && pBall && pBall == ball) return;
    ClearContent();
    ball = pBall;
    ballIsReady = ball && ball->IsBallIconAvailable();
    if (!ballIsReady) return;
    ShowWidget(*ballCardTemplate).Get<UIBallItem>()->Setup(ball, true, false);
    ShowGained();
}

UIBallItem* EquipToken::BallCard() const {
    return widget_ ? widget_->GetBelow<UIBallItem>(true) : nullptr;
}

UISkillItem* EquipToken::SkillCard() const {
    return widget_ ? widget_->GetBelow<UISkillItem>(true) : nullptr;
}

void EquipToken::InitCurrency(PlayerData::CurrencyPrize prize) {
    ClearContent();
    currency = prize;
    ShowWidget(*currencyCardTemplate).Get<UICurrencyItem>()->Setup(prize);
    GameUtils::ActivateChild(*rarityFrames, "money");
    Show(uiContainer, tapCount == 2);
}

void EquipToken::InitEquip(const CustomizationItemData* itemData, const BagsProduct& replaceWithProduct) {
    ClearContent();
    item = itemData;
    replaceWithProduct_ = replaceWithProduct;
    equipped_ = false;
    if (!item) return;

    for (SceneObject* frames : {rarityFrames.Get(), equipIconBack->FindChild("Rarity")})
        GameUtils::ActivateChild(*frames, NameOf(item->rarity));
    const bool forKeepers = item->IsAvailableFor(CharacterFilterFlag::Goalkeeper);
    const bool forStrikers = item->IsAvailableFor(CharacterFilterFlag::Striker);
    Show(goalkeeperOnly, forKeepers && !forStrikers);
    Show(strikerOnly, forStrikers && !forKeepers);
    if (auto* gender = genderSprite ? genderSprite->Get<GenderTokenSprite>() : nullptr)
        gender->SetCharacter(item->availableForCharacters);
    tfDuplicate->SetText(Translate("duplicate"));
    itemIcon_.Show(item->model, {equipIcon, equipIconTexture, equipIconTint});
    equipIcon->Owner().SetLocalScale({0.82f, 0.82f, 1});
}

void EquipToken::SetIsRandom(bool val) {
    isRandomCard_ = val;
    Show(insideRandom, val);
    Show(insideNormal, !val);
}

std::optional<EquipToken::Rarity> EquipToken::OwnRarity() const {
    if (item) return item->rarity;
    if (ball && ball->BallData->category != BallCategory::legendary)
        return static_cast<Rarity>(ball->BallData->category);
    if (!skill) return {};
    return gained < 2 ? Rarity::common : gained <= currentSkillVipLine_ ? Rarity::premium : Rarity::vip;
}

EquipToken::Rarity EquipToken::RevealRarity() const {
    if (item || ball) return OwnRarity().value_or(Rarity::vip);
    if (!skill || IsTimedBag(thisBagCategory)) return Rarity::common;
    return WithoutPromo(thisBagCategory) <= BagCategory::premium ? Rarity::premium : Rarity::vip;
}

// ---- Flight

void EquipToken::InitPos(SceneObject* pDestination, int pos, const Vector3& startDir) {
    if (const UIPage* page = UIManager::Get()->ActivePage()) {
        openBagPage_ = page->Get<UIOpenBagPage>();
        cupRewardPage_ = page->Get<UISpecialEventCupRewardPage>();
    }
    Show(insideNormal, true);
    Show(insideRandom, false);
    startPosition_ = Owner().Position();
    firstPosOutOfBag_ = startPosition_ + startDir;
    MoveSpeed = 4;
    goingOut_ = false;
    MoveTo(pDestination);

    Random& chance = Random::Shared();
    body_ = Get<Rigidbody>();
    body_->AddTorqueImpulse({chance.Range(-5.0f, 5.0f), chance.Range(-5.0f, 5.0f), chance.Range(-5.0f, 5.0f)});

    for (SceneObject* part : {uiContainer, equipIconBack, vanishEffect, equipButton, equippedIcon}) Show(part, false);
    stars->Play();
    tfPremiumTag->SetText(Translate("items_premium_tag"));
    tfVipTag->SetText(Translate("items_vip_tag"));
    tfEquip->SetText(Translate("menu_equip"));
    tfEquipped->SetText(Translate("items_equipped"));
    face->sortingOrder = pos + 15;
}

void EquipToken::MoveTo(SceneObject* pDestination) {
    destination_ = pDestination;
    destinationPosition_ = pDestination->Position();
}

void EquipToken::ChangeDestination() {
    destinationPosition_ = startPosition_;
    body_->SetKinematic(false);
    MoveSpeed = 2.5f;
    goingOut_ = true;
    reachedFirstPos_ = false;
}

bool EquipToken::IsInPosition() const {
    return destination_ && Distance(Owner().Position(), destinationPosition_) <= 0.05f;
}

void EquipToken::OnFrame() {
    if (!showed) return;
    if (goingOut_)
        FlyBack();
    else
        FlyOut();
}

Vector3 EquipToken::Toward(const Vector3& point) const {
    return Lerp(Owner().Position(), point, Clamp01(TimeManager::deltaTime() * MoveSpeed));
}

// Moves a step towards the point above the bag. Returns whether the card was there already.
bool EquipToken::PassesFirstPoint(float within) {
    reachedFirstPos_ = Distance(Owner().Position(), firstPosOutOfBag_) < within;
    Owner().SetPosition(Toward(firstPosOutOfBag_));
    return reachedFirstPos_;
}

void EquipToken::FlyOut() {
    if (!reachedFirstPos_) {
        if (PassesFirstPoint(0.06f)) tokenAnimation->Play("EquipTokenFloating@");
        return;
    }
    destinationPosition_ = destination_->Position();  // it moves when the window changes its shape
    Owner().SetPosition(Toward(destinationPosition_));
    const float left = Distance(Owner().Position(), destinationPosition_);
    if (!hintDecided_ && HasContent() && left < Random::Shared().Range(0.2f, 0.8f)) {
        hintDecided_ = true;
        if (!IsTimedBag(thisBagCategory)) checkRevealEffectBefore(false, true, false);
    }
    if (const ClipState& shake = *tokenAnimation->Find("EquipTokenShake@");
        tapCount < 2 && shake.IsPlaying() && shake.NormalizedTime() >= 0.8f) {
        const char* next = tapCount == 1 ? "EquipTokenTap@" : "EquipTokenFloating@";
        if (!tokenAnimation->IsPlaying(next)) tokenAnimation->CrossFade(next);
    }
    if (left < 0.1f) {
        Settle();
        Owner().SetRotation(
            Slerp(Owner().Rotation(), destination_->Rotation(), Clamp01(TimeManager::deltaTime() * RotSpeed)));
    }
    FollowPlayer();
}

// All cards start at one point and would cut through each other. So until a card rests, it is drawn at its own distance
// from the camera, and scaled so that it looks equally large.
void EquipToken::OnLateFrame() {
    if (!showed || goingOut_) return;
    const float inFlight = std::pow(0.8f, static_cast<float>(layer));  // share of its real distance from the camera
    float distance, size = 1;
    if (!reachedFirstPos_) {  // upright in the bag, or it would cut through cloth and handle
        const float risen = Owner().Position().y - startPosition_.y;
        const float out = Clamp01((risen - 0.5f) / 0.24f);
        depth->SetRotation(Slerp(destination_->Rotation(), Owner().Rotation(), out));
        distance = Lerp(1 - risen * 0.04f, inFlight, out);
        size = Lerp(0.65f, 1, Clamp01(risen / 0.4f));  // at full size it would stick out of the bag at once
    } else {
        const float left = Distance(Owner().Position(), destinationPosition_);
        const float tilt = Angle(Owner().Rotation(), destination_->Rotation());
        distance = Lerp(1, inFlight, Clamp01(std::max((left - 0.05f) / 0.1f, (tilt - 2) / 10)));
    }
    depth->SetPosition(Lerp(StageCamera().Owner().Position(), Owner().Position(), distance));
    depth->SetLocalScale(Vector3::One() * distance * size);
}

void EquipToken::FlyBack() {
    if (!reachedFirstPos_) {
        if (PassesFirstPoint(1.5f)) interpTime_ = 0;
    } else if (Distance(Owner().Position(), firstPosOutOfBag_) < 6.25f || interpTime_ > 0.4f) {
        Owner().SetPosition(Lerp(Toward(firstPosOutOfBag_), Toward(destinationPosition_), Clamp01(interpTime_)));
        interpTime_ += Time::Delta();
    } else {
        Owner().SetPosition(Toward(destinationPosition_));
        if (Distance(Owner().Position(), destinationPosition_) < 2.5f) Settle();
    }
}

void EquipToken::Settle() {
    if (body_->IsKinematic()) return;
    AppStateManager::Report(StateManagement::State::OpenBagPage, "CanTapCards");
    body_->SetKinematic(true);
}

void EquipToken::FadeEffect() {
    StartRoutine(Vanish());
}

Routine EquipToken::Vanish() {
    Show(card, false);
    Show(revealEffectsBefore, false);
    revealEffects->HideAll();
    Show(vanishEffect, false);
    Show(vanishEffect, true);
    UISound::Play("menu_close_sticker");
    co_await Seconds(1);
    Owner().Destroy();
}

void EquipToken::OnEnd() {
    if (heldMoney) heldMoney->HandOver();  // the page may be left before the coins fly
}

// ---- Changes made on other cards, or in the shop that opens over them

void EquipToken::FollowPlayer() {
    if (ball || skill) FollowUpgrades();
    if (!shown_) return;
    if (item) FollowOutfit();
    if (!ball) return;
    if (UIBallItem* ballCard = BallCard()) ballCard->ShowEquippedLabel(ball == BallsManager::Get()->CurrentBall);
    OfferNewBall();
}

std::pair<int, int> EquipToken::LevelAndCards() const {
    return ball ? std::pair(ball->Level, ball->Quantity) : std::pair(skill->Level, skill->Quantity);
}

// A card that is counting or being upgraded shows the new values when that ends. A new price appears with an animation,
// so that a player who is about to tap the old one doesn't pay it by mistake.
void EquipToken::FollowUpgrades() {
    const std::pair<int, int> before = std::exchange(levelAndCards_, LevelAndCards());
    if (levelAndCards_ == before) return;
    const bool hasNewPrice = levelAndCards_.first != before.first;
    if (UIBallItem* ballCard = BallCard(); ballCard && !ballCard->IsUpgrading())
        ballCard->SetupStatus(!ballCard->hasUpdated, false, hasNewPrice);
    if (UISkillItem* skillCard = SkillCard(); skillCard && skillCard->canUpgradeButton && !skillCard->IsAnimating())
        skillCard->SetupStatus(!skillCard->hasUpdated);
}

static int OutfitSlotOf(const CustomizationItemData& item) {
    return PlayerCustomizationDataManager::Get()->GetBestFitActiveSlotForCharacter(item.availableForCharacters);
}

void EquipToken::FollowOutfit() {
    if (PlayerCustomizationDataManager::Get()->IsEquipped(OutfitSlotOf(*item), item->id, false) != equipped_)
        ShowOutfit();
}

void EquipToken::ShowOutfit() {
    const PlayerCustomizationDataManager& outfits = *PlayerCustomizationDataManager::Get();
    equipped_ = outfits.IsEquipped(OutfitSlotOf(*item), item->id, false);
    Show(equippedIcon, equipped_);
    Show(equipButton, !equipped_ && !isDuplicate() && outfits.IsEquippable(OutfitSlotOf(*item), item->id));
}

static int MansSlotOf(const CustomizationItemData& item) {
    return item.availableForCharacters == CharacterFilterFlag::Goalkeeper ? 3 : 2;
}

bool EquipToken::IsItemEquipped(const EquipToken& equipToken) {
    const CustomizationItemData* held = equipToken.item;
    return held && PlayerCustomizationDataManager::Get()->IsEquipped(MansSlotOf(*held), held->id, false);
}

bool EquipToken::IsItemEquippable(const EquipToken& equipToken) {
    const CustomizationItemData* held = equipToken.item;
    return held && PlayerCustomizationDataManager::Get()->IsEquippable(MansSlotOf(*held), held->id);
}
