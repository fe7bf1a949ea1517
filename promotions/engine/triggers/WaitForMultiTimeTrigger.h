#pragma once
#include "promotions/engine/triggers/TimeValues.h"
#include "promotions/engine/triggers/WaitForTimeBaseTrigger.h"

namespace tessaron::promotionsystem {

class WaitForMultiTimeTriggerParameters : public TriggerParametersVO {
public:
    Objects<DateVO> activationDates;
};

// Activates at the moments of its date patterns: at most once per update, for the earliest since the last update.
class WaitForMultiTimeTrigger : public WaitForTimeBaseTrigger {
public:
    void SetCurrentTimestamp(double t) override;
    double TimeToNextActivation() const override { return NextMomentFrom(currentTimestamp); }
    bool reachedMaxActivations() const override;  // never with several patterns

protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;

private:
    double NextMomentFrom(double time) const;

    double firing_ = kNoTime;  // the moment for which listeners are being called; they may reset the trigger
};

class WaitForTimeTriggerParameters : public WaitForMultiTimeTriggerParameters, public DatePattern {};

// The same with a single pattern, whose fields are in the parameters themselves.
class WaitForTimeTrigger : public WaitForMultiTimeTrigger {
protected:
    std::shared_ptr<TriggerParametersVO> BuildParameters(const Value& configuration) const override;
    void initialize() override;
};

}  // namespace tessaron::promotionsystem
