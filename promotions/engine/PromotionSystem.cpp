#include "promotions/engine/PromotionSystem.h"

#include <algorithm>
#include <utility>

#include "engine/base/Text.h"
#include "promotions/engine/offers/Assets.h"
#include "promotions/engine/offers/PopupActionVO.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/PromoSystemMain.h"

namespace tessaron::promotionsystem {

// ==== Building

void PromotionSystem::initWithOffersConfiguration(const std::optional<ValueList>& offersConfiguration,
                                                  IPromotionPersistanceDelegate* persistanceDelegate,
                                                  IPromotionActionDelegate* defaultActionDelegate,
                                                  const std::string& userId) {
    std::string saveKey = getSaveDataKeyForUser(userId);
    if (initialized_) {
        if (saveKey == currentSaveDataKey_) return;
        saveData();
        reset();
    }
    currentSaveDataKey_ = saveKey;

    configurationIsBroken_ = !offersConfiguration;
    for (const Value& record : offersConfiguration.value_or(ValueList()))
        if (auto offer = BuildOffer(record); offer && offer->shouldInstanceOffer) addOffer(offer);

    persistanceDelegate_ = persistanceDelegate;
    defaultActionDelegate_ = defaultActionDelegate;
    initialized_ = true;
    loadData();
}

bool PromotionSystem::loadOffersConfiguration(const ValueList& offers) {
    if (!initialized_ || offers.empty()) return false;
    if (currentTimestamp_ >= 0) reset();
    clearOffers();
    for (const Value& record : offers)
        if (auto offer = BuildOffer(record)) addOffer(offer);
    return true;
}

std::shared_ptr<PromotionOffer> PromotionSystem::BuildOffer(const Value& record) {
    try {
        return PromoVO::Make<PromotionOffer>(this, record);
    } catch (const std::exception& failure) {
        PromoSystemMain::warn(engine::Str("Left out the offer '", record["uniqueId"].Text(), "' of '", promoSystemId_,
                                          "': ", failure.what()));
        configurationIsBroken_ = true;
        return nullptr;
    }
}

void PromotionSystem::addOffer(std::shared_ptr<PromotionOffer> promo) {
    std::shared_ptr<PromotionOffer>& place = offers_[promo->Name()];
    if (place && place != promo) {
        place->WithdrawStoreChanges();
        for (OfferList* list : {&activeOffers_, &offerPopupPrioritizedQueue_, &offerPopupQueue_})
            std::erase(*list, place.get());
    }
    place = std::move(promo);
}

void PromotionSystem::addOffers(const Objects<PromotionOffer>& offers) {
    for (const auto& offer : offers) addOffer(offer);
}

void PromotionSystem::clearOffers() {
    ClearLists();
    offers_.clear();
}

void PromotionSystem::ClearLists() {
    for (const auto& [name, offer] : offers_) offer->WithdrawStoreChanges();
    removeAllStoreChanges();
    activeOffers_.clear();
    offerPopupPrioritizedQueue_.clear();
    offerPopupQueue_.clear();
}

void PromotionSystem::reset() {
    if (!initialized_) return;
    ClearLists();
    statesOfMissingOffers_.clear();
    for (const auto& [name, offer] : offers_) offer->reset();
    SetCurrentTimestamp(kNoTime);
}

double PromotionSystem::SetCurrentTimestamp(double time) {
    if (!initialized_) return currentTimestamp_;
    currentTimestamp_ = time;
    for (const auto& [name, offer] : offers_) offer->SetCurrentTimestamp(time);
    if (std::exchange(dirtyFlag, false)) saveData();
    return currentTimestamp_ = time;
}

// ==== Offers

OfferList PromotionSystem::getOffers() const {
    OfferList all;
    for (const auto& [name, offer] : offers_) all.push_back(offer.get());
    return all;
}

PromotionOffer* PromotionSystem::getOfferFromId(const std::string& offerId) const {
    const auto* offer = initialized_ ? offers_.Find(offerId) : nullptr;
    return offer ? offer->get() : nullptr;
}

template <class Answer>
Answer PromotionSystem::Ask(const std::string& offerId, Answer (PromotionOffer::*question)() const,
                            std::type_identity_t<Answer> unknown) const {
    const PromotionOffer* offer = getOfferFromId(offerId);
    return offer ? (offer->*question)() : unknown;
}

bool PromotionSystem::isOfferActive(const std::string& offerId) const {
    auto found = std::ranges::find(activeOffers_, offerId, &PromotionOffer::Name);
    return found != activeOffers_.end() && !(*found)->HidePromotion();
}

bool PromotionSystem::isOfferKilled(const std::string& offerId) const {
    return Ask(offerId, &PromotionOffer::getOfferState, StateOffer::NOT_STARTED) == StateOffer::KILLED;
}

bool PromotionSystem::isOfferHidden(const std::string& offerId) const {
    return Ask(offerId, &PromotionOffer::HidePromotion, false);
}

void PromotionSystem::activateOffer(const std::string& offerId) {
    if (PromotionOffer* offer = getOfferFromId(offerId)) offer->setOfferState(StateOffer::ACTIVE, currentTimestamp_);
}

void PromotionSystem::offerActivated(PromotionOffer* offer) {
    if (!initialized_ || !offer || getActivePromotionIndex(offer) >= 0) return;
    addActivePromotion(offer);
    if (delegate_) delegate_->offerWasActivated(offer->Name());
}

void PromotionSystem::offerDeactivated(PromotionOffer* offer) {
    if (removeActivePromotion(getActivePromotionIndex(offer)) && delegate_)
        delegate_->offerWasDeactivated(offer->Name());
}

int PromotionSystem::sortPromotions(const PromotionOffer& offer1, const PromotionOffer& offer2) {
    auto compare = [](double a, double b) { return (a > b) - (a < b); };
    if (int order = compare(offer2.badgePriority, offer1.badgePriority)) return order;
    double left1 = offer1.BadgeRemainingTime(), left2 = offer2.BadgeRemainingTime();
    if (left1 > 0 && left2 > 0 && left1 != left2) return compare(left1, left2);
    if (int order = compare(offer2.lastActivationTimestamp, offer1.lastActivationTimestamp)) return order;
    return sortString(offer1.Name(), offer2.Name());
}

int PromotionSystem::IndexIn(const OfferList& offers, const PromotionOffer* offer) {
    auto found = std::ranges::find(offers, offer);
    return found == offers.end() ? -1 : static_cast<int>(found - offers.begin());
}

void PromotionSystem::AddSorted(OfferList& offers, PromotionOffer* offer) {
    offers.push_back(offer);
    Sort(offers);
}

bool PromotionSystem::RemoveAt(OfferList& offers, int index) {
    if (index < 0 || index >= std::ssize(offers)) return false;
    offers.erase(offers.begin() + index);
    return true;
}

// An insertion sort: std::sort needs a transitive order, and this one is not when only some offers have an end.
void PromotionSystem::Sort(OfferList& offers) {
    for (size_t next = 1; next < offers.size(); ++next)
        for (size_t i = next; i > 0 && sortPromotions(*offers[i], *offers[i - 1]) < 0; --i)
            std::swap(offers[i], offers[i - 1]);
}

// ==== Badges and notifications

std::optional<BadgeInfo> PromotionSystem::getBadgeInfoForOffer(const std::string& offerId) const {
    const PromotionOffer* offer = getOfferFromId(offerId);
    if (!offer) return std::nullopt;
    if (offer->badgeConfigurationWeb) return BadgeInfo::iniWithConfiguration(offer->badgeConfigurationWeb);
    if (offer->badgeConfiguration) return BadgeInfo::iniWithConfiguration(offer->badgeConfiguration);
    if (!offer->badgeImage && !offer->badgeText) return std::nullopt;
    return BadgeInfo::iniWithImage(offer->badgeImage.value_or(""), offer->badgeText.value_or(""));
}

double PromotionSystem::getRemainingBadgeTimeForOffer(const std::string& offerId) const {
    return offerId.empty() ? -1 : Ask(offerId, &PromotionOffer::BadgeRemainingTime, -1);
}

bool PromotionSystem::isOfferCloseToBegin(const std::string& offerId) const {
    return !offerId.empty() && Ask(offerId, &PromotionOffer::isOfferCloseToBegin, false);
}

bool PromotionSystem::isOfferCloseToEnd(const std::string& offerId) const {
    return !offerId.empty() && Ask(offerId, &PromotionOffer::isOfferCloseToEnd, false);
}

double PromotionSystem::getDeltaToDisplayCloseToBeginNotificationForOffer(const std::string& offerId) const {
    return Ask(offerId, &PromotionOffer::getDeltaToDisplayCloseToBeginNotification, -1);
}

double PromotionSystem::getDeltaToDisplayActiveNotificationForOffer(const std::string& offerId) const {
    return Ask(offerId, &PromotionOffer::getDeltaToDisplayActiveNotification, -1);
}

double PromotionSystem::getDeltaToDisplayCloseToEndNotificationForOffer(const std::string& offerId) const {
    return Ask(offerId, &PromotionOffer::getDeltaToDisplayCloseToEndNotification, -1);
}

// ==== Popups

void PromotionSystem::showOfferPopUp(PromotionOffer* offer, bool prioritize) {
    if (!initialized_ || !offer || getPrioritizedQueueIndex(offer) >= 0) return;
    if (prioritize) {
        removeFromQueue(getQueueIndex(offer));
        addToPrioritizedQueue(offer);
    } else {
        if (getQueueIndex(offer) >= 0) return;
        addToQueue(offer);
    }
    if (delegate_) delegate_->offerPopUpAddedToQueue(offer->Name());
}

void PromotionSystem::hideOfferPopUp(PromotionOffer* offer) {
    bool removed = removeFromPrioritizedQueue(getPrioritizedQueueIndex(offer)) || removeFromQueue(getQueueIndex(offer));
    if (removed && delegate_) delegate_->offerPopUpRemovedFromQueue(offer->Name());
}

void PromotionSystem::setOfferPopUpState(const std::string& offerId, bool isActive) {
    if (PromotionOffer* offer = getOfferFromId(offerId)) offer->setPopupActiveState(isActive);
}

bool PromotionSystem::isOfferPopUpActive(const std::string& offerId) const {
    return Ask(offerId, &PromotionOffer::isPopUpActive, false);
}

PromotionOffer* PromotionSystem::getTopOfferPopUp() const {
    if (!offerPopupPrioritizedQueue_.empty()) return offerPopupPrioritizedQueue_.front();
    return offerPopupQueue_.empty() ? nullptr : offerPopupQueue_.front();
}

std::optional<PromotionPopupInfo> PromotionSystem::getPopUpInfoForOffer(const std::string& offerId) const {
    const PromotionOffer* offer = offerId.empty() ? nullptr : getOfferFromId(offerId);
    if (!offer) return std::nullopt;
    PromotionPopupInfo info;
    info.initWithImage(offer->popupImage, offer->popUpButtonText, offer->getPopupDismissedEvent(),
                       offer->getKillEvent(), offer->popUpCustomData);
    return info;
}

void PromotionSystem::runPopUpAction(const std::string& actionKey, const std::string& offerId,
                                     IPromotionActionDelegate* delegate) {
    const PromotionOffer* offer = offerId.empty() ? nullptr : getOfferFromId(offerId);
    if (!delegate) delegate = defaultActionDelegate_;
    if (!offer || offer->getOfferState() != StateOffer::ACTIVE || !delegate) return;
    if (const auto* action = offer->popUpActions.Find(actionKey)) (*action)->run(delegate);
}

}  // namespace tessaron::promotionsystem
