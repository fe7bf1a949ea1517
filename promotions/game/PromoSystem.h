#pragma once
#include "promotions/game/PromoActionDelegate.h"

namespace Brum_PromotionSystem {

class PromoAbTestData;
class PromoDataAccess;
class PromoPersistenceDelegate;

// The offers of one configuration, as the game sees them. Times are milliseconds of the local clock since 1970.
class PromoSystem : public PromoActionDelegateListener {
public:
    const std::string& PromoSystemId() const { return promoSystemId; }

    void Update(double unixTimestamp);
    void OnPurchaseFinished(const std::string& productId, bool success);
    void AddAbTest(const std::string& testId, const std::string& group);
    void ClearAbTests();
    void TriggerAbTestEvents();  // also clears the tests

    void TriggerActionEvents(const PopupAction& action, bool success) override;
    std::vector<PopupAction> LoadSavedActions() override;  // the actions of its own promotions
    void SaveAction(const PopupAction& action) override;
    void DeleteAction(const PopupAction& action) override;

    virtual void KillPromo(const std::string& promoId) = 0;
    virtual PromoDefinitions GetStartedPromos() = 0;
    virtual double GetBadgeRemainingTime(const std::string& promoId) = 0;  // milliseconds, or -1
    virtual void ActivateOfferPopup(const std::string& promoId) = 0;
    virtual void OnPromoPopupDismissed(const std::string& promoId) = 0;
    virtual void OnPromoPopupAction(const std::string& promoId, int actionIndex) = 0;
    virtual std::string GetNextShowablePromoPopup(const PromoFilter& canShow) = 0;  // its id, or empty
    virtual void TriggerEvent(const std::string& eventName) = 0;
    virtual void SaveState() = 0;
    virtual std::vector<PromoNotification> GetNotifications(PromoNotification::NotificationType type) = 0;
    virtual bool HasBeenDefinedPromoWithId(const std::string& promoId) = 0;
    virtual std::string GetBundleIdForPromo(const std::string& promoId) = 0;
    virtual bool CanTriggerStartEvent(const std::string& promoId) = 0;
    virtual void CheatLogState() = 0;

protected:
    void Initialize(std::shared_ptr<PromoActionDelegate> actions, std::shared_ptr<PromoPersistenceDelegate> persistence,
                    std::shared_ptr<PromoDataAccess> data);
    virtual void SetCurrentTimestamp(double unixTimestamp) = 0;

    std::shared_ptr<PromoActionDelegate> actionDelegate;
    std::shared_ptr<PromoPersistenceDelegate> persistenceDelegate;
    std::shared_ptr<PromoDataAccess> dataAccess;
    std::shared_ptr<PromoAbTestData> abTestData;
    std::string promoSystemId;

private:
    void CheckProductsThatKill();
};

}  // namespace Brum_PromotionSystem
