// An offer's construction, and its saved state.
#include "promotions/engine/offers/PromotionOffer.h"

#include <cstdio>

#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/offers/Assets.h"
#include "promotions/engine/offers/NotificationDataVO.h"
#include "promotions/engine/offers/PopupActionVO.h"
#include "promotions/engine/offers/StoreChangeVO.h"
#include "promotions/engine/SavedState.h"
#include "promotions/engine/triggers/DateUtils.h"
#include "promotions/engine/triggers/PromotionFactory.h"
#include "promotions/engine/triggers/WaitForEventTrigger.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kModelPackage, PromotionOffer, PromoVO, uniqueId, offerName, startDate, endDate, startTrigger, promoToken,
             promoTokenParameter, wakeUpTrigger, killTrigger, resetTrigger, interruptTrigger, resumeTrigger,
             storeChanges, badgePriority, badgeText, badgeImage, badgeEndTrigger, popupImage, popUpButtonText,
             popUpAction, popUpActionKillsOffer, popUpActionDeactivatesOffer, popUpActionDismissesPopUp, popUpTrigger,
             popUpCustomData, shouldInstanceOffer, beforeBeginNotification, activeNotification, beforeEndNotification,
             badgeConfiguration, badgeConfigurationWeb, badgeCycleCooldown, hidePromotion, hidePromotionMobile,
             hidePromotionIOS, hidePromotionAmazon, hidePromotionAndroid, hidePromotionWeb, hidePromotionTessaron,
             hidePromotionFacebook, activatePopUpOnOfferActivation);

const char* getTag(StateOffer state) {
    static constexpr const char* kTags[] = {"NOT_STARTED", "WAIT_WAKE_UP_TRIGGER", "WAIT_START_TRIGGER", "ACTIVE",
                                            "KILLED"};
    return kTags[static_cast<int>(state)];
}

std::span<const PromotionOffer::Slot> PromotionOffer::Slots() {
    using O = PromotionOffer;
    static constexpr Slot kSlots[] = {
        {&O::startTrigger, "startTrigger", START_TRIGGER_STATE, &O::onStartTriggerActivated},
        {&O::wakeUpTrigger, "wakeUpTrigger", WAKE_UP_TRIGGER_STATE, &O::onWakeUpTriggerActivated},
        {&O::badgeEndTrigger, "badgeEndTrigger", BADGE_END_TRIGGER_STATE, &O::onBadgeEndTriggerActivated},
        {&O::popUpTrigger, "popUpTrigger", POP_UP_TRIGGER_STATE, &O::onPopUpTriggerActivated},
        {&O::popUpDismissedTrigger_, nullptr, POP_UP_DISSMISSED_TRIGGER_STATE, &O::onPopupDismissedTriggerActivated},
        {&O::killTrigger, "killTrigger", KILL_TRIGGER_STATE, &O::onKillTriggerActivated},
        {&O::resetTrigger, "resetTrigger", RESET_TRIGGER_STATE, &O::onResetTriggerActivated},
        {&O::interruptTrigger, "interruptTrigger", INTERRUPT_TRIGGER_STATE, &O::onInterruptTriggerActivated},
        {&O::resumeTrigger, "resumeTrigger", RESUME_TRIGGER_STATE, &O::onResumeTriggerActivated},
    };
    return kSlots;
}

// ==== Construction

// Triggers and actions contain the offer's progress: after the construction, resolve() must not replace them.
bool PromotionOffer::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    if (fieldName == "popUpAction") return isSetUp_;
    if (fieldName == "popUpActions") {
        for (const auto& [key, action] : PropertyList::Record(fieldValue))
            if (!isSetUp_ && key != "dataAccess") popUpActions.Set(key, Make<PopupActionVO>(promoSystem_, action));
        return true;
    }
    for (const Slot& slot : Slots()) {
        if (!slot.key || fieldName != slot.key) continue;
        if (!isSetUp_) this->*slot.trigger = PromotionFactory::createTrigger(promoSystem_, fieldValue);
        return true;
    }
    return false;
}

void PromotionOffer::OnMapped(const Value&) {
    delegate = dynamic_cast<IPromotionOfferDelegate*>(promoSystem_);
    resolve(true);
    name_ = offerName.value_or("");
    if (!shouldInstanceOffer) return;
    if (!offerName) throw PromoError("Cannot continue with empty promotion name");

    BuildDismissedTrigger();
    for (const Slot& slot : Slots()) {
        if (const Trigger& trigger = this->*slot.trigger)
            trigger->S_TriggerActivated.connect([this, &slot](const std::string&) { (this->*slot.handler)(); });
    }
    if (popUpAction) popUpActions.Set("", popUpAction);
    for (const auto& [key, action] : popUpActions) ConnectAction(*action);
    startTimestamp_ = startDate ? DateUtils::getUnixTimestamp(*startDate) : kNoTime;
    endTimestamp_ = endDate ? DateUtils::getUnixTimestamp(*endDate) : kNoTime;
    isSetUp_ = true;
}

void PromotionOffer::BuildDismissedTrigger() {
    ValueList events{Value(ValueList{PROMOTION_OFFER_POP_UP_DISMISS_EVENT + name_})};
    ValueMap parameters{{"onActivationEvents", ValueList{PROMOTION_OFFER_POP_UP_DISMISSED_EVENT + name_}},
                        {"activationEvent", ValueMap{{"events", events}}},
                        {"maxActivations", 1}};
    popUpDismissedTrigger_ = Make<WaitForEventTrigger>(
        promoSystem_,
        ValueMap{{"triggerName", PROMOTION_OFFER_POP_UP_DISMISS_TRIGGER_NAME}, {"parameters", parameters}});
}

void PromotionOffer::ConnectAction(PopupActionVO& action) {
    action.resolve(true);
    action.successDelegateSelector = [this](PopupActionVO& done) { actionSuccess(done); };
    action.failureDelegateSelector = [this](PopupActionVO& failed) { actionFailure(failed); };
    if (action.successTrigger)
        action.successTrigger->S_TriggerActivated.connect([this](auto&) { onSuccessTriggerActivated_Popup(); });
    if (action.failureTrigger)
        action.failureTrigger->S_TriggerActivated.connect([this](auto&) { onFailureTriggerActivated_Popup(); });
}

// ==== The saved state

Value PromotionOffer::getState() const {
    ValueMap state, actions;
    for (const Slot& slot : Slots())
        if (const Trigger& trigger = this->*slot.trigger) state.Set(slot.stateKey, trigger->getState());
    for (const auto& [key, action] : popUpActions) actions.Set(key, action->getState());
    state.Set(PROMOTION_ACTIONS_STATE, actions);
    state.Set(CURRENT_TIMESTAMP_STATE, currentTimestamp_);
    state.Set(LAST_ACTIVATION_TIMESTAMP_STATE, lastActivationTimestamp);
    state.Set(PROMOTION_OFFER_STATE, static_cast<int>(state_));
    state.Set(POP_UP_ACTIVE_STATE, popUpActive_);
    state.Set(INTERRUPT_PROMOTION_STATE, interruptPromotion_);
    return state;
}

// The offer's state is restored even if other parts are damaged or outdated: else a bought offer would return.
void PromotionOffer::setState(const Value& state) {
    SavedState::Require(state);
    double index = SavedState::Number(state, PROMOTION_OFFER_STATE);
    if (!(index >= 0 && index <= static_cast<int>(StateOffer::KILLED))) throw PromoError("Unknown offer state");
    state_ = static_cast<StateOffer>(index);
    currentTimestamp_ = state[CURRENT_TIMESTAMP_STATE].Number();
    lastActivationTimestamp = state[LAST_ACTIVATION_TIMESTAMP_STATE].Number();
    popUpActive_ = state[POP_UP_ACTIVE_STATE].Bool();
    interruptPromotion_ = state[INTERRUPT_PROMOTION_STATE].Bool();

    auto restore = [&](auto& part, const std::string& key, const Value& saved) {
        return !saved.IsNull() && SavedState::Guarded(key + " of '" + name_ + "'", [&] { part.setState(saved); });
    };
    for (const Slot& slot : Slots()) {
        const Trigger& trigger = this->*slot.trigger;
        if (!trigger || restore(*trigger, slot.stateKey, state[slot.stateKey])) continue;
        trigger->reset();
        trigger->SetEnabled(WaitsFor(trigger));
    }
    for (const auto& [key, action] : popUpActions) restore(*action, key, state[PROMOTION_ACTIONS_STATE][key]);

    if (currentTimestamp_ > 0) SetCurrentTimestamp(currentTimestamp_);  // at 0 it has never been given a time
}

bool PromotionOffer::WaitsFor(const Trigger& trigger) const {
    bool active = state_ == StateOffer::ACTIVE;
    if (trigger == startTrigger) return state_ == StateOffer::WAIT_START_TRIGGER;
    if (trigger == wakeUpTrigger) return state_ == StateOffer::WAIT_WAKE_UP_TRIGGER;
    if (trigger == badgeEndTrigger) return active;
    if (trigger == popUpTrigger) return active && !popUpActive_;
    if (trigger == popUpDismissedTrigger_) return active && popUpActive_;
    if (trigger == interruptTrigger) return IsUnderWay() && !(interruptPromotion_ && resumeTrigger);
    if (trigger == resumeTrigger) return IsUnderWay() && interruptPromotion_;
    return IsUnderWay();
}

// ==== Descriptions

AssetList& PromotionOffer::getResourceList(AssetList& outputList) const {
    if (HidePromotion()) return outputList;
    if (popUpCustomData) popUpCustomData->getResourceList(outputList);
    if (badgeConfigurationWeb) badgeConfigurationWeb->getResourceList(outputList);
    if (badgeConfiguration) badgeConfiguration->getResourceList(outputList);
    return outputList;
}

static std::string DateText(const std::optional<Date>& date) {
    if (!date) return "none";
    Date::Parts p = date->GetParts();
    char text[80];
    std::snprintf(text, sizeof text, "%04d-%02d-%02d %02d:%02d:%02d", p.year, p.month, p.day, p.hour, p.minute,
                  p.second);
    return text;
}

std::string PromotionOffer::toString() const {
    return name_ + " - start: " + DateText(startDate) + "   end: " + DateText(endDate);
}

}  // namespace tessaron::promotionsystem
