#pragma once
// Progressive offers: the player buys several items, and then claims a prize. The promotion "TIMEFRAME_<id>" requests
// the offer <id>, which starts at the first visit to the shop after its package has been loaded. After its prize was
// claimed, the offer stays for NumMaxSessionsWithClaimedPrize() more starts of the game.
#include <optional>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "promotions/game/offers/VazizoPomPromo.h"
#include "protocol/forward.h"

class UIPOMSection;

class VazizoPom : public engine::Component {
public:
    using Id = const std::string&;
    using Promo = VazizoPomPromo;
    using PromoItem = VazizoPomPromoItem;
    using Promos = engine::OrderedMap<std::string, Promo>;  // by offer id

    static constexpr std::string_view TIMEFRAME_PREFIX = "TIMEFRAME_";
    static constexpr const char* POM_PROMO_SYSTEM_ID = "Pom";
    static constexpr const char* pprefsKey_sessionsCounterWithClaimedPrize = "ppk_scwcp";

    static VazizoPom* Instance();
    static bool IsPomPromo(Id promoSystemId);
    static bool IsPomEnabled();
    static int NumMaxSessionsWithClaimedPrize();

    Promos definedPromos;
    void Setup(const Promos& pomPromos) { definedPromos = pomPromos; }

    // ==== Called by the promotions and the server connection

    void OnPromoActivated(Id promoSystemId, Id promoId);
    void OnPromoDeactivated(Id promoSystemId, Id promoId);
    void OnPromoBundleDownloaded(Id bundleId);
    void OnShopEnter();
    void OnShopExit() {}
    void OnPurchaseFinished(Id productId);
    void OnPromoSystemReset();
    void OnPrizesReceived(const std::vector<vazizo::item_won>& items);

    // ==== The active offer; without one: 0, false and empty texts

    bool ExistsActivePromo() const { return activePromo_.has_value(); }
    std::string GetActivePromoId() const { return Active().promoId; }
    int GetActivePromoNumCards() const { return Active().numCardsForPrize; }
    std::string GetActivePromoBagCategory() const { return Active().bagCategory; }
    std::string GetActivePromoRewardTableName() const { return Active().rewardTable; }
    std::string GetActivePromoRewardPage() const { return Active().rewardPage; }
    int GetNumAvailablePromoItems() const { return Active().GetItemsCount(); }
    const PromoItem* GetPromoItem(int buttonIndex) const { return Active().GetPromoItem(buttonIndex); }
    int GetNumOwnedItems(int buttonIndex) const { return Active().GetNumOwnedItems(buttonIndex); }
    int GetNumRequiredItems(int buttonIndex) const { return Active().GetNumRequiredItems(buttonIndex); }
    std::string GetPurchaseProductId(int buttonIndex) const {
        return Active().GetPurchaseProductIdForItem(buttonIndex);
    }
    std::string GetButtonInfo(int buttonIndex) const;

    bool HasBeenUnlocked() const { return activePromo_ && activePromo_->IsUnlocked(); }
    bool IsElegibleForFinalPrize() const { return activePromo_ && !HasBeenUnlocked() && activePromo_->OwnsAllItems(); }
    bool IsPromoActiveAndUnlocked(Id promoId) const { return HasBeenUnlocked() && promoId == GetActivePromoId(); }
    void TriggerPurchase(int buttonIndex);
    void ClaimFinalPrize();

    bool HasPendingRequest() const { return !pending_.bundleId.empty(); }
    bool ShouldShowExtraBadgeForPendingRequest() const;

    void RegisterShopPomSection(UIPOMSection* section);
    void UnregisterShopPomSection() { shopPomSection_ = nullptr; }

    void OnCreate() override;

private:
    struct Request {
        std::string promoId, bundleId;
        bool isBundleReady = false;
    };

    const Promo& Active() const;
    void RequestOffer(Id promoId);
    void StartOffer(Id promoId);
    void OnBundleReady();
    void RaiseStartEvent() const;
    static void SuppressOtherOffers();
    void CheckShutDown();
    void SetSessionsCounter(int count);

    std::optional<Promo> activePromo_;
    Request pending_;
    int sessionsCounterWithClaimedPrize_ = 0;  // starts of the game since the prize was claimed
    engine::Ref<UIPOMSection> shopPomSection_;
};
