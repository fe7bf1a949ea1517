#include "economy/deals/UIDailyItemDescriptionContainer.h"

#include <utility>

#include "app/Translate.h"
#include "career/skills/UISkillItem.h"
#include "config/ConfigurationManager.h"
#include "customization/balls/UIBallItem.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/pages/UICustomizationItemData.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/UIDailyDealDescriptionPanel.h"
#include "economy/goods/FakeProductData.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "match/skills/Skill.h"
#include "match/skills/SkillsManager.h"
#include "ui/Show.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIDailyItemDescriptionContainer) {
    FIELDS(ballCard, skillCard, randomItemCard, customizeItemCard, currencyItemCard, bagItemCard, anim, cardCountGO,
           tfCardCount);
    METHODS(OnRevealAnimationPeak);
}

void UIDailyItemDescriptionContainer::SetDescriptionPanelRef(UIDailyDealDescriptionPanel* panel) {
    panel_ = panel;
}

Component* UIDailyItemDescriptionContainer::CardOf(card_type type) const {
    Component* const cards[] = {nullptr,
                                ballCard.Get(),
                                skillCard.Get(),
                                randomItemCard.Get(),
                                customizeItemCard.Get(),
                                currencyItemCard.Get(),
                                bagItemCard.Get()};
    return cards[static_cast<int>(type)];
}

bool UIDailyItemDescriptionContainer::SetupById(int productId, const OfferItemData& item) {
    if (switched_ || revealing_) return true;
    if (!alreadyAnimated_) anim->Play("DailyItemRandom@Idle");
    if (const card_type type = UIDailyDealsItem::KindOf(productId); type != card_type::none) {
        Show(CardOf(std::exchange(type_, type)), false);
        Show(CardOf(type_), true);
    } else if (type_ == card_type::none) {
        Log::Error(Str("No type defined for id:", productId));
    }
    const bool isCounted = type_ == card_type::ball || type_ == card_type::skill;
    shop::ShowCardCount(cardCountGO, tfCardCount, isCounted ? item.productQuantity : 0);
    return UpdateAndAnimate(productId, item, false);
}

bool UIDailyItemDescriptionContainer::UpdateAndAnimate(int productId, const OfferItemData& item, bool animate) {
    if (switched_ || revealing_) return true;
    productId_ = productId;
    item_ = item;
    const bool isDue = animate && (bought_ || type_ == card_type::randomItem);
    if (!isDue || std::exchange(alreadyAnimated_, true)) return FillCard();
    PlayBoughtEffect();
    return true;
}

bool UIDailyItemDescriptionContainer::FillCard() const {
    if (type_ == card_type::ball) {
        const auto ball = UIDailyDealsItem::BallOf(productId_);
        if (ball && !ballCard->IsUpgrading()) ballCard->Setup(ball, false, true);
        return ball != nullptr;
    }
    if (type_ == card_type::skill) {
        const auto skill = UIDailyDealsItem::SkillOf(productId_);
        if (skill && !skillCard->IsAnimating()) skillCard->Setup({.skillType = skill->Type}, false);
        return skill != nullptr;
    }
    if (type_ == card_type::customizationItem) {
        if (const auto* item = CharacterCustomizationManager::Get()->GetCustomizationItem(productId_))
            customizeItemCard->Setup(item, false);
    } else if (auto* view = dynamic_cast<UIDailyDealsItem*>(CardOf(type_))) {
        view->OnSetup(item_);
    }
    return type_ != card_type::none;
}

void UIDailyItemDescriptionContainer::OnPackageLoadInRAMEnded(const std::string& /*packageName*/) {
    if (type_ == card_type::ball || type_ == card_type::customizationItem) FillCard();
}

void UIDailyItemDescriptionContainer::SetBought(bool value) {
    bought_ = value;
    if (value) alreadyAnimated_ = false;
}

void UIDailyItemDescriptionContainer::PlayBoughtEffect() {
    if (type_ == card_type::currency) {
        UISound::Play("menu_button_collect");
        if (Owner().IsActive()) StartRoutine(CollectMoney());
    } else if (type_ != card_type::bag) {
        revealing_ = type_ == card_type::randomItem;
        UISound::Play(revealing_ ? "dd_light" : "dd_light_small");
        anim->Play(revealing_ ? "DailyItemRandom@Reveal" : "DailyItemEquipment@Reveal");
    }
    if (type_ == card_type::customizationItem) FillCard();  // it is worn now
    if (!Owner().IsActive()) return;
    if (type_ == card_type::ball) ballCard->AnimateExpFromCurrentToActual();
    if (type_ == card_type::skill && !skillCard->IsAnimating()) skillCard->AnimateExpFromPrevToCurrent();
}

Routine UIDailyItemDescriptionContainer::CollectMoney() {
    co_await shop::FlyToBar(item_.productId, currencyItemCard->Owner().Position());
    panel_->Signal_OnCloseRelease();
}

void UIDailyItemDescriptionContainer::OnRevealAnimationPeak() {
    using Of = FakeProductData::FakeProductType;
    revealing_ = false;
    if (const auto kind = ConfigurationManager::Instance()->GetProductPlaceholderInfo(item_.productId)) {
        const auto skill = SkillsManager::Get()->GetSkillByQuantityId(productId_);
        const std::string found = kind->type == Of::ball ? Translate("found_ball", BallName())
                                  : skill                ? skill->skillData->SkillTitle()
                                                         : "";
        panel_->SetDescription(found.empty() ? "" : Translate("you_have_found", found));
    }
    SetupById(productId_, OfferItemData(item_));
    switched_ = true;
}

std::shared_ptr<FakeProductData> UIDailyItemDescriptionContainer::IsRandomCard() const {
    return type_ == card_type::randomItem ? ConfigurationManager::Instance()->GetProductPlaceholderInfo(productId_)
                                          : nullptr;
}

std::string UIDailyItemDescriptionContainer::BallName() const {
    return UIDailyDealsItem::BallOf(productId_)->BallData->BallName();
}

std::string UIDailyItemDescriptionContainer::GetCustomTitle() const {
    return type_ == card_type::ball ? Translate("daily_offer_ball_title", BallName()) : "";
}

Vector2 UIDailyItemDescriptionContainer::GetSize() const {
    const Component* card = CardOf(type_);
    return card ? shop::RectOf(*card).Size() * Vector2(card->Owner().LocalScale()) : Vector2();
}
