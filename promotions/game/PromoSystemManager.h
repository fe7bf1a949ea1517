#pragma once
#include <optional>

#include "engine/scene/Component.h"
#include "promotions/game/PromoDefinition.h"

namespace Brum_PromotionSystem {

class PromoBundlesDownloader;
class PromoSystemContainer;

// The game's only access to promotions. It starts the promotion systems once configuration and player are known, and
// passes every event and query to them in the order of their registration. A subclass connects it to the game.
class PromoSystemManager : public engine::Component, private PromoSystemContainerListener {
public:
    using RawConfigurationData = Brum_PromotionSystem::RawConfigurationData;

    PromoSystemManager();
    ~PromoSystemManager() override;
    static PromoSystemManager* Instance();  // or nullptr

    void OnCreate() override;
    void OnFrame() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

    // ==== Events of the game
    void OnConfigDataParsed(bool justDownloaded);
    void OnSessionStateReceived(bool isFirstLoginInSession);  // false: another player, so all promotions are reset
    void DeferPromotionEventsToInitializationEnd() { promotionEventsAreDeferred_ = true; }
    void TriggerPromotionEvent(const std::string& eventName);
    void RequestPromoSystemRestart();  // saves first
    void RestartPromoSystems();
    void LockUpdates() { canUpdate_ = false; }  // during a match
    void UnlockUpdates() { canUpdate_ = true; }
    void OnPurchaseFinished(const std::string& productId, bool success);
    void PreloadPromoBundle(const std::string& promoSystemId, const std::string& bundleId);
    void CheatLogState();

    // ==== Popups
    std::string GetNextShowablePromoPopup();  // its id, or empty
    void ShowPromoPanel(const std::string& promoId);
    void OnPromoPopupAction(const std::string& promoId, int actionIndex = 0);
    void OnPromoPopupDismissed(const std::string& promoId);

    // ==== Queries to all systems. For a single promotion, the first system that has an answer gives it.
    std::vector<PromoNotification> GetNotifications(PromoNotification::NotificationType type) const;
    float GetBadgeRemainingTimeForPromo(const std::string& promoId) const;  // seconds, or -1
    std::string GetTransactionProductIdForPromo(const std::string& promoId) const;
    std::optional<PopupAction> GetPopupAction(const std::string& promoId, int actionIndex) const;
    std::vector<PromoAction> GetPromoActions(const std::string& promoId) const;
    bool AreThereNoActivePromos() const;
    TextList GetAllActivePromoIds() const;
    engine::OrderedMap<std::string, TextMap> GetActiveStoreReplacementsByPromoId() const;
    bool HasBeenDefinedPromoWithId(const std::string& promoId) const;
    bool CanTriggerStartEvent(const std::string& promoId) const;

    // ==== Queries to one system
    std::string GetBundleIdForPromo(const std::string& promoSystemId, const std::string& promoId) const;
    bool PromoHasVisibilePopup(const std::string& promoSystemId, const std::string& offerId) const;
    bool PromoHasCustomGfxPopup(const std::string& promoSystemId, const std::string& offerId) const;
    bool GetBadgeHasVisibleTimerForPromo(const std::string& promoSystemId, const std::string& promoId) const;
    float GetBadgeRemainingTimeForPromo(const std::string& promoSystemId, const std::string& promoId) const;
    std::string GetTransactionProductIdForPromo(const std::string& promoSystemId, const std::string& promoId,
                                                int actionIndex = 0) const;

protected:
    virtual void OnPromoActivated(const std::string& promoSystemId, const std::string& promoId) = 0;
    virtual void OnPromoDeactivated(const std::string& promoSystemId, const std::string& promoId) = 0;
    virtual std::vector<RawConfigurationData> GetConfigurations() = 0;
    virtual std::unique_ptr<PromoBundlesDownloader> CreateBundlesDownloader() = 0;
    virtual std::unique_ptr<PromoSystemContainer> CreatePromoSystemContainer(
        const RawConfigurationData& configuration) = 0;  // with ContainerListener() and `bundlesDownloader`
    virtual void OnInitializationBegin() = 0;            // once, before the first container
    virtual void OnInitializationEnd() = 0;              // also after a new configuration
    virtual void OnContainersResetBegin() = 0;
    virtual void OnContainersResetDone() = 0;  // before they restart
    virtual void OnContainersRestartDone() = 0;
    virtual void OnContainersUpdated() = 0;
    virtual bool CanShowPromoPanel(const std::string& promoId) = 0;
    virtual void TriggerPromoPanel(const std::string& promoId) = 0;
    virtual void HandlePurchaseFinished(const std::string& productId, bool success) = 0;  // before the containers

    PromoSystemContainerListener& ContainerListener() { return *this; }
    std::vector<PromoSystemContainer*> Containers() const;
    PromoSystemContainer* Container(const std::string& promoSystemId) const;  // or nullptr
    std::vector<PopupAction> GetOrderedActions(const std::string& promoId) const;

    std::unique_ptr<PromoBundlesDownloader> bundlesDownloader;  // nullptr before the first set-up

private:
    void NotifyActivation(const std::string& promoSystemId, const std::string& promoId) override;
    void NotifyDeactivation(const std::string& promoSystemId, const std::string& promoId) override;
    void TryEvaluateInit();
    void Initialize();
    void Setup();
    void AddContainer(const RawConfigurationData& configuration);
    void ResetPromoSystem();
    void TriggerDeferredEvents();
    void SaveStates();

    bool hasNeverReceivedConfigData_ = true;
    bool hasNeverReceivedSessionState_ = true;
    bool shouldResetPromotions_ = false;
    bool isInitialized_ = false;
    bool canUpdate_ = true;
    bool promotionEventsAreDeferred_ = false;
    TextList deferredPromotionEvents_;
    engine::OrderedMap<std::string, std::unique_ptr<PromoSystemContainer>> containers_;
};

}  // namespace Brum_PromotionSystem
