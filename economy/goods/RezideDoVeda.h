#pragma once
// The shop's products by purchase id, and the granting of what a purchase brings.
#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "app/AssetBundleDownloadsManager.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "protocol/user_info_update.h"

struct StorePurchase;

class RezideDoVeda : public engine::Component, public AssetBundleDownloadsManager::IListener {
public:
    using Id = const std::string&;  // a purchase id
    using Updates = std::vector<vazizo::user_info_update>;

    static constexpr std::string_view coins_header = "coins_pack_", cash_header = "cash_pack_";
    static constexpr std::string_view spin_header = "roulette_spin_", lucky_shot_header = "golden_shot_";
    static constexpr std::string_view vip_pass_header = "vip_pass_", promo_pack_header = "promo_pack_";
    static constexpr std::string_view endless_match = "endlessmatch", endless_match_nc = "endlessmatch_nc";
    static constexpr int MAX_SHOP_INDEX = 5;

    static RezideDoVeda* Instance();  // or nullptr

    bool userIsPurchaser = false;  // has ever paid real money
    void SetIsPurchaserFlag(bool value = true) { userIsPurchaser = value; }

    // ==== Purchase ids. Index 0 of the shop is the pack with the highest number.
    static std::string GetShopProductId(int index, bool isCash);
    static int GetShopProductIndex(Id productId);
    static int GetShopIndex(Id productId, bool /*isCash*/) { return GetShopProductIndex(productId); }
    static std::string GetSpinProductId() { return std::string(spin_header) + "0"; }
    static std::string GetLuckyShotProductId() { return std::string(lucky_shot_header) + "0"; }
    static std::string GetCareerEndlessMatchesProductId() { return std::string(endless_match); }
    static std::string GetCareerEndlessMatchesUnlimitedProductId() { return std::string(endless_match_nc); }

    static bool ProductIsCash(Id id) { return id.starts_with(cash_header) || ProductIsSpecialCash(id); }
    static bool ProductIsCoins(Id id) { return id.starts_with(coins_header) || ProductIsSpecialCoins(id); }
    static bool ProductIsSpecialCash(Id id);
    static bool ProductIsSpecialCoins(Id id);
    static bool ProductIsSpin(Id id) { return id.starts_with(spin_header); }
    static bool ProductIsLuckyShot(Id id) { return id.starts_with(lucky_shot_header); }
    static bool ProductIsVipPass(Id id) { return id.starts_with(vip_pass_header); }
    static bool ProductIsCareerEndlessMatches(Id id) { return id == endless_match; }
    static bool ProductIsCareerEndlessMatchesUnlimited(Id id) { return id == endless_match_nc; }
    static bool ProductIsPackPurchase(Id id);  // a pack of several goods
    static bool MainItemIsPomPurchase(Id id);  // a step of a progressive offer

    // ==== Selling. A computer has no store: only products for coins or cash can be bought there.

    engine::Event<Id> OnStorePurchaseRequested;  // for the store, which answers with a StorePurchase
    void SetStorePrice(Id id, double price, const std::string& unit);  // as the store reports it
    bool CanSell(Id id) const;
    std::string GetPriceText(Id id) const;  // empty if it can't be sold; no unit for coins and cash, which have an icon
    std::string GetPreviousPriceText(Id id, int discountPercentage) const;
    bool Purchase(Id id);  // whether it has begun; without enough money, the shop opens

    template <class T>
    void AddListener(T* listener) {  // calls its RefreshPrices when prices change
        RemoveListener(listener);
        pricesChanged_.Add(listener, &T::RefreshPrices);
    }
    void RemoveListener(const engine::Component* listener) { pricesChanged_.Remove(listener); }

    // ==== Granting
    void FinalizeSuccessfulRealPurchase(const StorePurchase& purchase);
    static void FinalizeProductUpdate(Id productId);  // spins, lucky shots, endless matches, a pass
    // A pack whose items' designs are still to be loaded waits for them, with a timeout.
    void FinalizePackPurchase(Id productId, Updates product_updates, bool isNativeRestore);
    void OnFakePackPurchaseCompleted(Id productId, const Updates& product_updates) {
        FinalizePackPurchase(productId, product_updates, false);
    }
    void assetBundleDownloadsManagerListener_OnFinalizePackPurchaseRequested();
    // Sets coins or cash to the server's amount, less the money that screens still hold back (HeldMoney).
    static void UpdateUserWallet(vazizo::user_info_update::type_enum updateType, int deltaAmount, int finalAmount);
    static void ShowPomPurchaseFeedbackPopup(Id productId, const Updates& product_updates);
    static void NotifyInfiniteMatchesProductPurchased();
    static void TryFinalizeShopDealInapp(Id productId);
    static void TryFinalizeVipPassInapp(Id productId);
    static void EquipBallInPack(const StorePurchase& purchase);

    // ==== Listeners for purchases
    static void TriggerPromoSystemGenericPurchaseEvents(const StorePurchase& purchase);
    static void NotifyPurchaseResultToPromoSystem(const StorePurchase& purchase);
    static void TrackPurchase(const StorePurchase& purchase);

    int GetPriority() const override { return 100; }
    void OnPackageLoadInRAMEnded(const std::string&) override {
        assetBundleDownloadsManagerListener_OnFinalizePackPurchaseRequested();
    }
    void OnCreate() override;
    void OnFrame() override;
    void OnEnd() override;

private:
    struct WaitingPack {
        std::string productId;
        Updates updates;
        double deadline = 0;  // real seconds since the start
    };

    void StopListening();

    std::deque<WaitingPack> waitingPacks_;

    struct StorePrice {
        double amount = 0;
        std::string unit;
    };
    engine::OrderedMap<std::string, StorePrice> storePrices_;
    engine::Event<> pricesChanged_;
};
