#pragma once
// Answers requests that bring or cost something: bonuses, purchases, upgrades, bags (OfflineEconomyService_Bags.cpp)
// and the wheel (OfflineEconomyService_Wheel.cpp). Each change is saved before its reply is sent.
#include <optional>
#include <string>
#include <string_view>

#include "localbackend/economy/OfflineBagRewardItem.h"
#include "protocol/purchase_product_result.h"

struct OfflineBackendState;
struct OfflinePurchase;
struct Skill;
namespace SpinAndWinData {
struct SpinPrize;
}

class OfflineEconomyService {
public:
    explicit OfflineEconomyService(OfflineBackendState& state) : state_(state) {}

    void HandleCollectFreeCoins();
    void HandleCollectDailyBonus();
    void HandlePurchaseProduct(const vazizo::purchase_product& request);
    void HandlePurchaseOther(const vazizo::purchase_other& request);  // upgrades a skill or a ball

    // ==== Bags

    void HandleBagRequest(const vazizo::bag_request& request);
    static void AppendItemsWon(vazizo::bag_response& response, const OfflineBagRewardItems& items);
    void HandleOpenTimedBagForProduct(int slot);  // pays to make the bag ready
    void HandleStartTimedBag(int slot);
    void HandleOpenTimedBag(int slot);

    // ==== The wheel

    static constexpr int SpinCategoryWeights[5] = {0, 70, 20, 8, 2};  // the prizes of a category share its chance

    void HandleSpinRequest();
    void SyncDailySpinsFromPlayerData();
    vazizo::user_info_update GrantSpinPrize(bool goldSpin, vazizo::spin_result& spinResult, bool& coinsChanged,
                                            bool& cashChanged);
    static bool TryRollSpinPrize(bool goldSpin, SpinAndWinData::SpinPrize& prize);
    bool TryResolveSpinTimedBagId(std::string_view category, int& bagId) const;  // a bag of the player's best league

private:
    using PurchaseResult = vazizo::purchase_product_result::result_enum;

    std::optional<OfflinePurchase> FindDeal(int slot, bool isDaily);
    PurchaseResult Buy(const OfflinePurchase& purchase, int quantity, std::vector<vazizo::user_info_update>& updates);
    vazizo::user_info_update Grant(int productId, int quantity);
    bool UpgradeSkill(const Skill& skill, const std::string& requestId, std::string& purchaseId);
    bool UpgradeBall(int ballId, std::string& purchaseId);

    std::optional<vazizo::user_info_update> TryGrantSpinPrize(const SpinAndWinData::SpinPrize& prize,
                                                              vazizo::spin_result& spinResult);

    OfflineBackendState& state_;
};
