#pragma once
#include "promotions/engine/triggers/TimeValues.h"
#include "promotions/engine/triggers/WaitForTimeBaseTrigger.h"

namespace tessaron::promotionsystem {

class WaitForDeltaTimeTriggerParameters : public TriggerParametersVO, public TimeUnits {
public:
    bool allowTriggerMoreThanOnceOnUpdate = false;  // false: makes up for one missed period per update
};

// Activates at the end of each period. The first period begins at the first timestamp that it gets.
class WaitForDeltaTimeTrigger : public WaitForTimeBaseTrigger {
public:
    double deltaTime = 0;  // the period, in milliseconds

    void SetCurrentTimestamp(double t) override;
    double TimeToNextActivation() const override;

protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;
    void initialize() override;
};

}  // namespace tessaron::promotionsystem
