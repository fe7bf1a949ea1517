#include "economy/shop/UIShopBallsDescriptionPanel.h"

#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "customization/balls/UIBallItem.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/DailyDealsManager.h"
#include "economy/deals/DailyOffer.h"
#include "economy/shop/ShopHelpers.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Press.h"
#include "ui/Show.h"
#include "ui/UISound.h"

using namespace engine;

DESCRIBE(UIShopBallsDescriptionPanel, UIWindow) {
    FIELDS(tfTitle, tfLeft, tfLeftLabel, tfBuyLabel, tfCost, tfMoreDesc, currencyIcon, ballItem);
    type.Method("OnShow", static_cast<void (Self::*)(int)>(&Self::OnShow));
    METHODS(OnShowForNewDeal, Signal_OnBuyRelease);
}

template <class Deal>
void UIShopBallsDescriptionPanel::ShowDeal(const Deal& deal, int ballId) {
    const bool hasCards = deal.GetCanBeBought();
    ball_ = BallsManager::Get()->GetBall(ballId);
    tfTitle->SetText(ball_->BallData->BallName());
    tfLeft->SetText(hasCards ? Str("x", deal.GetRemaining()) : "");
    tfLeftLabel->SetText(hasCards ? Translate("cards_left_label") : "");
    tfBuyLabel->SetText(hasCards ? Translate("buy_one_card_label") : "");
    tfMoreDesc->SetText(hasCards ? "" : Translate("no_cards_left_label"));
    tfCost->SetText(hasCards ? Vosk::Core::StringUtils::FormatGroupSeparator(deal.GetPrice()) : Translate("menu_ok"));
    Show(currencyIcon, hasCards);
    shop::ShowCurrency(currencyIcon, deal.GetCurrency());
}

template <class Deal>
void UIShopBallsDescriptionPanel::ShowBought(const Deal& deal, int ballId) {
    constexpr double kDoubleTap = 0.5;  // seconds
    restsUntil_ = Time::UnscaledNow() + kDoubleTap;
    ShowDeal(deal, ballId);
    ballItem->AnimateExpFromCurrentToActual();
}

void UIShopBallsDescriptionPanel::OnShow(int idxCard) {
    idxCard_ = idxCard;
    offer_ = nullptr;
    shopCard_ = DealsManager::Get()->GetThisDealCard(idxCard);
    if (!shopCard_) return Remove();
    DealsManager::Get()->Subscribe(this);
    ShowDeal(*shopCard_, shopCard_->GetProductId());
    ballItem->Setup(ball_, false, true);
    Enter();
}

void UIShopBallsDescriptionPanel::OnShowForNewDeal(const std::string& dealId) {
    shopCard_ = nullptr;
    offer_ = DailyDealsManager::Get()->GetCurrentOfferById(dealId);
    if (!offer_ || !offer_->GetCanBeBought()) return Remove();
    DailyDealsManager::Get()->Subscribe(this);
    ShowDeal(*offer_, offer_->FirstProductId());
    ballItem->Setup(ball_, false, true);
    Enter();
}

void UIShopBallsDescriptionPanel::OnHide() {
    if (DailyDealsManager* deals = DailyDealsManager::Get()) deals->Unsubscribe(this);
    if (DealsManager* cards = DealsManager::Get()) cards->Unsubscribe(this);
}

void UIShopBallsDescriptionPanel::Signal_OnBuyRelease() {
    if (!Press(Gate::Valid, "") || !shop::RequireInternet()) return;
    if (Time::UnscaledNow() < restsUntil_) return;
    UISound::Click();
    if (offer_ && offer_->GetCanBeBought()) {
        DailyDealsManager::Get()->TryBuyDeal(offer_->offerData.offerID);
    } else if (shopCard_ && shopCard_->GetCanBeBought()) {
        DealsManager::Get()->BuyDealCardRequest(idxCard_);
    } else {
        Close();
    }
}

void UIShopBallsDescriptionPanel::OnDealCardUpdated(int index, const DealsManager::Card& card) {
    if (index != idxCard_) return;
    UISound::Play("menu_money_in");
    shopCard_ = card;
    ShowBought(*card, card->GetProductId());
}

void UIShopBallsDescriptionPanel::OnDealCardUpdated(const std::string& offerID,
                                                    const std::shared_ptr<DailyOffer>& offer) {
    if (!offer_ || offerID != offer_->offerData.offerID) return;
    offer_ = offer;
    ShowBought(*offer, offer->FirstProductId());
}

void UIShopBallsDescriptionPanel::OnFrame() {
    if (ball_ && ball_->Level >= ball_->BallData->MaxLevel()) Close();
}
