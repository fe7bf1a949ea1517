// How long an offer still runs, and when its notifications are due.
#include "promotions/engine/offers/NotificationDataVO.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/triggers/WaitForDeltaTimeTrigger.h"

namespace tessaron::promotionsystem {

using enum StateOffer;

static std::optional<double> DeltaOf(const std::shared_ptr<NotificationDataVO>& notification) {
    if (!notification || notification->deltaTime == -1) return std::nullopt;
    return notification->deltaTime;
}

// nullopt if it isn't a time trigger; negative if it has no next activation.
static std::optional<double> NextActivationOf(const PromotionOffer::Trigger& trigger) {
    auto* timed = dynamic_cast<const WaitForTimeBaseTrigger*>(trigger.get());
    return timed ? std::optional(timed->TimeToNextActivation()) : std::nullopt;
}

// When an offer that has not reached its start date will first be active.
static std::optional<double> FirstActivation(double start, const PromotionOffer::Trigger& startTrigger) {
    if (!startTrigger) return start;
    auto* delayed = dynamic_cast<const WaitForDeltaTimeTrigger*>(startTrigger.get());
    return delayed ? start + delayed->deltaTime : NextActivationOf(startTrigger);
}

double PromotionOffer::BadgeRemainingTime() const {
    if (state_ != ACTIVE || currentTimestamp_ < 0) return -1;
    double end = endTimestamp_;
    if (badgeEndTrigger) {
        std::optional<double> next = NextActivationOf(badgeEndTrigger);
        if (!next) return -1;
        if (*next >= 0 && (end == kNoTime || *next <= end)) end = *next;
    }
    return end >= currentTimestamp_ ? end - currentTimestamp_ : -1;
}

bool PromotionOffer::isOfferCloseToBegin() const {
    if (HidePromotion() || interruptTrigger || state_ == ACTIVE || state_ == KILLED) return false;
    std::optional<double> begin = NextActivationOf(state_ == WAIT_WAKE_UP_TRIGGER ? wakeUpTrigger : startTrigger);
    if (state_ == NOT_STARTED && !startTrigger) begin = startTimestamp_;
    return begin && beforeBeginNotification && *begin - currentTimestamp_ <= beforeBeginNotification->deltaTime;
}

bool PromotionOffer::isOfferCloseToEnd() const {
    std::optional<double> lead = DeltaOf(beforeEndNotification);
    double remaining = BadgeRemainingTime();
    return !HidePromotion() && !interruptTrigger && lead && remaining != -1 && remaining <= *lead;
}

double PromotionOffer::getDeltaToDisplayCloseToBeginNotification() const {
    std::optional<double> lead = DeltaOf(beforeBeginNotification);
    if (HidePromotion() || state_ == ACTIVE || state_ == KILLED || !lead) return -1;
    std::optional<double> begin = state_ == NOT_STARTED          ? FirstActivation(startTimestamp_, startTrigger)
                                  : state_ == WAIT_START_TRIGGER ? NextActivationOf(startTrigger)
                                                                 : NextActivationOf(wakeUpTrigger);
    return begin && *begin - currentTimestamp_ > *lead ? *begin - currentTimestamp_ - *lead : -1;
}

double PromotionOffer::getDeltaToDisplayActiveNotification() const {
    std::optional<double> delay = DeltaOf(activeNotification);
    if (HidePromotion() || state_ == KILLED || !delay) return -1;
    std::optional<double> begin;
    if (state_ == ACTIVE)
        begin = lastActivationTimestamp;
    else if (state_ == WAIT_WAKE_UP_TRIGGER)
        begin = NextActivationOf(startTrigger);
    else if (state_ == NOT_STARTED || startTrigger)
        begin = FirstActivation(startTimestamp_, startTrigger);
    return begin ? *begin + *delay - currentTimestamp_ : -1;
}

double PromotionOffer::getDeltaToDisplayCloseToEndNotification() const {
    std::optional<double> lead = DeltaOf(beforeEndNotification);
    double remaining = BadgeRemainingTime();
    return HidePromotion() || !lead || remaining == -1 ? -1 : remaining - *lead;
}

}  // namespace tessaron::promotionsystem
