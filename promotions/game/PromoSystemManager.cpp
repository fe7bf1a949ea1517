#include "promotions/game/PromoSystemManager.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/World.h"
#include "promotions/game/PromoSystemContainer.h"

namespace Brum_PromotionSystem {

PromoSystemManager::PromoSystemManager() = default;
PromoSystemManager::~PromoSystemManager() = default;

PromoSystemManager* PromoSystemManager::Instance() {
    return *engine::instanceOf<PromoSystemManager>;
}

void PromoSystemManager::OnCreate() {
    *engine::instanceOf<PromoSystemManager> = this;
    engine::World::Keep(Owner());
}

void PromoSystemManager::OnFrame() {
    if (!isInitialized_ || !canUpdate_) return;
    for (PromoSystemContainer* container : Containers()) container->Update();
    OnContainersUpdated();
}

void PromoSystemManager::OnApplicationPause(bool paused) {
    if (paused && isInitialized_) SaveStates();
}

void PromoSystemManager::OnApplicationQuit() {
    OnApplicationPause(true);  // on a desktop the game quits without a pause before
}

std::vector<PromoSystemContainer*> PromoSystemManager::Containers() const {
    std::vector<PromoSystemContainer*> all;
    for (const auto& [id, container] : containers_) all.push_back(container.get());
    return all;
}

PromoSystemContainer* PromoSystemManager::Container(const std::string& promoSystemId) const {
    const auto* container = containers_.Find(promoSystemId);
    return container ? container->get() : nullptr;
}

// ==== Starting and restarting

void PromoSystemManager::OnConfigDataParsed(bool justDownloaded) {
    bool first = std::exchange(hasNeverReceivedConfigData_, false);
    if (justDownloaded || first) TryEvaluateInit();
}

void PromoSystemManager::OnSessionStateReceived(bool isFirstLoginInSession) {
    hasNeverReceivedSessionState_ = false;
    shouldResetPromotions_ = !isFirstLoginInSession;
    TryEvaluateInit();
}

void PromoSystemManager::TryEvaluateInit() {
    if (hasNeverReceivedConfigData_ || hasNeverReceivedSessionState_) return;
    Initialize();
    shouldResetPromotions_ = false;
}

void PromoSystemManager::Initialize() {
    if (!shouldResetPromotions_ || !isInitialized_) Setup();
    if (shouldResetPromotions_) ResetPromoSystem();
    isInitialized_ = canUpdate_ = true;
    TriggerDeferredEvents();
}

// Restarts the existing systems, and creates the missing ones.
void PromoSystemManager::Setup() {
    if (bundlesDownloader) {
        RequestPromoSystemRestart();
    } else {
        bundlesDownloader = CreateBundlesDownloader();
        OnInitializationBegin();
    }
    for (const RawConfigurationData& configuration : GetConfigurations())
        if (!Container(configuration.promoSystemId)) AddContainer(configuration);
    OnInitializationEnd();
}

void PromoSystemManager::AddContainer(const RawConfigurationData& configuration) {
    try {
        // Added before it starts: it announces its running offers, and listeners query them at once.
        containers_.Set(configuration.promoSystemId, CreatePromoSystemContainer(configuration))
            ->InitializePromoSystem();
    } catch (const std::exception& failure) {
        containers_.erase(configuration.promoSystemId);
        engine::Log::Warning(engine::Str("[PromoSystemManager] Failed to init promo system '",
                                         configuration.promoSystemId, "': ", failure.what()));
    }
}

void PromoSystemManager::ResetPromoSystem() {
    OnContainersResetBegin();
    for (PromoSystemContainer* container : Containers()) container->Reset();
    OnContainersResetDone();
    RestartPromoSystems();
}

void PromoSystemManager::SaveStates() {
    for (PromoSystemContainer* container : Containers()) container->SaveState();
}

void PromoSystemManager::RequestPromoSystemRestart() {
    SaveStates();
    RestartPromoSystems();
}

void PromoSystemManager::RestartPromoSystems() {
    for (const RawConfigurationData& configuration : GetConfigurations()) {
        PromoSystemContainer* container = Container(configuration.promoSystemId);
        if (!container) continue;
        try {
            container->UpdateConfiguration(configuration.configString);
            container->RestartPromoSystem();
        } catch (const std::exception& failure) {
            engine::Log::Warning(engine::Str("[PromoSystemManager] Failed to restart promo system '",
                                             configuration.promoSystemId, "': ", failure.what()));
        }
    }
    OnContainersRestartDone();
}

// ==== Inputs

void PromoSystemManager::TriggerPromotionEvent(const std::string& eventName) {
    if (promotionEventsAreDeferred_) return deferredPromotionEvents_.push_back(eventName);
    for (PromoSystemContainer* container : Containers()) container->TriggerPromotionEvent(eventName);
}

void PromoSystemManager::TriggerDeferredEvents() {
    promotionEventsAreDeferred_ = false;
    for (const std::string& eventName : std::exchange(deferredPromotionEvents_, {})) TriggerPromotionEvent(eventName);
}

void PromoSystemManager::OnPurchaseFinished(const std::string& productId, bool success) {
    HandlePurchaseFinished(productId, success);
    for (PromoSystemContainer* container : Containers()) container->OnPurchaseFinished(productId, success);
}

void PromoSystemManager::PreloadPromoBundle(const std::string& promoSystemId, const std::string& bundleId) {
    if (bundlesDownloader && !bundleId.empty()) bundlesDownloader->RequestBundle(promoSystemId, bundleId);
}

void PromoSystemManager::CheatLogState() {
    for (PromoSystemContainer* container : Containers()) container->CheatLogState();
}

void PromoSystemManager::NotifyActivation(const std::string& promoSystemId, const std::string& promoId) {
    OnPromoActivated(promoSystemId, promoId);
}

void PromoSystemManager::NotifyDeactivation(const std::string& promoSystemId, const std::string& promoId) {
    OnPromoDeactivated(promoSystemId, promoId);
}

// ==== Popups

// Skips offers without a panel: they would never be dismissed, and so block all others.
std::string PromoSystemManager::GetNextShowablePromoPopup() {
    auto hasPanel = [this](const std::string& promoId) { return CanShowPromoPanel(promoId); };
    for (PromoSystemContainer* container : Containers())
        if (std::string promoId = container->GetNextShowablePromoPopup(hasPanel); !promoId.empty()) return promoId;
    return "";
}

void PromoSystemManager::ShowPromoPanel(const std::string& promoId) {
    if (!CanShowPromoPanel(promoId)) return;
    TriggerPromoPanel(promoId);
    for (PromoSystemContainer* container : Containers()) container->OnPromoPopupShown(promoId);
}

void PromoSystemManager::OnPromoPopupAction(const std::string& promoId, int actionIndex) {
    for (PromoSystemContainer* container : Containers()) container->OnPromoPopupAction(promoId, actionIndex);
}

void PromoSystemManager::OnPromoPopupDismissed(const std::string& promoId) {
    for (PromoSystemContainer* container : Containers()) container->OnPromoPopupDismissed(promoId);
}

// ==== Queries to all systems

std::vector<PromoNotification> PromoSystemManager::GetNotifications(PromoNotification::NotificationType type) const {
    std::vector<PromoNotification> all;
    for (PromoSystemContainer* container : Containers())
        std::ranges::move(container->GetNotifications(type), std::back_inserter(all));
    return all;
}

float PromoSystemManager::GetBadgeRemainingTimeForPromo(const std::string& promoId) const {
    for (PromoSystemContainer* container : Containers())
        if (float seconds = container->GetBadgeRemainingTimeForPromo(promoId); seconds > 0) return seconds;
    return -1;
}

std::string PromoSystemManager::GetTransactionProductIdForPromo(const std::string& promoId) const {
    for (PromoSystemContainer* container : Containers())
        if (std::string product = container->GetTransactionProductIdForPromo(promoId); !product.empty()) return product;
    return "";
}

std::optional<PopupAction> PromoSystemManager::GetPopupAction(const std::string& promoId, int actionIndex) const {
    for (PromoSystemContainer* container : Containers())
        if (PopupAction action = container->GetPopupAction(promoId, actionIndex); !action.IsNull()) return action;
    return std::nullopt;
}

std::vector<PopupAction> PromoSystemManager::GetOrderedActions(const std::string& promoId) const {
    for (PromoSystemContainer* container : Containers())
        if (auto actions = container->GetOrderedActions(promoId); !actions.empty()) return actions;
    return {};
}

std::vector<PromoAction> PromoSystemManager::GetPromoActions(const std::string& promoId) const {
    std::vector<PromoAction> actions;
    for (int index = 0; const PopupAction& action : GetOrderedActions(promoId))
        actions.push_back(PromoActionFactory::From(&action, index++));
    return actions;
}

bool PromoSystemManager::AreThereNoActivePromos() const {
    return std::ranges::none_of(Containers(), &PromoSystemContainer::GetNumActivePromos);
}

TextList PromoSystemManager::GetAllActivePromoIds() const {
    TextList ids;
    for (PromoSystemContainer* container : Containers())
        for (const std::string& promoId : container->GetActivePromosIds())
            if (!std::ranges::count(ids, promoId)) ids.push_back(promoId);
    return ids;
}

engine::OrderedMap<std::string, TextMap> PromoSystemManager::GetActiveStoreReplacementsByPromoId() const {
    engine::OrderedMap<std::string, TextMap> all;
    for (PromoSystemContainer* container : Containers()) {
        for (const std::string& promoId : container->GetActivePromosIds()) {
            TextMap replacements = container->GetStoreReplacements(promoId);
            if (!replacements.empty() && !all.contains(promoId)) all.Set(promoId, std::move(replacements));
        }
    }
    return all;
}

bool PromoSystemManager::HasBeenDefinedPromoWithId(const std::string& promoId) const {
    return std::ranges::any_of(Containers(), [&](auto* each) { return each->HasBeenDefinedPromoWithId(promoId); });
}

bool PromoSystemManager::CanTriggerStartEvent(const std::string& promoId) const {
    return std::ranges::any_of(Containers(), [&](auto* each) { return each->CanTriggerStartEvent(promoId); });
}

// ==== Queries to one system

std::string PromoSystemManager::GetBundleIdForPromo(const std::string& promoSystemId,
                                                    const std::string& promoId) const {
    PromoSystemContainer* container = Container(promoSystemId);
    return container ? container->GetBundleIdForPromo(promoId) : "";
}

bool PromoSystemManager::PromoHasVisibilePopup(const std::string& promoSystemId, const std::string& offerId) const {
    PromoSystemContainer* container = Container(promoSystemId);
    return container && container->PromoHasVisibilePopup(offerId);
}

bool PromoSystemManager::PromoHasCustomGfxPopup(const std::string& promoSystemId, const std::string& offerId) const {
    PromoSystemContainer* container = Container(promoSystemId);
    return container && container->PromoHasCustomGfxPopup(offerId);
}

bool PromoSystemManager::GetBadgeHasVisibleTimerForPromo(const std::string& promoSystemId,
                                                         const std::string& promoId) const {
    PromoSystemContainer* container = Container(promoSystemId);
    return container && container->GetBadgeHasVisibleTimerForPromo(promoId);
}

float PromoSystemManager::GetBadgeRemainingTimeForPromo(const std::string& promoSystemId,
                                                        const std::string& promoId) const {
    PromoSystemContainer* container = Container(promoSystemId);
    return container ? container->GetBadgeRemainingTimeForPromo(promoId) : -1;
}

std::string PromoSystemManager::GetTransactionProductIdForPromo(const std::string& promoSystemId,
                                                                const std::string& promoId, int actionIndex) const {
    PromoSystemContainer* container = Container(promoSystemId);
    return container ? container->GetTransactionProductIdForPromo(promoId, actionIndex) : "";
}

}  // namespace Brum_PromotionSystem
