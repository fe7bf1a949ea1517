#include "localbackend/economy/OfflineEconomyService.h"

#include <algorithm>
#include <climits>

#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/economy/OfflineInventoryHelper.h"
#include "localbackend/economy/OfflinePurchaseCatalogHelper.h"
#include "localbackend/economy/OfflineShopDealsHelper.h"
#include "localbackend/economy/OfflineUpgradeHelper.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineLog.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "localbackend/profile/OfflineCareerHelper.h"
#include "match/skills/Skill.h"
#include "protocol/collect_free_coins_result.h"
#include "protocol/free_coins_bonus.h"
#include "protocol/purchase_other.h"
#include "protocol/purchase_other_result.h"
#include "protocol/purchase_product.h"

using namespace vazizo;

// ---- Bonuses

void OfflineEconomyService::HandleCollectFreeCoins() {
    int amount = 0;
    if (OfflineCurrencyHelper::GetFreeCoinsSecsSinceLast(state_) >= OfflineCurrencyHelper::FreeCoinsCooldownSecs) {
        state_.lastFreeCoinsUnixMs = OfflineProtobufBuilders::CurrentServerSeconds();
        amount = OfflineCurrencyHelper::GetFreeCoinsAmount();
        state_.AddCoins(amount);
        OfflineBackendPersistence::Save(state_, "free-coins");
    }
    OfflineProtobufBuilders::Reply(
        req::type_enum::collect_free_coins_response, &req::collect_free_coins_response_data,
        collect_free_coins_result{.next_bonus = OfflineCurrencyHelper::BuildFreeCoinsBonus(state_),
                                  .result = OfflineCurrencyHelper::DescribeChange(state_, false, amount)});
}

void OfflineEconomyService::HandleCollectDailyBonus() {
    constexpr int64_t kDay = 86'400;
    int64_t now = OfflineProtobufBuilders::CurrentServerSeconds();
    int amount = 0;
    if (now >= state_.nextDailyBonusUnixSecs) {
        amount = OfflineCurrencyHelper::GetDailyBonusAmount();
        state_.AddCoins(amount);
        state_.nextDailyBonusUnixSecs = (now / kDay + 1) * kDay;
        OfflineBackendPersistence::Save(state_, "daily-bonus");
    }
    OfflineCurrencyHelper::DispatchUserInfoUpdate(user_info_update::type_enum::coins, amount, state_.ReportedCoins());
}

// ---- Purchases

void OfflineEconomyService::HandlePurchaseProduct(const purchase_product& request) {
    std::string id = request.purchase_id.value_or("");
    int slot = 0, quantity = std::max(request.quantity, 1);
    bool isCardDeal = OfflineShopDealsHelper::TryGetDealSlotIndex(id, slot);
    bool isDeal = isCardDeal || id == OfflineShopDealsHelper::kDailyDealId;
    // The deal that the player sees has been replaced meanwhile.
    bool isOver = isDeal && OfflineShopDealsHelper::HasRotated(state_);

    std::optional<OfflinePurchase> purchase;
    if (!isDeal)
        purchase = OfflinePurchaseCatalogHelper::TryGetPurchaseById(id);
    else if (!isOver)
        purchase = FindDeal(slot, !isCardDeal);

    purchase_product_result response{.purchase_id = id, .result = PurchaseResult::invalid_purchase};
    if (purchase) response.result = Buy(*purchase, quantity, response.product_updates);
    bool isBought = response.result == PurchaseResult::success;
    if (isBought) {
        if (isDeal) OfflineShopDealsHelper::MarkSlotPurchased(state_, slot);
        // The game requests the lives only after the purchase, and may be killed before. So they are granted here.
        if (id == CareerManager::RefillProductId) OfflineCareerHelper::ApplyRefill(state_);
        OfflineBackendPersistence::Save(state_, "purchase-" + id);
        OfflineLog::Info("purchase_product id=", id, " product=", purchase->product.productId,
                         " qty=", purchase->product.quantity * quantity);
    }
    OfflineProtobufBuilders::Reply(req::type_enum::purchase_product_response, &req::purchase_product_response_data,
                                   std::move(response));
    if (isOver || (isBought && isCardDeal)) OfflineShopDealsHelper::DispatchShopCardsRefresh(state_);
}

std::optional<OfflinePurchase> OfflineEconomyService::FindDeal(int slot, bool isDaily) {
    auto deal = isDaily ? OfflineShopDealsHelper::TryGetDailyDealGrant(state_)
                        : OfflineShopDealsHelper::TryGetCardForSlot(slot, state_);
    if (!deal) return std::nullopt;
    return OfflinePurchase{.product = {deal->quantityId, 1}, .price = deal->price, .currency = deal->currency};
}

OfflineEconomyService::PurchaseResult OfflineEconomyService::Buy(const OfflinePurchase& purchase, int quantity,
                                                                 std::vector<user_info_update>& updates) {
    std::vector<OfflineInventoryEntry> goods{purchase.product};
    goods.insert(goods.end(), purchase.extras.begin(), purchase.extras.end());
    int largest = std::max(purchase.price, std::ranges::max(goods, {}, &OfflineInventoryEntry::quantity).quantity);
    if (purchase.price < 0 || int64_t{largest} * quantity > INT_MAX) return PurchaseResult::invalid_purchase;

    int cost = purchase.price * quantity;
    if (!OfflineCurrencyHelper::TryDebitCurrency(state_, purchase.currency, cost))
        return PurchaseResult::insufficient_funds;
    updates.push_back(OfflineCurrencyHelper::BuildCurrencyUpdate(state_, purchase.currency, cost));
    for (const OfflineInventoryEntry& good : goods) updates.push_back(Grant(good.productId, good.quantity * quantity));
    return PurchaseResult::success;
}

user_info_update OfflineEconomyService::Grant(int productId, int quantity) {
    OfflineInventoryHelper::ApplyProductGrant(state_, productId, quantity);
    bool isCash = PlayerData::ProductIsHardCurrency(productId);
    if (isCash || PlayerData::ProductIsSoftCurrency(productId))
        return OfflineCurrencyHelper::DescribeChange(state_, isCash, quantity);
    return {.type = user_info_update::type_enum::product,
            .delta_amount = quantity,
            .final_amount = state_.GetProductQuantity(productId),
            .product_id = productId};
}

// ---- Upgrades

void OfflineEconomyService::HandlePurchaseOther(const purchase_other& request) {
    const std::string requestId = request.id.value_or("");
    std::string purchaseId = requestId;
    bool isUpgraded = false;
    if (auto skill = OfflineUpgradeHelper::TryResolveSkill(requestId))
        isUpgraded = UpgradeSkill(*skill, requestId, purchaseId);
    else if (int ballId; !request.additional_data.empty() && engine::Parse(request.additional_data.front(), ballId))
        isUpgraded = UpgradeBall(ballId, purchaseId);

    using Result = purchase_other_result::result_enum;
    OfflineProtobufBuilders::Reply(
        req::type_enum::purchase_other_response, &req::purchase_other_response_data,
        purchase_other_result{.purchase_id = purchaseId, .result = isUpgraded ? Result::success : Result::error});
}

bool OfflineEconomyService::UpgradeSkill(const Skill& skill, const std::string& requestId, std::string& purchaseId) {
    if (!OfflineUpgradeHelper::TryUpgradeSkill(state_, skill, purchaseId)) {
        OfflineLog::Warning("upgrade-skill failed id=", skill.ID, " requestId=", requestId,
                            OfflineUpgradeHelper::DescribeUpgrade(state_, skill));
        return false;
    }
    OfflineBackendPersistence::Save(state_, "upgrade-skill-" + purchaseId);
    OfflineLog::Info("upgrade-skill success id=", skill.ID, " requestId=", requestId,
                     " level=", state_.GetProductQuantity(skill.ID));
    return true;
}

bool OfflineEconomyService::UpgradeBall(int ballId, std::string& purchaseId) {
    if (!OfflineUpgradeHelper::TryUpgradeBall(state_, ballId, purchaseId)) return false;
    OfflineBackendPersistence::Save(state_, "upgrade-ball-" + purchaseId);
    return true;
}
