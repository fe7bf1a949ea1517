// The shop, bags, free coins, the wheel, videos and offers.
#include "analytics/AnalyticsRecords.h"
#include "analytics/GameAnalyticsTracker.h"
#include "analytics/ParametersBuilder.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "economy/bags/BagsProduct.h"
#include "economy/goods/StorePurchase.h"
#include "engine/scene/Time.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/shell/FooterBarBalloonRewards.h"

using namespace engine;

// ---- The shop

static JsonList GoodsOf(const VazizoAnalyticsEvents::Updates& updates) {
    JsonList goods;
    for (const vazizo::user_info_update& update : updates)
        goods.push_back(
            JsonObject{{"type", NameOf(update.type)}, {"id", update.product_id}, {"amount", update.delta_amount}});
    return goods;
}

void VazizoAnalyticsEvents::OnFooterButtonSendingToShop() {
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    records_->shop.button = "footer";
    records_->shop.buttonHadMark = badges && badges->BadgeRewards && badges->BadgeRewards->ExclamationPointVisible();
}

void VazizoAnalyticsEvents::OnCurrencyButtonSendingToShop() {
    records_->shop.button = "currency";
}

void VazizoAnalyticsEvents::OnFreeCoinsButtonSendingToShop() {
    records_->shop.button = "free_coins";
}

void VazizoAnalyticsEvents::OnUIShopEnter(Text section) {
    ShopVisitRecord& visit = records_->shop;
    if (!visit.isOpen)
        visit = {.isOpen = true,
                 .button = visit.button,
                 .buttonHadMark = visit.buttonHadMark,
                 .cameFrom = lastPage_,
                 .section = std::string(section),
                 .startTime = Time::SinceStartup()};
    UpdateLastPage("Shop");
}

void VazizoAnalyticsEvents::OnUIShopExit() {
    ShopVisitRecord visit = std::exchange(records_->shop, {});
    if (visit.isOpen) ParametersBuilder({{"paying", records_->isPaying}}).AddShopParams(visit).Post("shop_visit");
}

void VazizoAnalyticsEvents::OnReturningToOpenBagPageFromShopParenthesis() {
    OnUIOpenBagPageEnter();
}

void VazizoAnalyticsEvents::OnDailyDealViewed(Text dealId) {
    if (records_->shop.isOpen) records_->shop.dealsViewed.push_back(dealId);
    GameAnalyticsTracker::Track("daily_deal:view", {{"deal_id", dealId}});
}

void VazizoAnalyticsEvents::OnStartingDealPurchase(Text dealId) {
    records_->shop.dealBeingBought = dealId;
    GameAnalyticsTracker::Track("daily_deal:purchase_start", {{"deal_id", dealId}});
}

void VazizoAnalyticsEvents::TryFixUpDealPurchaseOnSuccess(const Updates& updates) {
    std::string deal = std::exchange(records_->shop.dealBeingBought, {});
    if (!deal.empty()) records_->shop.dealsBought.push_back(JsonObject{{"deal_id", deal}, {"goods", GoodsOf(updates)}});
}

void VazizoAnalyticsEvents::OnVirtualPurchaseEventId(uint64_t eventId, const Updates& updates) {
    if (records_->shop.isOpen)
        records_->shop.purchases.push_back(JsonObject{{"event_id", eventId}, {"goods", GoodsOf(updates)}});
}

void VazizoAnalyticsEvents::OnShopDealsChanged() {
    records_->shop.dealsChanged = true;
}

void VazizoAnalyticsEvents::RemoveSpecialOffersFromPandrelEvent() {
    records_->shop.dealsViewed.clear();
}

void VazizoAnalyticsEvents::OnInAppPurchase(const StorePurchase& purchase) {
    records_->isPaying = true;
    GameAnalyticsTracker::Track("business:purchase", {{"product_id", purchase.productId},
                                                      {"usd", GameAnalyticsTracker::RialToUsd(purchase.price)}});
}

void VazizoAnalyticsEvents::OnSportBagsOpened(Text categoryName, const std::vector<BagsProduct>& cards) {
    JsonList found;
    for (const BagsProduct& card : cards) found.push_back(card.ToString());
    ParametersBuilder({{"category", categoryName}, {"cards", found}, {"last_page", lastPage_}}).Post("sport_bags");
}

// ---- Free coins and the wheel

static ParametersBuilder StepAfterPage(const char* step, const std::string& lastPage) {
    return ParametersBuilder({{"step", step}, {"last_page", lastPage}});
}

void VazizoAnalyticsEvents::OnUIFreeCoinsPopupEnter() {
    StepAfterPage("1_open_free_coins_popup", lastPage_).Post("free_coins");
}

void VazizoAnalyticsEvents::OnUIFreeCoinsButtonClick() {
    StepAfterPage("2_press_free_coins_button", lastPage_).Post("free_coins");
}

void VazizoAnalyticsEvents::OnUIFreeCoinsCollectClick(int amount) {
    StepAfterPage("3_collect_free_coins", lastPage_).Add({{"amount", amount}}).Post("free_coins");
}

void VazizoAnalyticsEvents::OnFreeCoinsCollectResponseReceived(int amount, Text placement) {
    ParametersBuilder({{"amount", amount}, {"placement", placement}}).Post("free_coins_collected");
}

void VazizoAnalyticsEvents::OnSpinWheelOpened() {
    StepAfterPage("opened", lastPage_).Post("spin_wheel");
}

void VazizoAnalyticsEvents::OnSpinAndWinSpin() {
    StepAfterPage("spin", lastPage_).Post("spin_wheel");
}

void VazizoAnalyticsEvents::OnSpinAndWinDismissed() {
    StepAfterPage("dismissed", lastPage_).Post("spin_wheel");
}

void VazizoAnalyticsEvents::OnSpinAndWinPrize(bool isGold, Text prizeType, int amount) {
    ParametersBuilder({{"gold", isGold}, {"prize_type", prizeType}, {"amount", amount}}).Post("spin_win");
}

// ---- Videos

static void PostVideo(VideoRecord& record, std::string_view placement, const char* action, std::string_view result) {
    VideoRecord video = std::exchange(record, {});
    ParametersBuilder({{"placement", placement},
                       {"action", action},
                       {"result", result},
                       {"popup_shown", video.popupWasShown},
                       {"progressive_step", video.progressiveStep}})
        .Post("video_ads");
}

void VazizoAnalyticsEvents::OnVideoAdsPopupShown() {
    records_->video.popupWasShown = true;
}

void VazizoAnalyticsEvents::OnVideoAdsProgressiveAction() {
    if (const auto* videos = ZazivoDuradAri::Instance())
        records_->video.progressiveStep = videos->ProgressiveVideoAdsProgress();
}

void VazizoAnalyticsEvents::OnVideoAdsWatched(Text placement, Text result) {
    PostVideo(records_->video, placement, "watch", result);
}

void VazizoAnalyticsEvents::OnVideoAdsSuggestionClosed(Text placement) {
    PostVideo(records_->video, placement, "skip", "none");
}

void VazizoAnalyticsEvents::OnVideoAdsSuggestionUserPurchase(Text placement) {
    PostVideo(records_->video, placement, "purchase", "none");
}

// ---- Offers

static ParametersBuilder OfferAfterPage(std::string_view systemId, std::string_view promoId, const std::string& page) {
    return ParametersBuilder({{"promo_system", systemId}, {"promo_id", promoId}, {"last_page", page}});
}

void VazizoAnalyticsEvents::OnPromoPopupDismissed(Text promoSystemId, Text promoId) {
    OfferAfterPage(promoSystemId, promoId, lastPage_).Add({{"dismissed", true}}).Post("offer");
}

void VazizoAnalyticsEvents::OnPromoPurchaseFinished(Text promoSystemId, Text promoId, Text productId, bool success) {
    OfferAfterPage(promoSystemId, promoId, lastPage_)
        .Add({{"product_id", productId}, {"success", success}})
        .Post("offer");
}

void VazizoAnalyticsEvents::OnPomRewardRedeemed(Text promoId) {
    ParametersBuilder({{"promo_id", promoId}}).Post("prize_redeemed");
}
