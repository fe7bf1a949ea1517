#pragma once
// Carries out the actions of the buttons in one system's offers.
#include <string>

#include "promotions/game/PromoActionDelegate.h"

class VazizoPromoActionDelegate : public Brum_PromotionSystem::PromoActionDelegate {
public:
    using PopupAction = Brum_PromotionSystem::PopupAction;
    using ActionResult = Brum_PromotionSystem::ActionResult;

    explicit VazizoPromoActionDelegate(std::string promoSystemId) : promoSystemId_(std::move(promoSystemId)) {}

    ActionResult PerformAction(const PopupAction& action) override;
    void OnPromoPurchaseFinished(const PopupAction& action, const std::string& productId, bool success) override;

private:
    std::string promoSystemId_;
};
