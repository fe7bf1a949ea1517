#include "promotions/engine/triggers/WaitForTimeBaseTrigger.h"

#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/SavedState.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kTriggersPackage, WaitForTimeBaseTrigger, TriggerEventVO, lastActivationTimestamp, startTimestamp);

void WaitForTimeBaseTrigger::reset(bool soft) {
    currentTimestamp = startTimestamp = kNoTime;
    if (!soft) lastActivationTimestamp = kNoTime;
    TriggerEventVO::reset(soft);
}

ValueMap WaitForTimeBaseTrigger::getState() const {
    ValueMap state = TriggerEventVO::getState();
    state.Set(LAST_ACTIVATION_STATE, lastActivationTimestamp);
    state.Set(START_TIMESTAMP_STATE, startTimestamp);
    state.Set(CURRENT_TIMESTAMP_STATE, currentTimestamp);
    return state;
}

// The times are missing if an older configuration had another type of trigger here: then it waits from now, not 1970.
void WaitForTimeBaseTrigger::setState(const Value& state) {
    TriggerEventVO::setState(state);
    lastActivationTimestamp = SavedState::Number(state, LAST_ACTIVATION_STATE, kNoTime);
    startTimestamp = SavedState::Number(state, START_TIMESTAMP_STATE, kNoTime);
    currentTimestamp = SavedState::Number(state, CURRENT_TIMESTAMP_STATE, kNoTime);
}

}  // namespace tessaron::promotionsystem
