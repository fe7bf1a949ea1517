#include "promotions/engine/triggers/TriggerEventVO.h"

#include "engine/base/Math.h"
#include "promotions/engine/config/Utils.h"
#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/SavedState.h"
#include "promotions/engine/triggers/PromotionMultiEventVO.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kTriggersPackage, TriggerParametersVO, PromoVO, maxActivations, onActivationEvents, resetEvent,
             enableEvent, disableEvent);
VALUE_OBJECT(kTriggersPackage, TriggerEventVO, PromoVO, enabled, resetOnDisable, numActivations, triggerName,
             triggerType, parameters, eventLevels);

void TriggerParametersVO::dispatchEvents() {
    for (const Value& name : onActivationEvents) promoSystem_->postEvent(Utils::textOf(name), {});
}

void TriggerParametersVO::reset(bool soft) {
    if (soft) return;
    for (PromotionMultiEventVO* condition : {resetEvent.get(), enableEvent.get(), disableEvent.get()})
        if (condition) condition->reset();
}

std::shared_ptr<TriggerParametersVO> TriggerEventVO::BuildParameters(const Value& configuration) const {
    return Make<TriggerParametersVO>(promoSystem_, configuration);
}

bool TriggerEventVO::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    if (fieldName != "parameters") return false;
    parameters = BuildParameters(fieldValue);
    return true;
}

void TriggerEventVO::OnMapped(const Value&) {
    PromoVO::resolve(true);
    if (parameters) {
        if (parameters->resetEvent) parameters->resetEvent->S_TriggerActivated.connect([this] { reset(); });
        if (parameters->enableEvent) parameters->enableEvent->S_TriggerActivated.connect([this] { SetEnabled(true); });
        if (parameters->disableEvent)
            parameters->disableEvent->S_TriggerActivated.connect([this] { SetEnabled(false); });
        initialize();
    }
    SetEnabled(enabled);
}

template <class Visit>
void TriggerEventVO::ForEachCondition(Visit visit) const {
    if (!parameters) return;
    if (parameters->resetEvent) visit(*parameters->resetEvent, RESET_EVENT_STATE);
    if (parameters->enableEvent) visit(*parameters->enableEvent, ENABLE_EVENT_STATE);
    if (parameters->disableEvent) visit(*parameters->disableEvent, DISABLE_EVENT_STATE);
}

void TriggerEventVO::SetEnabled(bool value) {
    if (value == listening_) return;
    listening_ = value;
    if (!value && resetOnDisable) reset();
    ForEachCondition([&](PromotionMultiEventVO& condition, const char*) { condition.SetEnabled(value); });
}

void TriggerEventVO::SetCurrentTimestamp(double value) {
    if (listening_) currentTimestamp = value;
}

void TriggerEventVO::reset(bool soft) {
    if (!soft) {
        numActivations = 0;
        receivedEvent = false;
    }
    if (parameters) parameters->reset(soft);
}

bool TriggerEventVO::trigger() {
    if (!CanActivate()) return false;
    if (parameters) {
        if (parameters->maxActivations > 0 && numActivations < INT32_MAX) ++numActivations;
        parameters->dispatchEvents();
    }
    S_TriggerActivated.emit(triggerName);
    if (promoSystem_) promoSystem_->markDirty();
    return true;
}

bool TriggerEventVO::reachedMaxActivations() const {
    return parameters && parameters->maxActivations > 0 && numActivations >= parameters->maxActivations;
}

std::string TriggerEventVO::description() const {
    std::string text = "EVENT_";
    for (const Value& level : eventLevels) text += Utils::textOf(level);
    return text;
}

ValueMap TriggerEventVO::getState() const {
    ValueMap state{
        {ENABLED_STATE, listening_}, {RESET_ON_DISABLE_STATE, resetOnDisable}, {NUM_ACTIVATIONS_STATE, numActivations}};
    ForEachCondition([&](PromotionMultiEventVO& condition, const char* key) { state.Set(key, condition.getState()); });
    return state;
}

void TriggerEventVO::setState(const Value& state) {
    SavedState::Require(state);
    ForEachCondition([&](PromotionMultiEventVO& condition, const char* key) {
        if (!state[key].IsNull()) condition.setState(state[key]);  // else it is new, and follows the trigger
    });
    SetEnabled(SavedState::Flag(state, ENABLED_STATE));
    resetOnDisable = SavedState::Flag(state, RESET_ON_DISABLE_STATE);
    numActivations = engine::ToInt(SavedState::Number(state, NUM_ACTIVATIONS_STATE));
}

}  // namespace tessaron::promotionsystem
