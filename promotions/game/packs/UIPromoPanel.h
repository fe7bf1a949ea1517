#pragma once
// The window of a pack. Its products and texts come from PromoManager.
#include <vector>

#include "promotions/game/packs/UIPromoPanelInterface.h"
#include "promotions/game/panels/PromoCountdown.h"
#include "promotions/game/panels/PromoPriceRow.h"

class UIPromoPanel : public UIPromoPanelInterface {
public:
    // Set by the package; each may be left out
    engine::Ref<engine::Text> tfBuyLabel, tfTimerLabel, tfTimer;
    std::vector<PromoPriceRow> prices;

    void SetPromoId(const std::string& id) override { promoId_ = id; }
    std::string GetPromoId() const override { return promoId_; }
    void SetBundleId(const std::string& id) override { bundleId_ = id; }
    std::string GetBundleId() const override { return bundleId_; }
    void OnUnloadPromo() override;
    void Initialize() override;
    void OnShow() override;
    void OnHide() override { Remove(); }
    void OnCloseClick() override { Signal_OnCloseRelease(); }
    void OnBuyClick(int buttonIndex) override;
    bool IsActive() const override;
    int GetBoughtItemIdx() const override { return boughtItemIdx_; }

    void OnFrame() override;

private:
    std::string Configured(const std::string& key) const;

    std::string promoId_, bundleId_;
    int boughtItemIdx_ = -1;
    PromoCountdown countdown_;
};
