#include "promotions/engine/triggers/WaitForDeltaTimeTrigger.h"

#include "promotions/engine/config/ValueObject.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kTriggersPackage, WaitForDeltaTimeTriggerParameters, TriggerParametersVO, years, months, weeks, days,
             hours, minutes, seconds, allowTriggerMoreThanOnceOnUpdate);
VALUE_OBJECT(kTriggersPackage, WaitForDeltaTimeTrigger, WaitForTimeBaseTrigger);

std::shared_ptr<TriggerParametersVO> WaitForDeltaTimeTrigger::BuildParameters(const Value& configuration) const {
    return Make<WaitForDeltaTimeTriggerParameters>(promoSystem_, configuration);
}

void WaitForDeltaTimeTrigger::initialize() {
    deltaTime = static_cast<double>(Parameters<WaitForDeltaTimeTriggerParameters>()->toMiliseconds());
}

void WaitForDeltaTimeTrigger::SetCurrentTimestamp(double t) {
    if (!Enabled() || t < 0 || !parameters) return;
    if (currentTimestamp < 0 || startTimestamp < 0)
        currentTimestamp = startTimestamp = t;
    else if (t <= currentTimestamp)
        return;

    constexpr int kMaxPeriodsAStep = 1000;  // the next updates make up for the rest
    int periods =
        Parameters<WaitForDeltaTimeTriggerParameters>()->allowTriggerMoreThanOnceOnUpdate ? kMaxPeriodsAStep : 1;
    while (periods-- > 0 && deltaTime > 0 && startTimestamp >= 0 && t - startTimestamp >= deltaTime && CanActivate()) {
        startTimestamp += deltaTime;
        lastActivationTimestamp = startTimestamp;
        trigger();
    }
}

double WaitForDeltaTimeTrigger::TimeToNextActivation() const {
    double end = startTimestamp + deltaTime;
    return startTimestamp < 0 || end < currentTimestamp ? kNoTime : end;
}

}  // namespace tessaron::promotionsystem
