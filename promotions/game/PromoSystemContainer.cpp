#include "promotions/game/PromoSystemContainer.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "promotions/game/bundles/PromoBundlesInstantiation.h"
#include "promotions/game/PromoPersistenceDelegate.h"
#include "promotions/game/PromoSystem.h"
#include "services/platform/UnixTimeStampUtil.h"

namespace Brum_PromotionSystem {

// Offers use the player's local time.
static double LocalNow() {
    return UnixTimeStampUtil::Convert(engine::DateTime::Now());
}

PromoSystemContainer::PromoSystemContainer(const RawConfigurationData& configuration,
                                           PromoSystemContainerListener& listener,
                                           PromoBundlesDownloader& bundlesDownloader)
    : promoSystemId(configuration.promoSystemId),
      configurationString(configuration.configString),
      listener_(listener),
      lifecycle_(bundlesDownloader) {}

PromoSystemContainer::~PromoSystemContainer() = default;

void PromoSystemContainer::InitializePromoSystem() {
    if (!actionDelegate) {
        actionDelegate = CreateNewActionDelegateInstance();
        persistenceDelegate = CreateNewPersistenceDelegateInstance();
        dataAccess = CreateNewDataAccessInstance();
        bundlesInstantiation_ = CreateNewBundlesInstantiation();
    }
    promoSystem_ = CreateNewPromoSystemInstance();
    lifecycle_.Reset();
    actionDelegate->LoadSavedActions();
    lifecycle_.SetPromoSystem(promoSystem_);
    lifecycle_.AddActivationListener(this);
    lifecycle_.Initialize(LocalNow());
}

void PromoSystemContainer::Reset() {
    bundlesInstantiation_->Reset();
    lifecycle_.Reset();
    persistenceDelegate->Reset();
    actionDelegate->ForgetPendingActions();
}

void PromoSystemContainer::SaveState() {
    System()->SaveState();
}

// The second attempt uses the same saved state: a system skips the unreadable parts of it by itself.
void PromoSystemContainer::RestartPromoSystem() {
    try {
        StartNewPromoSystem();
    } catch (const std::exception& failure) {
        engine::Log::Warning(engine::Str("[PromoSystemContainer] Failed to restart promo system '", promoSystemId,
                                         "': ", failure.what(), ". Retrying."));
        StartNewPromoSystem();
    }
}

void PromoSystemContainer::StartNewPromoSystem() {
    try {
        promoSystem_ = CreateNewPromoSystemInstance();
    } catch (...) {
        actionDelegate->SetListener(promoSystem_.get());  // the old system stays in use
        throw;
    }
    lifecycle_.RestartWithNewPromoSystem(promoSystem_, LocalNow());
}

void PromoSystemContainer::Update() {
    lifecycle_.Update(LocalNow());
}

void PromoSystemContainer::NotifyActivation(const std::string& promoId, engine::SceneObject* content) {
    bundlesInstantiation_->OnPromoActivated(promoSystemId, promoId, GetBundleIdForPromo(promoId), content);
    listener_.NotifyActivation(promoSystemId, promoId);
}

void PromoSystemContainer::NotifyDeactivation(const std::string& promoId) {
    bundlesInstantiation_->OnPromoDeactivated(promoSystemId, promoId);
    listener_.NotifyDeactivation(promoSystemId, promoId);
}

// ==== Inputs

void PromoSystemContainer::TriggerPromotionEvent(const std::string& eventName) {
    System()->TriggerEvent(eventName);
}

void PromoSystemContainer::OnPurchaseFinished(const std::string& productId, bool success) {
    System()->OnPurchaseFinished(productId, success);
}

void PromoSystemContainer::OnPromoPopupShown(const std::string& promoId) {
    if (lifecycle_.IsPromoActive(promoId)) System()->ActivateOfferPopup(promoId);
}

void PromoSystemContainer::OnPromoPopupAction(const std::string& promoId, int actionIndex) {
    if (lifecycle_.IsPromoActive(promoId)) System()->OnPromoPopupAction(promoId, actionIndex);
}

void PromoSystemContainer::OnPromoPopupDismissed(const std::string& promoId) {
    if (!lifecycle_.IsPromoActive(promoId)) return;
    System()->OnPromoPopupDismissed(promoId);
    SaveState();
}

void PromoSystemContainer::ClearAbTests() {
    System()->ClearAbTests();
}

void PromoSystemContainer::AddAbTest(const std::string& testId, const std::string& groupId) {
    System()->AddAbTest(testId, groupId);
}

void PromoSystemContainer::TriggerAbTestEvents() {
    System()->TriggerAbTestEvents();
}

void PromoSystemContainer::CheatLogState() {
    System()->CheatLogState();
}

// ==== Queries

std::vector<PromoNotification> PromoSystemContainer::GetNotifications(PromoNotification::NotificationType type) const {
    return System()->GetNotifications(type);
}

std::string PromoSystemContainer::GetBundleIdForPromo(const std::string& promoId) const {
    return System()->GetBundleIdForPromo(promoId);
}

bool PromoSystemContainer::HasBeenDefinedPromoWithId(const std::string& promoId) const {
    return System()->HasBeenDefinedPromoWithId(promoId);
}

bool PromoSystemContainer::CanTriggerStartEvent(const std::string& promoId) const {
    return System()->CanTriggerStartEvent(promoId);
}

std::string PromoSystemContainer::GetNextShowablePromoPopup(const PromoFilter& canShow) const {
    return System()->GetNextShowablePromoPopup([&](const std::string& promoId) {
        return lifecycle_.IsPromoActive(promoId) && (!canShow || canShow(promoId));
    });
}

bool PromoSystemContainer::PromoHasVisibilePopup(const std::string& promoId) const {
    return lifecycle_.GetPromoDefinition(promoId).PopupIsVisible();
}

bool PromoSystemContainer::PromoHasCustomGfxPopup(const std::string& promoId) const {
    return lifecycle_.GetPromoDefinition(promoId).UseCustomPopupGfx();
}

bool PromoSystemContainer::GetBadgeHasVisibleTimerForPromo(const std::string& promoId) const {
    return lifecycle_.GetPromoDefinition(promoId).GetBadge().HasVisibleTimer();
}

float PromoSystemContainer::GetBadgeRemainingTimeForPromo(const std::string& promoId) const {
    if (!GetBadgeHasVisibleTimerForPromo(promoId)) return -1;
    return static_cast<float>(System()->GetBadgeRemainingTime(promoId)) * 0.001f;
}

void PromoSystemContainer::GetBadgeInfo(const std::string& promoId, int& priority, float& cooldown) const {
    PromoDefinition::Badge badge = lifecycle_.GetPromoDefinition(promoId).GetBadge();
    priority = badge.Priority();
    cooldown = badge.CycleCooldown();
}

PopupAction PromoSystemContainer::GetPopupAction(const std::string& promoId, int actionIndex) const {
    return lifecycle_.GetPromoDefinition(promoId).GetPopupAction(actionIndex);
}

std::vector<PopupAction> PromoSystemContainer::GetOrderedActions(const std::string& promoId) const {
    return lifecycle_.GetPromoDefinition(promoId).GetOrderedActions();
}

std::string PromoSystemContainer::GetTransactionProductIdForPromo(const std::string& promoId, int actionIndex) const {
    PopupAction action = GetPopupAction(promoId, actionIndex);
    return action.Type() == ActionTypes::Transaction ? action.Parameter() : "";
}

TextMap PromoSystemContainer::GetStoreReplacements(const std::string& promoId) const {
    return lifecycle_.GetPromoDefinition(promoId).StoreReplacements();
}

}  // namespace Brum_PromotionSystem
