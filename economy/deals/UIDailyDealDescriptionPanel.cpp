#include "economy/deals/UIDailyDealDescriptionPanel.h"

#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/PlayerData.h"
#include "app/Translate.h"
#include "core/math/VoskEasing.h"
#include "economy/deals/DailyDealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/deals/UIDailyDealsItem.h"
#include "economy/deals/UIDailyItemDescriptionContainer.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Press.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIDailyDealDescriptionPanel, UIWindow) {
    FIELDS(tfTitle, tfLeft, tfLeftLabel, tfBuyLabel, tfCost, tfMoreDesc, tfPurchaseRemaining, tfOnlyCurrencyQuantity,
           currencyIcon, onlyCurrencyIcon, btBuy, singleItemGO, doubleItemGO, onlyCurrencyGO, itemsContainerPrefab,
           singleItemParent, doubleItemsParents, plusImg, itemsContainerBg);
    type.Method("OnShow", static_cast<void (Self::*)(const std::string&)>(&Self::OnShow));
    METHODS(Signal_OnBuyRelease);
}

using DealItemKind = UIDailyDealsItem::Kind;

void UIDailyDealDescriptionPanel::OnShow(const std::string& dealId) {
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnDailyDealViewed(dealId);
    offer_ = DailyDealsManager::Get()->GetCurrentOfferById(dealId);
    if (!offer_ || !offer_->GetCanBeBought() || !BuildLayout()) return Remove();
    DailyDealsManager::Get()->Subscribe(this);
    RezideDoVeda::Instance()->AddListener(this);
    generation_ = DailyDealsManager::Get()->GetDealsGenerationTimestamp();
    const std::string& titleKey = offer_->offerData.titleTag;
    const std::string ownTitle = containers_.size() == 1 ? containers_[0]->GetCustomTitle() : "";
    tfTitle->SetText(!ownTitle.empty() || titleKey.empty() ? ownTitle : Translate(titleKey));
    tfMoreDesc->Owner().SetLocalScale(Vector3::One());
    purchaseWaiting_ = justBought_ = closeRequested_ = false;
    ShowStock();
    btBuy->interactable = true;
    Enter();
}

void UIDailyDealDescriptionPanel::OnHide() {
    if (RezideDoVeda* seller = RezideDoVeda::Instance()) seller->RemoveListener(this);
    shop::DestroyAll(containers_);
    if (auto* deals = RididizaDailyDealsManager::GetInstance()) {
        deals->Unsubscribe(this);
        deals->OnDealBought.Remove(this);
    }
}

bool UIDailyDealDescriptionPanel::BuildLayout() {
    shop::DestroyAll(containers_);
    const std::vector<OfferItemData>& items = offer_->offerData.items;
    const bool onlyMoney = items.size() == 1 && UIDailyDealsItem::KindOf(items[0].productId) == DealItemKind::currency;
    Show(onlyCurrencyGO, onlyMoney);
    Show(singleItemGO, items.size() == 1 && !onlyMoney);
    Show(doubleItemGO, items.size() == 2);
    if (onlyMoney) {
        const int amount = items[0].productQuantity;
        onlyCurrencyIcon->SetSprite(PlayerData::ProductIsHardCurrency(items[0].productId)
                                        ? UIData::Get()->GetHardCurrencyIconByQuantity(amount)
                                        : UIData::Get()->GetSoftCurrencyIconByQuantity(amount));
        ShowNumber(tfOnlyCurrencyQuantity, amount);
    }
    if (onlyMoney || items.size() > 2) return true;
    for (size_t i = 0; i < items.size(); ++i) {
        auto* container =
            shop::Spawn(*itemsContainerPrefab, items.size() == 1 ? *singleItemParent : *doubleItemsParents.at(i));
        containers_.push_back(container);
        container->SetDescriptionPanelRef(this);
        if (!container->SetupById(items[i].productId, items[i])) return false;
    }
    if (items.size() == 2) CentreItems();
    return true;
}

// Equal gaps on both sides of either card.
void UIDailyDealDescriptionPanel::CentreItems() const {
    const float first = containers_[0]->GetSize().x, second = containers_[1]->GetSize().x;
    const float band = itemsContainerBg->Width(), gap = (band - first - plusImg->Width() - second) / 4;
    if (gap < 0) return;
    doubleItemsParents[0]->SetAnchoredX(gap + (first - band) / 2);
    plusImg->SetAnchoredX((first - second) / 2);
    doubleItemsParents[1]->SetAnchoredX((band - second) / 2 - gap);
}

void UIDailyDealDescriptionPanel::ShowStock() {
    const int left = offer_->GetRemaining();
    const DealItemKind kind =
        containers_.size() == 1 ? UIDailyDealsItem::KindOf(offer_->FirstProductId()) : DealItemKind::none;
    const bool isOneOfAKind = kind == DealItemKind::randomItem || kind == DealItemKind::customizationItem;
    const bool countsCards = left > 0 && !isOneOfAKind;
    tfLeft->SetText(countsCards ? Str("x", left) : "");
    tfLeftLabel->SetText(countsCards ? Translate("cards_left_label") : "");
    tfBuyLabel->SetText(countsCards ? Translate("buy_one_card_label") : "");
    if (isOneOfAKind)
        tfMoreDesc->SetText(left > 0 ? Translate("shop_get_it_now") : "");
    else
        tfMoreDesc->SetText(left > 0 ? "" : Translate("no_cards_left_label"));
    tfPurchaseRemaining->SetText(containers_.size() != 1 && left > 1 ? Translate("n_purchase_remaining", left) : "");
    if (left < 1) return ShowOk();
    ShowNumber(tfCost, offer_->GetPrice());
    Show(currencyIcon, true);
    shop::ShowCurrency(currencyIcon, offer_->GetCurrency());
    RefreshPrices();
}

void UIDailyDealDescriptionPanel::RefreshPrices() {
    if (!offer_->offerData.IsInappPurchase || closeRequested_ || !offer_->GetCanBeBought()) return;
    tfCost->SetText(RezideDoVeda::Instance()->GetPriceText(offer_->offerData.InappPurchaseId));
    Show(currencyIcon, false);
}

void UIDailyDealDescriptionPanel::ShowOk() const {
    tfCost->SetText(Translate("menu_ok"));
    tfBuyLabel->SetText({});
    Show(currencyIcon, false);
}

void UIDailyDealDescriptionPanel::SetDescription(const std::string& text) {
    if (containers_.size() != 1) return;
    tfMoreDesc->SetText(text);
    StartRoutine(MoreDescEnterAnimation());
}

Routine UIDailyDealDescriptionPanel::MoreDescEnterAnimation() {
    constexpr float kSeconds = 0.5f;
    for (float time = 0; time <= kSeconds; time += Time::Delta()) {
        tfMoreDesc->Owner().SetLocalScale(Vector3::One() * Vosk::Math::VoskEasing::EaseInQuad(time, 0, 1, kSeconds));
        co_await NextFrame();
    }
    tfMoreDesc->Owner().SetLocalScale(Vector3::One());
}

// --- Buying

void UIDailyDealDescriptionPanel::Signal_OnBuyRelease() {
    if (!Press(Gate::Valid, "") || !shop::RequireInternet()) return;
    UISound::Click();
    if (!offer_->GetCanBeBought()) return static_cast<void>(Close());
    for (UIDailyItemDescriptionContainer* container : containers_) container->SetBought(false);
    RididizaDailyDealsManager& deals = *RididizaDailyDealsManager::GetInstance();
    if (!deals.TryBuyDeal(offer_->offerData.offerID)) return;
    purchaseWaiting_ = true;
    deals.OnDealBought.Remove(this);
    deals.OnDealBought.Add(this, &UIDailyDealDescriptionPanel::OnDealBought);
}

void UIDailyDealDescriptionPanel::OnDealBought(const std::string& /*purchaseId*/) {
    purchaseWaiting_ = false;
    justBought_ = true;
    for (UIDailyItemDescriptionContainer* container : containers_) container->SetBought(true);
    RididizaDailyDealsManager::GetInstance()->OnDealBought.Remove(this);
    if (!closeRequested_) return;  // OnDealCardUpdated follows, and shows it
    ShowOk();
    btBuy->interactable = false;
    AnimateBought();
    CloseDelayed(1.5f);
}

void UIDailyDealDescriptionPanel::OnDealCardUpdated(const std::string& offerID,
                                                    const std::shared_ptr<DailyOffer>& offer) {
    if (closeRequested_ || offerID != offer_->offerData.offerID) return;
    offer_ = offer;
    ShowStock();
    if (std::exchange(justBought_, false)) AnimateBought();
}

void UIDailyDealDescriptionPanel::AnimateBought() {
    if (onlyCurrencyGO->IsActiveSelf()) {
        UISound::Play("menu_button_collect");
        StartRoutine(CoinsCollectAnimation(offer_->FirstProductId()));
    }
    for (size_t i = 0; i < containers_.size(); ++i) {
        const OfferItemData& item = offer_->offerData.items[i];
        const auto random = containers_[i]->IsRandomCard();
        const int product =
            random ? RididizaDailyDealsManager::GetInstance()->GetReceivedItemFromRandom(*random) : item.productId;
        if (product < 0 || !containers_[i]->UpdateAndAnimate(product, item, true)) return static_cast<void>(Close());
    }
}

Routine UIDailyDealDescriptionPanel::CoinsCollectAnimation(int currencyId) {
    co_await shop::FlyToBar(currencyId, onlyCurrencyIcon->Owner().Position());
    Close();
}

// --- When the deals change

void UIDailyDealDescriptionPanel::CloseUnlessBuying() {
    closeRequested_ |= purchaseWaiting_;
    if (!closeRequested_) Close();
}

void UIDailyDealDescriptionPanel::OnDealsChanged() {
    const DailyDealsManager& deals = *DailyDealsManager::Get();
    const auto sameOffer = deals.GetCurrentOfferById(offer_->offerData.offerID);
    if (!sameOffer || deals.GetDealsGenerationTimestamp() != generation_) return CloseUnlessBuying();
    offer_ = sameOffer;  // the server has sent the same deals again
}

void UIDailyDealDescriptionPanel::OnDealsAreEnding() {
    CloseUnlessBuying();
    if (!closeRequested_) UIRoot::Instance()->RemoveInputBlockingPanel();
}
