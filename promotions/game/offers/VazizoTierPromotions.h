#pragma once
// The server's packs for the first win in a tier. After the win the offer's package is downloaded; then the next visit
// to the shop starts the offer.
#include <set>
#include <string>

#include "engine/scene/Component.h"

class VazizoTierPromotions : public engine::Component {
public:
    using Id = const std::string&;

    static VazizoTierPromotions* Instance();  // or nullptr
    static bool IsTierPromo(Id promoId);

    double MLP() const { return mlp_; }  // the highest price that the player has paid in the store
    bool HasHighMlp() const;
    std::string GetPromoIdForTier(int tierNumber) const;
    bool ShouldShowExtraBadgeForPendingRequest() const;

    void OnMatchWon(int tierId);
    void OnInappPurchase(Id productId);
    void OnPromoSystemInitialized();
    void OnPromoActivated(Id promoId);
    void OnPromoBundleDownloaded(Id bundleId);
    void OnShopEnter();
    void OnPomActivation() { ClearPendingRequestData(); }
    void OnPromoSystemReset() { ClearData(); }

    void TriggerPromoActivationForTier(int tierNumber) const;
    void SetPromoTriggeredInTier(int tierNumber) { triggeredTiers_.insert(tierNumber); }
    void SaveTriggeredInTier() const;
    void CreatePendingRequestForBundleDownload(int tierNumber);
    void ClearPendingRequestData();
    void ClearData();

    void OnCreate() override;

private:
    std::set<int> triggeredTiers_;
    std::string pendingPromoBundleRequest_;  // the id of a package
    bool pendingPromoBundleHasBeenDownloaded_ = false;
    int lastRequestedTierPromotion_ = -1;
    int mlp_ = 0;
};
