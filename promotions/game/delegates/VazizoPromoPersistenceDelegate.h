#pragma once
// Keeps one system's state and its pending purchases in the settings. All systems share the list of purchases.
#include <string>
#include <vector>

#include "promotions/game/PromoPersistenceDelegate.h"

class VazizoPromoPersistenceDelegate : public Brum_PromotionSystem::PromoPersistenceDelegate {
public:
    using PopupAction = Brum_PromotionSystem::PopupAction;

    explicit VazizoPromoPersistenceDelegate(const std::string& promoSystemId)
        : stateKey_("juskppd_" + promoSystemId), killedKey_("juskppk_" + promoSystemId) {}

    void PersistState(const std::string& stateStr) override;
    std::string RetrieveSavedState() override;
    void PersistKilledPromos(const std::vector<std::string>& promoIds) override;
    std::vector<std::string> RetrieveKilledPromos() override;
    void PersistAction(const PopupAction& promoAction) override;
    std::vector<PopupAction> RetrieveActions() override;  // of all systems
    void EraseAction(const PopupAction& action) override;
    void ClearAll() override;  // the purchases of other systems stay

    static std::string BuildActionIdsCSV(const std::vector<PopupAction>& actions);

private:
    std::string stateKey_, killedKey_;
};
