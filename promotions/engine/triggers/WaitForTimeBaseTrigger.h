#pragma once
#include "promotions/engine/triggers/TriggerEventVO.h"

namespace tessaron::promotionsystem {

// Base of the triggers that depend on the time. After a reset, waiting begins at the next timestamp that it gets.
class WaitForTimeBaseTrigger : public TriggerEventVO {
public:
    static constexpr const char* LAST_ACTIVATION_STATE = "lastActivationState";
    static constexpr const char* START_TIMESTAMP_STATE = "startTimestampState";
    static constexpr const char* CURRENT_TIMESTAMP_STATE = "currentTimestampState";

    double lastActivationTimestamp = kNoTime;  // when it was due, not when that was noticed
    double startTimestamp = kNoTime;           // of the current period

    virtual double TimeToNextActivation() const { return kNoTime; }  // a point in time, not a span

    void reset(bool soft = false) override;
    ValueMap getState() const override;
    void setState(const Value& state) override;
};

}  // namespace tessaron::promotionsystem
