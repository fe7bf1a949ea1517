#include "promotions/engine/client/PromotionSystemClient.h"

#include <algorithm>

#include "promotions/engine/offers/Assets.h"
#include "promotions/engine/offers/PopupActionVO.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/PromotionSystem.h"
#include "promotions/engine/triggers/CSTimer.h"

namespace tessaron::promotionsystem {

static void MoveToEnd(TextList& ids, std::string id) {
    std::erase(ids, id);
    ids.push_back(std::move(id));
}

PromotionSystemClient::PromotionSystemClient() = default;
PromotionSystemClient::~PromotionSystemClient() = default;

void PromotionSystemClient::getClientWithConfiguration(const Value& configuration, const std::string& systemId,
                                                       const std::string& userId,
                                                       IPromotionSystemClientDelegate* clientDelegate,
                                                       IPromotionSystemDelegate* systemDelegate,
                                                       IPromotionPersistanceDelegate* persistanceDelegate) {
    if (!configuration.IsList()) throw PromoError("The configuration is not a list");
    auto system = std::make_shared<PromotionSystem>();
    system->SetPromoSystemId(systemId);
    system->SetDelegate(systemDelegate);
    system->initWithOffersConfiguration(configuration.List(), persistanceDelegate, this, userId);
    initClientForSystem(system, clientDelegate);
}

void PromotionSystemClient::initClientForSystem(std::shared_ptr<IPromotionSystemBase> promoSystem,
                                                IPromotionSystemClientDelegate* delegate) {
    reset();
    promoSystem_ = std::move(promoSystem);
    gameDelegate_ = delegate;
}

void PromotionSystemClient::reset() {
    shownPopupForOfferIds_.clear();
    deactivateBadgeCycling();
    oldBadge_ = nullptr;
    if (promoSystem_) promoSystem_->reset();
}

void PromotionSystemClient::setCurrentTimestamp(double timestamp) {
    promoSystem_->SetCurrentTimestamp(timestamp);
    checkIfOffersShouldBeKilled();
}

void PromotionSystemClient::checkIfOffersShouldBeKilled() {
    for (PromotionOffer* offer : OfferList(promoSystem_->getActiveOffers())) {
        const PopupCustomData* data = offer->popUpCustomData.get();
        if (data && !data->productsThatKill.empty() &&
            gameDelegate_->userOwnsProductsInList(data->productsThatKill, data->needAllProductsToKill, *promoSystem_))
            offer->kill();
    }
}

// ==== Popups

std::string PromotionSystemClient::getNextShowablePopupOfferIdIsAuto(bool isAuto) {
    for (const PromotionOffer* offer : OfferList(promoSystem_->getActiveOffers())) {
        const std::string& name = offer->Name();
        if (!name.empty() && (!isAuto || offer->isPopUpActive()) &&
            gameDelegate_->canShowOfferPopup(name, *promoSystem_, isAuto))
            return name;
    }
    return "";
}

std::shared_ptr<IPromotionPopup> PromotionSystemClient::getNextShowablePopupIsAuto(bool isAuto) {
    return getPopupForOffer(getNextShowablePopupOfferIdIsAuto(isAuto), isAuto);
}

std::shared_ptr<IPromotionPopup> PromotionSystemClient::getPopupForOffer(const std::string& offerId, bool isAuto) {
    if (offerId.empty() || !gameDelegate_->canShowOfferPopup(offerId, *promoSystem_, isAuto)) return nullptr;
    std::shared_ptr<IPromotionPopup> popup = gameDelegate_->getPopupForOffer(offerId, *this, *promoSystem_);
    if (popup) {
        addOfferIdToShownPopups(offerId);
        promoSystem_->setOfferPopUpState(offerId, true);
    }
    return popup;
}

void PromotionSystemClient::addOfferIdToShownPopups(const std::string& offerId) {
    MoveToEnd(shownPopupForOfferIds_, offerId);  // the last one is the offer of the next purchase
}

// ==== Badges

void PromotionSystemClient::activateBadgeCycling() {
    if (badgeCyclingActive_) return;
    badgeCyclingActive_ = getBadgeCycleCooldownTime() != -1;
    loadPreviouslyShownOffers();
    updateBadgeTimer_ = std::make_unique<CSTimer>(BadgeCyclingTimerPeriod);
    updateBadgeTimer_->setRun([this] { updatePromotionBadge(); });
}

void PromotionSystemClient::deactivateBadgeCycling() {
    lastBadgeChange_ = kNoTime;
    badgeCyclingActive_ = false;
    updateBadgeTimer_ = nullptr;
}

void PromotionSystemClient::loadPreviouslyShownOffers() {
    shownBadgeForOfferIds_.clear();
    lastBadgeChange_ = kNoTime;
}

void PromotionSystemClient::resetShownBadges() {
    shownBadgeForOfferIds_.clear();
    oldBadge_ = nullptr;
}

void PromotionSystemClient::addOfferIdToShownBadges(const std::string& offerId) {
    MoveToEnd(shownBadgeForOfferIds_, offerId);
    lastBadgeChange_ = promoSystem_->CurrentTimestamp();
}

bool PromotionSystemClient::offerHasBadgeConfiguration(const std::string& offerId) const {
    std::optional<BadgeInfo> info = promoSystem_->getBadgeInfoForOffer(offerId);
    return info && (info->badgeConfiguration || (!info->text.empty() && !info->image.empty()));
}

std::shared_ptr<IPromotionButton> PromotionSystemClient::getBadgeForOffer(const std::string& offerId) {
    if (!gameDelegate_->canShowOfferBadge(offerId, *promoSystem_)) return nullptr;
    auto pressed = [offerId, host = gameDelegate_, watched = std::weak_ptr(promoSystem_)] {
        if (auto system = watched.lock()) host->badgeButtonPressed(offerId, *system);
    };
    std::optional<BadgeInfo> info = promoSystem_->getBadgeInfoForOffer(offerId);
    return gameDelegate_->getPromoButtonForOffer(promoSystem_->getOfferFromId(offerId), info ? &*info : nullptr,
                                                 pressed, *promoSystem_);
}

double PromotionSystemClient::getBadgeCycleCooldownTime() {
    double usual;
    try {
        usual = gameDelegate_->getDefaultBadgeCycleCooldownForSystem(*promoSystem_);
    } catch (const std::exception&) {
        return -1;
    }
    if (usual <= 0) return -1;
    const PromotionOffer* current = CurrentBadge().empty() ? nullptr : promoSystem_->getOfferFromId(CurrentBadge());
    if (!current || current->badgeCycleCooldown < 0) return usual;
    return current->badgeCycleCooldown > 0 ? current->badgeCycleCooldown : -1;
}

bool PromotionSystemClient::IsBadgeChangeDue() {
    if (!badgeCyclingActive_) return false;
    if (lastBadgeChange_ == kNoTime) return true;
    double cooldown = getBadgeCycleCooldownTime();
    return cooldown != -1 && promoSystem_->CurrentTimestamp() - lastBadgeChange_ > cooldown;
}

std::string PromotionSystemClient::getNextShowableBadgeOfferId() {
    bool due = IsBadgeChangeDue();
    std::string first;
    for (const PromotionOffer* offer : OfferList(promoSystem_->getActiveOffers())) {
        const std::string& name = offer->Name();
        if (name.empty() || !offerHasBadgeConfiguration(name) || !gameDelegate_->canShowOfferBadge(name, *promoSystem_))
            continue;
        if (name == CurrentBadge() && !due) return name;
        if (!std::ranges::count(shownBadgeForOfferIds_, name)) return name;
        if (first.empty()) first = name;
    }
    if (!first.empty()) shownBadgeForOfferIds_.clear();  // all have had their turn
    return first;
}

void PromotionSystemClient::updatePromotionBadge() {
    std::string offerId = getNextShowableBadgeOfferId();
    if (offerId == CurrentBadge()) return;
    if (offerId.empty()) {
        resetShownBadges();
        return gameDelegate_->hideCurrentBadgeForSystem(*promoSystem_);
    }
    std::shared_ptr<IPromotionButton> badge = getBadgeForOffer(offerId);
    if (!badge) return;
    addOfferIdToShownBadges(offerId);
    if (oldBadge_ && oldBadge_->OfferId() == offerId) return;
    oldBadge_ = badge;
    gameDelegate_->showBadge(badge, *promoSystem_);
}

// ==== Actions

PromotionActionDelegateReturnType PromotionSystemClient::executeAction(const std::string& type,
                                                                       const PopupActionParametersVO& parameters,
                                                                       const OutcomeEvents& success,
                                                                       const OutcomeEvents& failure) {
    using Type = PromotionClientActionType;
    if (type == Type::TYPE_DISMISS) return PROMOTION_ACTION_RETURN_TYPE_SUCCESS;
    if (type == Type::TYPE_REDIRECT && !parameters.target.empty())
        return gameDelegate_->redirectToTarget(parameters.target, parameters, *promoSystem_);
    if (type == Type::TYPE_PURCHASE && !parameters.transactionId.empty()) {
        std::string offerId = shownPopupForOfferIds_.empty() ? "" : shownPopupForOfferIds_.back();
        return gameDelegate_->makePurchase(parameters.transactionId, offerId, success, failure, *promoSystem_);
    }
    try {
        if (type == Type::TYPE_URL && !parameters.url.empty())
            return gameDelegate_->openBrowserWithURL(parameters.url, *promoSystem_);
        if (type == Type::TYPE_STORE && !parameters.appId.empty())
            return gameDelegate_->openStoreWithAppId(parameters.appId, *promoSystem_);
    } catch (const PromoError&) {
        // The host could not open it.
    }
    return PROMOTION_ACTION_RETURN_TYPE_FAILURE;
}

}  // namespace tessaron::promotionsystem
