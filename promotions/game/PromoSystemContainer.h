#pragma once
#include "promotions/game/PromoDefinition.h"
#include "promotions/game/PromoSystemLifecycle.h"

namespace Brum_PromotionSystem {

class PromoActionDelegate;
class PromoBundlesInstantiation;
class PromoDataAccess;
class PromoPersistenceDelegate;

// Holds the parts of one promotion system that are kept when it restarts. A subclass creates them.
class PromoSystemContainer : private PromoLifecycleListener {
public:
    PromoSystemContainer(const RawConfigurationData& configuration, PromoSystemContainerListener& listener,
                         PromoBundlesDownloader& bundlesDownloader);
    ~PromoSystemContainer() override;

    void InitializePromoSystem();  // call it first; announces the running promotions
    void UpdateConfiguration(std::string text) { configurationString = std::move(text); }  // for the next restart
    void Reset();  // for another player: deletes all that is saved. A restart must follow.
    void SaveState();
    void RestartPromoSystem();
    void Update();

    void TriggerPromotionEvent(const std::string& eventName);
    void OnPurchaseFinished(const std::string& productId, bool success);
    void OnPromoPopupShown(const std::string& promoId);  // these three ignore a promotion that isn't active here
    void OnPromoPopupAction(const std::string& promoId, int actionIndex);
    void OnPromoPopupDismissed(const std::string& promoId);
    void ClearAbTests();
    void AddAbTest(const std::string& testId, const std::string& groupId);
    void TriggerAbTestEvents();
    void CheatLogState();

    std::vector<PromoNotification> GetNotifications(PromoNotification::NotificationType type) const;
    std::string GetBundleIdForPromo(const std::string& promoId) const;
    bool HasBeenDefinedPromoWithId(const std::string& promoId) const;
    bool CanTriggerStartEvent(const std::string& promoId) const;
    std::string GetNextShowablePromoPopup(const PromoFilter& canShow = nullptr) const;
    int GetNumActivePromos() const { return lifecycle_.GetNumActivePromos(); }
    const TextList& GetActivePromosIds() const { return lifecycle_.GetActivePromosIds(); }

    // For a promotion that has started, even if it still waits for its bundle.
    bool PromoHasVisibilePopup(const std::string& promoId) const;
    bool PromoHasCustomGfxPopup(const std::string& promoId) const;
    bool GetBadgeHasVisibleTimerForPromo(const std::string& promoId) const;
    float GetBadgeRemainingTimeForPromo(const std::string& promoId) const;  // seconds; -1 without a timer
    void GetBadgeInfo(const std::string& promoId, int& priority, float& cooldown) const;
    PopupAction GetPopupAction(const std::string& promoId, int actionIndex) const;
    std::vector<PopupAction> GetOrderedActions(const std::string& promoId) const;
    std::string GetTransactionProductIdForPromo(const std::string& promoId, int actionIndex = 0) const;
    TextMap GetStoreReplacements(const std::string& promoId) const;

protected:
    virtual std::shared_ptr<PromoSystem> CreateNewPromoSystemInstance() = 0;  // at each start and restart
    // Called once each, in this order, before the first system is created.
    virtual std::shared_ptr<PromoActionDelegate> CreateNewActionDelegateInstance() = 0;
    virtual std::shared_ptr<PromoPersistenceDelegate> CreateNewPersistenceDelegateInstance() = 0;
    virtual std::shared_ptr<PromoDataAccess> CreateNewDataAccessInstance() = 0;
    virtual std::shared_ptr<PromoBundlesInstantiation> CreateNewBundlesInstantiation() = 0;

    std::string promoSystemId;
    std::string configurationString;
    std::shared_ptr<PromoActionDelegate> actionDelegate;
    std::shared_ptr<PromoPersistenceDelegate> persistenceDelegate;
    std::shared_ptr<PromoDataAccess> dataAccess;

private:
    void NotifyActivation(const std::string& promoId, engine::SceneObject* content) override;
    void NotifyDeactivation(const std::string& promoId) override;
    void StartNewPromoSystem();
    // Returns a copy, which keeps the system alive if the game restarts it during a call.
    std::shared_ptr<PromoSystem> System() const { return promoSystem_; }

    PromoSystemContainerListener& listener_;
    std::shared_ptr<PromoSystem> promoSystem_;
    PromoSystemLifecycle lifecycle_;
    std::shared_ptr<PromoBundlesInstantiation> bundlesInstantiation_;
};

}  // namespace Brum_PromotionSystem
