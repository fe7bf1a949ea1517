#pragma once
// The game's own side of the promotions.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "promotions/game/store/PromoExtraData.h"
#include "promotions/game/store/PromoPurchaseLimit.h"
#include "protocol/forward.h"

class UIPromoBadgeController;

class POMBundleContainer;

class VazizoPromotions : public engine::Component {
public:
    static VazizoPromotions* Instance();  // or none

    PromoExtraData promoExtraData;
    PromoPurchaseLimit promoPurchaseLimit;

    // ==== What happens in the game
    void OnSessionStateReceived(bool isFirstLoginInSession);
    void OnAbTestData(const std::vector<vazizo::abtest_registration>& tests);
    void TriggerAbTestEvents();
    void TriggerPromotionEvent(const std::string& eventName);
    void DeferPromotionEventsToInitializationEnd();
    void RequestPromoSystemRestart();
    void LockUpdates();  // during a match
    void UnlockUpdates();
    void OnPurchaseFinished(const std::string& productId, bool success);
    void OnEnteringShop();

    // ==== Showing them
    std::vector<std::string> GetActiveCommonPromos() const;
    std::string GetNextShowablePromoPopup();  // its id, or empty
    void ShowPromoPanel(const std::string& promoId);
    void UnloadAllPromoPanel();
    void RegisterPromoBadgeController(UIPromoBadgeController* controller);  // then it is kept up to date

    void OnCreate() override;
    POMBundleContainer* GetPomPrefab(const std::string& pomId) const;  // none until it is loaded
    void OnExitingShop() {}
    float GetBadgeRemainingTimeForPromo(const std::string& promoId) const;  // seconds, or -1
};
