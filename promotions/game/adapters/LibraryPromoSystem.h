#pragma once
#include "promotions/game/PromoSystem.h"

namespace tessaron::promotionsystem {
class PromotionSystem;
}

namespace Brum_PromotionSystem {

class LibraryActionDelegate;
class LibraryPersistenceDelegate;

// A promotion system that the promotion engine runs. The game finds an offer by its `uniqueId`, the engine by its
// `offerName`: the two must be equal.
class LibraryPromoSystem : public PromoSystem {
public:
    LibraryPromoSystem(std::string systemId, const std::string& userId, const std::string& promoConfigString,
                       std::shared_ptr<PromoActionDelegate> actions,
                       std::shared_ptr<PromoPersistenceDelegate> persistence, std::shared_ptr<PromoDataAccess> data);
    ~LibraryPromoSystem() override;

    void KillPromo(const std::string& promoId) override;
    PromoDefinitions GetStartedPromos() override;
    double GetBadgeRemainingTime(const std::string& promoId) override;
    void ActivateOfferPopup(const std::string& promoId) override;
    void OnPromoPopupDismissed(const std::string& promoId) override;
    void OnPromoPopupAction(const std::string& promoId, int actionIndex) override;
    std::string GetNextShowablePromoPopup(const PromoFilter& canShow) override;
    void TriggerEvent(const std::string& eventName) override;
    void SaveState() override;
    std::vector<PromoNotification> GetNotifications(PromoNotification::NotificationType type) override;
    bool HasBeenDefinedPromoWithId(const std::string& promoId) override;
    std::string GetBundleIdForPromo(const std::string& promoId) override;
    bool CanTriggerStartEvent(const std::string& promoId) override;
    void CheatLogState() override;

protected:
    void SetCurrentTimestamp(double unixTimestamp) override;

private:
    static void TryInitLibraryPlugin(std::shared_ptr<PromoDataAccess> data);
    void SetupLibraryPromoSystem(const std::string& userId, const std::string& promoConfigString);
    void InitializeLibraryPromotionSystem(const std::string& userId, const std::string& promoConfigString);
    void BuildPromoDefinitions();
    void AddPromoDefinition(std::shared_ptr<const PromoDefinition> definition);
    const PromoDefinition& Definition(const std::string& promoId) const;  // or the null object
    bool PromoHasVisiblePopup(const std::string& promoId) const { return Definition(promoId).PopupIsVisible(); }

    std::unique_ptr<LibraryActionDelegate> libraryActionDelegate_;
    std::unique_ptr<LibraryPersistenceDelegate> libraryPersistenceDelegate_;
    std::unique_ptr<tessaron::promotionsystem::PromotionSystem> libraryPromoSystem_;
    engine::OrderedMap<std::string, std::shared_ptr<const PromoDefinition>> promoDefinitionsById_;
};

}  // namespace Brum_PromotionSystem
