// An offer's state machine.
#include <algorithm>
#include <cmath>
#include <utility>

#include "promotions/engine/config/Utils.h"
#include "promotions/engine/offers/PopupActionVO.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/offers/StoreChangeVO.h"
#include "promotions/engine/triggers/WaitForTimeBaseTrigger.h"

namespace tessaron::promotionsystem {

using enum StateOffer;

// These ignore a trigger that is not configured.
static void GiveTime(const PromotionOffer::Trigger& trigger, double time) {
    if (trigger) trigger->SetCurrentTimestamp(time);
}

static void Enable(const PromotionOffer::Trigger& trigger, bool enabled = true) {
    if (trigger) trigger->SetEnabled(enabled);
}

static void WaitFor(const PromotionOffer::Trigger& trigger, double since) {
    Enable(trigger);
    GiveTime(trigger, since);
}

static void Discard(const PromotionOffer::Trigger& trigger) {
    if (trigger) trigger->reset();
    Enable(trigger, false);
}

double PromotionOffer::TimeOf(const Trigger& trigger) const {
    if (!Utils::isTimeTrigger(trigger.get())) return currentTimestamp_;
    return static_cast<const WaitForTimeBaseTrigger&>(*trigger).lastActivationTimestamp;
}

// Disables a trigger that has fired, and keeps its count of activations. Returns the time at which it was due.
double PromotionOffer::Consume(const Trigger& trigger) {
    double time = TimeOf(trigger);
    trigger->reset(/*soft=*/true);
    trigger->SetEnabled(false);
    return time;
}

void PromotionOffer::Post(const std::string& eventName) {
    promoSystem_->postEvent(eventName, {});
}

// ==== Time

void PromotionOffer::SetCurrentTimestamp(double currentTime) {
    if (state_ == KILLED || HidePromotion() || !(currentTime >= 0)) return;
    double t = std::floor(currentTime / 1000) * 1000;
    if (endTimestamp_ >= 0 && t >= endTimestamp_) {
        currentTimestamp_ = endTimestamp_;
        return kill();
    }
    currentTimestamp_ = t;
    processTime(t);
}

void PromotionOffer::processTime(double currentTime) {
    constexpr int kMaxPasses = 1000;  // an offer that is further behind catches up in the next updates
    for (int pass = 0; pass < kMaxPasses; ++pass) {
        unsigned before = transitions_;
        if (IsUnderWay())
            for (const Trigger* trigger : {&killTrigger, &resetTrigger, &interruptTrigger, &resumeTrigger})
                GiveTime(*trigger, currentTime);

        if (state_ == NOT_STARTED && startTimestamp_ <= currentTime) {
            // After a reset by a time trigger, the offer continues from the reset's time. From its start date, a
            // periodic reset trigger would be due again at once, without end.
            double start = std::max(startTimestamp_, std::exchange(resetTimestamp_, kNoTime));
            setOfferState(WAIT_START_TRIGGER, startTimestamp_ < 0 ? currentTime : start);
        } else if (state_ == WAIT_WAKE_UP_TRIGGER) {
            GiveTime(wakeUpTrigger, currentTime);
        } else if (state_ == WAIT_START_TRIGGER) {
            GiveTime(startTrigger, currentTime);
        } else if (state_ == ACTIVE) {
            GiveTime(popUpTrigger, currentTime);
            GiveTime(badgeEndTrigger, currentTime);
        }
        if (transitions_ == before) return;
    }
}

// ==== Entering a state. A trigger may fire as soon as it gets the time, and so change the state again.

void PromotionOffer::setOfferState(StateOffer state, double timestamp) {
    if (HidePromotion() || state == state_) return;
    ++transitions_;
    promoSystem_->markDirty();
    switch (state) {
        case NOT_STARTED:
            return set_offer_state_not_started();
        case WAIT_START_TRIGGER:
            return set_offer_wait_start_trigger(timestamp);
        case ACTIVE:
            return set_offer_state_active(timestamp);
        case WAIT_WAKE_UP_TRIGGER:
            return set_offer_wait_wake_up_trigger(timestamp);
        case KILLED:
            return set_offer_state_killed();
    }
}

void PromotionOffer::set_offer_state_not_started() {
    state_ = NOT_STARTED;
    popUpActive_ = false;
    for (const Slot& slot : Slots()) Discard(this->*slot.trigger);
    for (const auto& [key, action] : popUpActions) action->reset();
}

void PromotionOffer::set_offer_wait_start_trigger(double ts) {
    bool beginning = std::exchange(state_, WAIT_START_TRIGGER) == NOT_STARTED;
    auto waiting = [this] { return state_ == WAIT_START_TRIGGER; };
    if (beginning) {
        WaitFor(killTrigger, ts);
        if (waiting()) WaitFor(resetTrigger, ts);
    }
    if (waiting() && interruptTrigger) {
        interruptPromotion_ = false;
        WaitFor(interruptTrigger, ts);
    }
    if (!waiting()) return;
    if (startTrigger)
        WaitFor(startTrigger, ts);
    else
        setOfferState(ACTIVE, ts);
}

void PromotionOffer::set_offer_state_active(double ts) {
    state_ = ACTIVE;
    lastActivationTimestamp = ts;
    ApplyStoreChanges();
    if (delegate) delegate->offerActivated(this);
    if (state_ != ACTIVE) return;

    if (activatePopUpOnOfferActivation) {
        popUpActive_ = true;
        Enable(popUpDismissedTrigger_);
        if (delegate) delegate->showOfferPopUp(this, /*prioritize=*/true);
    } else {
        WaitFor(popUpTrigger, ts);
    }
    if (state_ == ACTIVE) WaitFor(badgeEndTrigger, ts);
}

void PromotionOffer::set_offer_wait_wake_up_trigger(double ts) {
    state_ = WAIT_WAKE_UP_TRIGGER;
    if (!wakeUpTrigger) return setOfferState(WAIT_START_TRIGGER, ts);
    WaitFor(wakeUpTrigger, ts);
    if (!interruptTrigger || !IsUnderWay()) return;
    WaitFor(interruptTrigger, ts);
    Enable(resumeTrigger, false);
    interruptPromotion_ = false;
}

void PromotionOffer::set_offer_state_killed() {
    state_ = KILLED;
    for (const Slot& slot : Slots()) Enable(this->*slot.trigger, false);
    for (const auto& [key, action] : popUpActions) action->reset();
}

// ==== Leaving a state

void PromotionOffer::ApplyStoreChanges() {
    if (!delegate || storeChanges.empty() || !appliedStoreChanges_.empty()) return;
    for (const auto& change : storeChanges) appliedStoreChanges_.push_back(change->Copy());
    delegate->activateStoreChanges(this, appliedStoreChanges_);
}

void PromotionOffer::WithdrawStoreChanges() {
    if (!appliedStoreChanges_.empty()) delegate->deactivateStoreChanges(this, std::exchange(appliedStoreChanges_, {}));
}

void PromotionOffer::Deactivate() {
    WithdrawStoreChanges();
    if (delegate) delegate->offerDeactivated(this);
}

// Posts the dismissal as usual, but the dismissal doesn't change the offer's state: the caller does that.
void PromotionOffer::ClosePopup() {
    if (!popUpActive_) return;
    if (delegate) delegate->hideOfferPopUp(this);
    bool outer = std::exchange(closingPopup_, true);
    setPopupActiveState(false);
    closingPopup_ = outer;
}

// Removes the offer from the system's lists and the store, before it is killed or reset.
void PromotionOffer::Retire() {
    unsigned before = transitions_;
    Deactivate();
    ClosePopup();
    if (transitions_ == before) return;
    Deactivate();  // the dismissal may have started its next cycle
    if (delegate) delegate->hideOfferPopUp(this);
}

void PromotionOffer::kill() {
    Retire();
    setOfferState(KILLED, currentTimestamp_);
}

void PromotionOffer::reset() {
    if (HidePromotion()) return;
    if (state_ == ACTIVE) {
        Deactivate();
        if (std::exchange(popUpActive_, false) && delegate) delegate->hideOfferPopUp(this);
    }
    setOfferState(NOT_STARTED);
}

void PromotionOffer::EndActivePeriod(double time) {
    unsigned before = transitions_;
    WithdrawStoreChanges();
    ClosePopup();
    if (transitions_ != before) return;  // for example, the dismissal has killed it
    if (delegate) delegate->offerDeactivated(this);
    if (transitions_ != before) return;

    Consume(badgeEndTrigger);
    Discard(popUpTrigger);
    Discard(popUpDismissedTrigger_);
    if (interruptTrigger && resumeTrigger) interruptPromotion_ = false;
    setOfferState(WAIT_WAKE_UP_TRIGGER, time);
}

// ==== Triggers

void PromotionOffer::onStartTriggerActivated() {
    if (IsIn(WAIT_START_TRIGGER)) setOfferState(ACTIVE, Consume(startTrigger));
}

void PromotionOffer::onWakeUpTriggerActivated() {
    if (IsIn(WAIT_WAKE_UP_TRIGGER)) setOfferState(WAIT_START_TRIGGER, Consume(wakeUpTrigger));
}

void PromotionOffer::onBadgeEndTriggerActivated() {
    if (IsIn(ACTIVE)) EndActivePeriod(TimeOf(badgeEndTrigger));
}

void PromotionOffer::onKillTriggerActivated() {
    if (IsUnderWay() && !HidePromotion()) kill();
}

void PromotionOffer::onResetTriggerActivated() {
    if (!IsUnderWay() || HidePromotion()) return;
    double time = TimeOf(resetTrigger);
    Retire();
    if (state_ == KILLED) return;
    if (Utils::isTimeTrigger(resetTrigger.get())) resetTimestamp_ = time;
    setOfferState(NOT_STARTED, time);
}

void PromotionOffer::onInterruptTriggerActivated() {
    interruptPromotion_ = true;
    if (delegate) delegate->offerDeactivated(this);
    WithdrawStoreChanges();
    if (!resumeTrigger) return;
    Enable(resumeTrigger);
    if (Utils::isTimeTrigger(interruptTrigger.get())) GiveTime(resumeTrigger, TimeOf(interruptTrigger));
    if (interruptPromotion_) Enable(interruptTrigger, false);
}

void PromotionOffer::onResumeTriggerActivated() {
    if (!std::exchange(interruptPromotion_, false)) return;
    if (delegate && IsIn(ACTIVE)) delegate->offerActivated(this);
    if (IsIn(ACTIVE)) ApplyStoreChanges();
    Enable(interruptTrigger);
}

// ==== The popup

std::string PromotionOffer::getPopupDismissedEvent() const {
    return popUpDismissedTrigger_ ? PROMOTION_OFFER_POP_UP_DISMISS_EVENT + name_ : "";
}

void PromotionOffer::setPopupActiveState(bool active) {
    if (active == popUpActive_) return;
    if (!active) return Post(getPopupDismissedEvent());
    Enable(popUpTrigger, false);
    Enable(popUpDismissedTrigger_);
    popUpActive_ = true;
}

void PromotionOffer::onPopUpTriggerActivated() {
    if (!IsIn(ACTIVE) || popUpActive_) return;
    popUpActive_ = true;
    Consume(popUpTrigger);
    Enable(popUpDismissedTrigger_);
    if (delegate) delegate->showOfferPopUp(this, /*prioritize=*/false);
}

void PromotionOffer::onPopupDismissedTriggerActivated() {
    if (!IsIn(ACTIVE) || !popUpActive_) return;
    popUpActive_ = false;
    if (delegate) delegate->hideOfferPopUp(this);
    Discard(popUpDismissedTrigger_);
    if (!popUpTrigger || closingPopup_ || state_ != ACTIVE) return;

    if (!badgeEndTrigger && popUpTrigger->reachedMaxActivations()) {
        Deactivate();
        setOfferState(WAIT_WAKE_UP_TRIGGER, currentTimestamp_);
    } else {
        WaitFor(popUpTrigger, currentTimestamp_);
    }
}

// ==== Outcomes of its actions

void PromotionOffer::onSuccessTriggerActivated_Popup() {
    if (popUpActionKillsOffer)
        kill();
    else if (popUpActionDeactivatesOffer && badgeEndTrigger && IsIn(ACTIVE))
        EndActivePeriod(currentTimestamp_);
}

void PromotionOffer::actionSuccess(const PopupActionVO& action) {
    if (!IsIn(ACTIVE)) return;
    bool deactivates = popUpActionDeactivatesOffer || action.popUpActionDeactivatesOffer;
    if (deactivates || popUpActionKillsOffer || action.popUpActionKillsOffer) {
        ClosePopup();
        Deactivate();
        if (deactivates) {
            for (const Trigger& trigger : {badgeEndTrigger, popUpTrigger, popUpDismissedTrigger_}) Discard(trigger);
            if (state_ == ACTIVE) setOfferState(WAIT_WAKE_UP_TRIGGER, currentTimestamp_);
        } else {
            setOfferState(KILLED, currentTimestamp_);
        }
    } else if (popUpActionDismissesPopUp || action.popUpActionDismissesPopup) {
        Post(getPopupDismissedEvent());
    }
    Post(PROMOTION_OFFER_ACTION_SUCCESS_EVENT + name_);
}

void PromotionOffer::actionFailure(const PopupActionVO&) {
    if (!HidePromotion()) Post(PROMOTION_OFFER_ACTION_FAILURE_EVENT + name_);
}

}  // namespace tessaron::promotionsystem
