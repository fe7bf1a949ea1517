// Purchase ids, the granting of single products, and who is notified of purchases.
#include "economy/goods/RezideDoVeda.h"

#include <algorithm>

#include "analytics/GameAnalyticsTracker.h"
#include "analytics/VazizoAdjust.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "career/lives/UICareerRefillPanel.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "economy/balls/BallsManager.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/StorePurchase.h"
#include "economy/wheel/UIWheelPanel.h"
#include "events/SpecialEventsManager.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "promotions/game/VazizoPromotions.h"
#include "services/platform/VazizoNewsfeed.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(RezideDoVeda) {
    METHODS(SetStorePrice);
}

RezideDoVeda* RezideDoVeda::Instance() {
    return *instanceOf<RezideDoVeda>;
}

void RezideDoVeda::OnCreate() {
    *instanceOf<RezideDoVeda> = this;
}

// ---- Purchase ids

// If the configuration has no such product, the record is empty.
static ProductData ConfiguredProduct(const std::string& purchaseId) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    auto product = configuration ? configuration->GetProductInfo(purchaseId) : nullptr;
    return product ? *product : ProductData();
}

static bool IsSpecialMoney(const std::string& purchaseId, std::string_view currency) {
    ProductData product = ConfiguredProduct(purchaseId);
    return product.purchaseType == "inapp_purchase" && product.productType == Str("type_", currency) &&
           purchaseId.find(currency) != purchaseId.npos;
}

std::string RezideDoVeda::GetShopProductId(int index, bool isCash) {
    return Str(isCash ? cash_header : coins_header, MAX_SHOP_INDEX - index);
}

int RezideDoVeda::GetShopProductIndex(Id productId) {
    int number = 0;
    Parse(productId.substr(productId.rfind('_') + 1), number);
    return MAX_SHOP_INDEX - number;
}

bool RezideDoVeda::ProductIsSpecialCash(Id id) {
    return IsSpecialMoney(id, "cash");
}

bool RezideDoVeda::ProductIsSpecialCoins(Id id) {
    return IsSpecialMoney(id, "coins");
}

bool RezideDoVeda::ProductIsPackPurchase(Id id) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration && configuration->IsPackPurchase(id);
}

bool RezideDoVeda::MainItemIsPomPurchase(Id id) {
    return PlayerData::ProductIsPomItem(ConfiguredProduct(id).productId);
}

// ---- Granting

void RezideDoVeda::UpdateUserWallet(vazizo::user_info_update::type_enum updateType, int, int finalAmount) {
    const bool isCash = updateType == PlayerData::UpdateType::cash;
    PlayerData* player = PlayerData::Instance();
    if (player && (isCash || updateType == PlayerData::UpdateType::coins))
        player->TakeBalance(isCash, std::max(finalAmount, 0));
}

static UIWheelPanel* OpenWheel() {
    const UIRoot* root = UIRoot::Instance();
    return root && root->wheelPanel.IsActive() ? root->wheelPanel.Object()->Get<UIWheelPanel>() : nullptr;
}

void RezideDoVeda::FinalizeSuccessfulRealPurchase(const StorePurchase& purchase) {
    Id id = purchase.productId;
    SetIsPurchaserFlag();
    if (purchase.updates.empty()) {
        if (ProductIsSpin(id) && OpenWheel()) OpenWheel()->FreezeButtons();
        if (!ProductIsVipPass(id)) FinalizeProductUpdate(id);
    } else if (ProductIsPackPurchase(id)) {
        FinalizePackPurchase(id, purchase.updates, purchase.isNativeRestore);
    } else {
        for (const vazizo::user_info_update& update : purchase.updates) {
            if (update.type == PlayerData::UpdateType::product)
                FinalizeProductUpdate(id);
            else
                UpdateUserWallet(update.type, 0, update.final_amount);
        }
    }
}

void RezideDoVeda::FinalizeProductUpdate(Id productId) {
    static constexpr int kUsualLuckyShots = 3;

    PlayerData* player = PlayerData::Instance();
    ServerConnection* connection = ServerConnection::Instance();
    if (!player) return;
    int amount = ConfiguredProduct(productId).amount;
    auto refreshScreens = [] {
        if (UIManager* screens = UIManager::Get()) screens->Owner().Broadcast("UpdateInterface");
    };

    if (ProductIsSpin(productId)) {
        player->UpdateDailySpinOwned(std::max(amount, 1));
        refreshScreens();
        if (!OpenWheel()) return;
        OpenWheel()->StartWheel();
        connection->SpinRequest();
    } else if (ProductIsLuckyShot(productId)) {
        player->UpdateLuckyShotOwned(amount < 1 ? kUsualLuckyShots : amount);
        refreshScreens();
        if (LuckyShotManager* luckyShot = LuckyShotManager::Instance()) luckyShot->OnLuckyShotPurchaseSuccessful();
    } else if (ProductIsCareerEndlessMatches(productId)) {
        if (connection) connection->SendCareerInfiniteMatchesRequest();
        NotifyInfiniteMatchesProductPurchased();
    } else if (ProductIsCareerEndlessMatchesUnlimited(productId)) {
        player->UpdateProduct(productId, PlayerData::UpdateType::product, amount);
        NotifyInfiniteMatchesProductPurchased();
    } else if (ProductIsVipPass(productId)) {
        player->UpdateProduct(productId, PlayerData::UpdateType::product, amount);
    }
}

void RezideDoVeda::NotifyInfiniteMatchesProductPurchased() {
    const UIRoot* root = UIRoot::Instance();
    if (root && root->careerRefillPanel.IsActive()) root->careerRefillPanel->OnInfiniteMatchesProductPurchased();
}

void RezideDoVeda::TryFinalizeShopDealInapp(Id productId) {
    ServerConnection* connection = ServerConnection::Instance();
    if (connection && ConfiguredProduct(productId).productType == "type_shop_deal")
        connection->RequestDailyDealsUpdate();
}

void RezideDoVeda::TryFinalizeVipPassInapp(Id productId) {
    SpecialEventsManager* events = SpecialEventsManager::Get();
    if (events && ConfiguredProduct(productId).productType == "type_pass") events->VipPassBought();
}

void RezideDoVeda::EquipBallInPack(const StorePurchase& purchase) {
    const BallsManager* balls = BallsManager::Get();
    GameManager* game = GameManager::Instance();
    if (PluginsUtils::IsDevelopmentBuild() || !balls || !game || !ProductIsPackPurchase(purchase.productId)) return;
    ProductData product = ConfiguredProduct(purchase.productId);
    auto ball = product.productType == "type_ball" ? balls->GetBall(product.productId) : nullptr;
    if (ball && ball->IsOwned()) game->OnEquipBall(ball->BallData.get());
}

// ---- Listeners

void RezideDoVeda::TriggerPromoSystemGenericPurchaseEvents(const StorePurchase& purchase) {
    if (purchase.outcome != StorePurchase::Outcome::Completed) return;

    ProductData product = ConfiguredProduct(purchase.productId);
    bool isReal = product.purchaseType == "inapp_purchase";
    if (!isReal && product.purchaseType != "soft_purchase") return;
    if (isReal) RaisePromotionEvent(VazizoPromoEventIds::EVENT_IS_PAYING_USER);
    RaisePromotionEvent(isReal ? VazizoPromoEventIds::EVENT_GENERIC_IN_APP_PURCHASE
                               : VazizoPromoEventIds::EVENT_GENERIC_VIRTUAL_CURRENCY_PURCHASE);
    RaisePromotionEvent(isReal ? VazizoPromoEventIds::EVENT_SPECIFIC_IN_APP_PURCHASE
                               : VazizoPromoEventIds::EVENT_SPECIFIC_VIRTUAL_CURRENCY_PURCHASE,
                        product.id);
}

void RezideDoVeda::NotifyPurchaseResultToPromoSystem(const StorePurchase& purchase) {
    VazizoPromotions* promotions = VazizoPromotions::Instance();
    if (promotions && purchase.outcome != StorePurchase::Outcome::TimedOut)
        promotions->OnPurchaseFinished(purchase.productId, purchase.IsSuccess());
}

void RezideDoVeda::TrackPurchase(const StorePurchase& purchase) {
    if (!purchase.IsSuccess()) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnInAppPurchase(purchase);
    if (auto* news = VazizoNewsfeed::Instance()) news->SetPayingUser(true);
    if (auto* tierPromotions = VazizoTierPromotions::Instance()) tierPromotions->OnInappPurchase(purchase.productId);
    if (purchase.isNativeRestore) return;

    double dollars = GameAnalyticsTracker::RialToUsd(purchase.price);
    if (auto* attribution = VazizoAdjust::Instance()) attribution->TrackPurchase(purchase.productId, dollars, "USD");
    if (auto* network = ZireriZadoruzi::Instance()) network->LogPurchase(dollars, "USD");
}
