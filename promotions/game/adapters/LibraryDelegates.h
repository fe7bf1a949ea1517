#pragma once
// Adapters through which the promotion engine calls the game's three delegates.
#include "promotions/engine/interfaces.h"
#include "promotions/game/adapters/LibraryUtils.h"
#include "promotions/game/PromoActionDelegate.h"
#include "promotions/game/PromoDataAccess.h"
#include "promotions/game/PromoPersistenceDelegate.h"

namespace Brum_PromotionSystem {

// The engine passes only an action's type and parameters. With these, this class finds the action that was pressed.
class LibraryActionDelegate : public library::IPromotionActionDelegate {
public:
    explicit LibraryActionDelegate(PromoActionDelegate& actionDelegate) : actionDelegate_(actionDelegate) {}

    void OnTriggeredAction(PopupAction action) { triggeredActions_.push_back(std::move(action)); }
    void DropTriggeredActions() { triggeredActions_.clear(); }  // actions that the engine has not run

    library::PromotionActionDelegateReturnType executeAction(const std::string& type,
                                                             const library::PopupActionParametersVO& parameters,
                                                             const library::OutcomeEvents& success,
                                                             const library::OutcomeEvents& failure) override;

private:
    PromoActionDelegate& actionDelegate_;
    std::vector<PopupAction> triggeredActions_;
};

class LibraryPersistenceDelegate : public library::IPromotionPersistanceDelegate {
public:
    explicit LibraryPersistenceDelegate(PromoPersistenceDelegate& persistence) : persistenceDelegate_(persistence) {}

    void saveData(const std::string& data) override { persistenceDelegate_.PersistState(data); }
    std::string loadData() override { return persistenceDelegate_.RetrieveSavedState(); }

private:
    PromoPersistenceDelegate& persistenceDelegate_;
};

class LibraryDataAccess : public library::IPromotionDataAccessProtocol {
public:
    explicit LibraryDataAccess(std::shared_ptr<PromoDataAccess> dataAccess) : dataAccess_(std::move(dataAccess)) {}

    std::string getGroupForTest(const std::string& testId) override { return dataAccess_->GetGroupForAbTest(testId); }
    std::string getClientLanguage() override { return dataAccess_->GetClientLanguage(); }
    std::string currentPlatformType() override { return dataAccess_->GetCurrentPlatform(); }
    std::string getPropertyType(const std::string& propertyType, const library::ValueMap* propertyInfo) override {
        return propertyInfo ? dataAccess_->GetStringProperty(propertyType, *propertyInfo)
                            : dataAccess_->GetStringProperty(propertyType);
    }
    double getNumberPropertyType(const std::string& propertyType) override {
        return dataAccess_->GetNumberProperty(propertyType);
    }

private:
    std::shared_ptr<PromoDataAccess> dataAccess_;
};

}  // namespace Brum_PromotionSystem
