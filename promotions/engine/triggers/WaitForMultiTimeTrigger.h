#pragma once
#include "promotions/engine/triggers/TimeValues.h"
#include "promotions/engine/triggers/WaitForTimeBaseTrigger.h"

namespace tessaron::promotionsystem {

class WaitForMultiTimeTriggerParameters : public TriggerParametersVO {
public:
    Objects<DateVO> activationDates;
};

// Activates at the moments of its date patterns: once in a step, for the earliest that the step has passed.
class WaitForMultiTimeTrigger : public WaitForTimeBaseTrigger {
public:
    void SetCurrentTimestamp(double t) override;
    double TimeToNextActivation() const override { return NextMomentFrom(currentTimestamp); }
    bool reachedMaxActivations() const override;  // never with several patterns

protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;

private:
    double NextMomentFrom(double time) const;

    double firing_ = kNoTime;  // the moment for which listeners are being told; they may reset it and wait anew
};

class WaitForTimeTriggerParameters : public WaitForMultiTimeTriggerParameters, public DatePattern {};

// The same with one pattern, whose fields stand among the parameters.
class WaitForTimeTrigger : public WaitForMultiTimeTrigger {
protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;
    void initialize() override;
};

}  // namespace tessaron::promotionsystem
