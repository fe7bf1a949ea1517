#include "promotions/game/PromoSystem.h"

#include <algorithm>

#include "promotions/game/PromoAbTestData.h"
#include "promotions/game/PromoDataAccess.h"
#include "promotions/game/PromoPersistenceDelegate.h"

namespace Brum_PromotionSystem {

void PromoSystem::Initialize(std::shared_ptr<PromoActionDelegate> actions,
                             std::shared_ptr<PromoPersistenceDelegate> persistence,
                             std::shared_ptr<PromoDataAccess> data) {
    actionDelegate = std::move(actions);
    persistenceDelegate = std::move(persistence);
    dataAccess = std::move(data);
    actionDelegate->SetListener(this);
    abTestData = std::make_shared<PromoAbTestData>();
    dataAccess->SetAbTestData(abTestData);
}

void PromoSystem::Update(double unixTimestamp) {
    SetCurrentTimestamp(unixTimestamp);
    CheckProductsThatKill();
}

void PromoSystem::CheckProductsThatKill() {
    auto owned = [&](const std::string& product) { return dataAccess->PlayerOwnsProduct(product); };
    for (const auto& promo : GetStartedPromos()) {
        const TextList& products = promo->ProductsThatKill();
        if (products.empty()) continue;
        if (promo->NeedsAllProductsToKill() ? std::ranges::all_of(products, owned)
                                            : std::ranges::any_of(products, owned))
            KillPromo(promo->PromoId());
    }
}

void PromoSystem::OnPurchaseFinished(const std::string& productId, bool success) {
    actionDelegate->OnPurchaseFinished(productId, success);
    SaveState();
}

void PromoSystem::AddAbTest(const std::string& testId, const std::string& group) {
    abTestData->AddAbTest(testId, group);
}

void PromoSystem::ClearAbTests() {
    abTestData->ClearAbTests();
}

void PromoSystem::TriggerAbTestEvents() {
    if (abTestData->GetCurrentAbTests().empty()) return;
    TextMap events = dataAccess->GetPromoAbTestEventsFromConfiguration();
    for (const auto& [testId, group] : abTestData->GetCurrentAbTests()) {
        const std::string* event = events.Find(testId);
        if (!event || abTestData->WasEventSent(testId, group)) continue;
        TriggerEvent(*event);
        abTestData->OnAbTestEventSent(testId, group);
    }
    ClearAbTests();
}

void PromoSystem::TriggerActionEvents(const PopupAction& action, bool success) {
    for (const std::string& event : success ? action.SuccessEvents() : action.FailureEvents()) TriggerEvent(event);
}

std::vector<PopupAction> PromoSystem::LoadSavedActions() {
    std::vector<PopupAction> actions = persistenceDelegate->RetrieveActions();
    std::erase_if(actions, [&](const PopupAction& action) { return !HasBeenDefinedPromoWithId(action.PromoId()); });
    return actions;
}

void PromoSystem::SaveAction(const PopupAction& action) {
    persistenceDelegate->PersistAction(action);
}

void PromoSystem::DeleteAction(const PopupAction& action) {
    persistenceDelegate->EraseAction(action);
}

}  // namespace Brum_PromotionSystem
