#pragma once
#include "promotions/engine/triggers/TriggerEventVO.h"

namespace tessaron::promotionsystem {

// A trigger that does its work when it is given the time. After a reset it waits from the next time that it gets.
class WaitForTimeBaseTrigger : public TriggerEventVO {
public:
    static constexpr const char* LAST_ACTIVATION_STATE = "lastActivationState";
    static constexpr const char* START_TIMESTAMP_STATE = "startTimestampState";
    static constexpr const char* CURRENT_TIMESTAMP_STATE = "currentTimestampState";

    double lastActivationTimestamp = kNoTime;  // the moment that it stood for, however late it was noticed
    double startTimestamp = kNoTime;           // of the current period

    virtual double TimeToNextActivation() const { return kNoTime; }  // a point in time, not a span

    void reset(bool soft = false) override;
    ValueMap getState() const override;
    void setState(const Value& state) override;
};

}  // namespace tessaron::promotionsystem
