#include "promotions/game/adapters/LibraryPromoSystem.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/PerRun.h"
#include "promotions/engine/config/PromotionDataAccessManager.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/PromoSystemMain.h"
#include "promotions/engine/PromotionSystem.h"
#include "promotions/game/adapters/LibraryDelegates.h"
#include "promotions/game/adapters/LibraryNotificationBuilder.h"
#include "promotions/game/adapters/LibraryPromoDefinitionBuilder.h"

namespace Brum_PromotionSystem {

LibraryPromoSystem::LibraryPromoSystem(std::string systemId, const std::string& userId,
                                       const std::string& promoConfigString,
                                       std::shared_ptr<PromoActionDelegate> actions,
                                       std::shared_ptr<PromoPersistenceDelegate> persistence,
                                       std::shared_ptr<PromoDataAccess> data) {
    promoSystemId = std::move(systemId);
    TryInitLibraryPlugin(data);
    Initialize(std::move(actions), std::move(persistence), std::move(data));
    SetupLibraryPromoSystem(userId, promoConfigString);
}

LibraryPromoSystem::~LibraryPromoSystem() = default;

// All systems use the data access of the first one.
void LibraryPromoSystem::TryInitLibraryPlugin(std::shared_ptr<PromoDataAccess> data) {
    static engine::PerRun<bool> libraryPluginIsInitialized;
    if (std::exchange(*libraryPluginIsInitialized, true)) return;
    library::PromoSystemMain::initRuntime();
    library::PromotionDataAccessManager::initWithDelegate(std::make_shared<LibraryDataAccess>(std::move(data)));
}

void LibraryPromoSystem::SetupLibraryPromoSystem(const std::string& userId, const std::string& promoConfigString) {
    libraryActionDelegate_ = std::make_unique<LibraryActionDelegate>(*actionDelegate);
    libraryPersistenceDelegate_ = std::make_unique<LibraryPersistenceDelegate>(*persistenceDelegate);
    InitializeLibraryPromotionSystem(userId, promoConfigString);
    BuildPromoDefinitions();
    for (const std::string& promoId : persistenceDelegate->RetrieveKilledPromos()) KillPromo(promoId);
}

// The engine itself skips broken offers and the unreadable parts of its saved state.
void LibraryPromoSystem::InitializeLibraryPromotionSystem(const std::string& userId,
                                                          const std::string& promoConfigString) {
    libraryPromoSystem_ = std::make_unique<library::PromotionSystem>();
    libraryPromoSystem_->SetPromoSystemId(promoSystemId);
    libraryPromoSystem_->SetDefaultSaveDataKey(promoSystemId + "SaveData");
    libraryPromoSystem_->initWithOffersConfiguration(LibraryUtils::LoadConfig(promoConfigString),
                                                     libraryPersistenceDelegate_.get(), libraryActionDelegate_.get(),
                                                     userId);
}

void LibraryPromoSystem::BuildPromoDefinitions() {
    TextList ids;
    for (library::PromotionOffer* offer : libraryPromoSystem_->getOffers()) {
        if (offer->uniqueId != offer->Name())
            engine::Log::Warning(engine::Str("[LibraryPromoSystem] The offer '", offer->Name(),
                                             "' will not be seen: its uniqueId is '", offer->uniqueId, "'"));
        AddPromoDefinition(LibraryPromoDefinitionBuilder::BuildDefinition(offer));
        ids.push_back(offer->uniqueId);
    }
    persistenceDelegate->SetOwnPromos(std::move(ids));
}

void LibraryPromoSystem::AddPromoDefinition(std::shared_ptr<const PromoDefinition> definition) {
    if (definition && !HasBeenDefinedPromoWithId(definition->PromoId()))
        promoDefinitionsById_.Set(definition->PromoId(), definition);
}

const PromoDefinition& LibraryPromoSystem::Definition(const std::string& promoId) const {
    const auto* definition = promoDefinitionsById_.Find(promoId);
    return definition ? **definition : PromoDefinition::NullObjectPromoDefinition();
}

// ==== Inputs

void LibraryPromoSystem::SetCurrentTimestamp(double unixTimestamp) {
    libraryPromoSystem_->SetCurrentTimestamp(unixTimestamp);
}

void LibraryPromoSystem::TriggerEvent(const std::string& eventName) {
    libraryPromoSystem_->postEvent(eventName, {});
}

void LibraryPromoSystem::KillPromo(const std::string& promoId) {
    if (library::PromotionOffer* offer = libraryPromoSystem_->getOfferFromId(promoId)) offer->kill();
}

void LibraryPromoSystem::ActivateOfferPopup(const std::string& promoId) {
    libraryPromoSystem_->setOfferPopUpState(promoId, true);
}

void LibraryPromoSystem::OnPromoPopupDismissed(const std::string& promoId) {
    TriggerEvent(Definition(promoId).PopupDismissEvent());
}

void LibraryPromoSystem::OnPromoPopupAction(const std::string& promoId, int actionIndex) {
    PopupAction action = Definition(promoId).GetPopupAction(actionIndex).Snapshot();  // also resolves it for the engine
    libraryActionDelegate_->OnTriggeredAction(action);
    libraryPromoSystem_->runPopUpAction(action.Id(), promoId, libraryActionDelegate_.get());
    libraryActionDelegate_->DropTriggeredActions();
}

void LibraryPromoSystem::SaveState() {
    libraryPromoSystem_->saveData();
    TextList killed = persistenceDelegate->RetrieveKilledPromos();
    std::erase_if(killed, [&](const std::string& promoId) { return HasBeenDefinedPromoWithId(promoId); });
    for (const auto& [promoId, definition] : promoDefinitionsById_)
        if (libraryPromoSystem_->isOfferKilled(promoId)) killed.push_back(promoId);
    persistenceDelegate->PersistKilledPromos(killed);
}

// ==== Queries

PromoDefinitions LibraryPromoSystem::GetStartedPromos() {
    PromoDefinitions started;
    if (!libraryPromoSystem_->hasActivePromotions()) return started;
    for (const auto& [promoId, definition] : promoDefinitionsById_)
        if (libraryPromoSystem_->isOfferActive(promoId)) started.push_back(definition);
    return started;
}

double LibraryPromoSystem::GetBadgeRemainingTime(const std::string& promoId) {
    return libraryPromoSystem_->getRemainingBadgeTimeForOffer(promoId);
}

std::string LibraryPromoSystem::GetNextShowablePromoPopup(const PromoFilter& canShow) {
    for (const library::PromotionOffer* offer : libraryPromoSystem_->getOffers()) {
        const std::string& promoId = offer->uniqueId;
        if (offer->getOfferState() == library::StateOffer::ACTIVE && libraryPromoSystem_->isOfferPopUpActive(promoId) &&
            PromoHasVisiblePopup(promoId) && (!canShow || canShow(promoId)))
            return promoId;
    }
    return "";
}

std::vector<PromoNotification> LibraryPromoSystem::GetNotifications(PromoNotification::NotificationType type) {
    return LibraryNotificationBuilder::BuildNotifications(*libraryPromoSystem_, type);
}

bool LibraryPromoSystem::HasBeenDefinedPromoWithId(const std::string& promoId) {
    return promoDefinitionsById_.contains(promoId);
}

std::string LibraryPromoSystem::GetBundleIdForPromo(const std::string& promoId) {
    return Definition(promoId).BundleId();
}

bool LibraryPromoSystem::CanTriggerStartEvent(const std::string& promoId) {
    const library::PromotionOffer* offer = libraryPromoSystem_->getOfferFromId(promoId);
    return offer && offer->getOfferState() == library::StateOffer::WAIT_START_TRIGGER;
}

void LibraryPromoSystem::CheatLogState() {
    for (const library::PromotionOffer* offer : libraryPromoSystem_->getOffers())
        engine::Log::Error(
            engine::Str(promoSystemId, "     _     ", getTag(offer->getOfferState()), "    -    ", offer->uniqueId));
}

}  // namespace Brum_PromotionSystem
