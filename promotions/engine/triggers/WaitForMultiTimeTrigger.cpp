#include "promotions/engine/triggers/WaitForMultiTimeTrigger.h"

#include <algorithm>
#include <utility>

#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/triggers/DateUtils.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kTriggersPackage, WaitForMultiTimeTriggerParameters, TriggerParametersVO, activationDates);
VALUE_OBJECT(kTriggersPackage, WaitForMultiTimeTrigger, WaitForTimeBaseTrigger);
VALUE_OBJECT(kTriggersPackage, WaitForTimeTriggerParameters, WaitForMultiTimeTriggerParameters, year, month, day, hour,
             minute, second);
VALUE_OBJECT(kTriggersPackage, WaitForTimeTrigger, WaitForMultiTimeTrigger);

std::shared_ptr<TriggerParametersVO> WaitForMultiTimeTrigger::BuildParameters(const Value& configuration) const {
    return Make<WaitForMultiTimeTriggerParameters>(promoSystem_, configuration);
}

double WaitForMultiTimeTrigger::NextMomentFrom(double time) const {
    double next = kNoTime;
    if (!parameters || time < 0) return next;
    for (const auto& pattern : Parameters<WaitForMultiTimeTriggerParameters>()->activationDates) {
        double moment = DateUtils::getNextDateForParams(time, *pattern);
        if (moment >= time && (next < 0 || moment < next)) next = moment;
    }
    return next;
}

void WaitForMultiTimeTrigger::SetCurrentTimestamp(double t) {
    if (!Enabled() || t < 0 || t <= currentTimestamp) return;
    double previous = currentTimestamp < 0 ? t : currentTimestamp;
    currentTimestamp = t;

    // If the last update was at the moment of the last activation, that moment must not be found again.
    double next = NextMomentFrom(previous == lastActivationTimestamp ? previous + 1000 : previous);
    if (next < 0 || next > t || next <= std::max(lastActivationTimestamp, firing_) || !CanActivate()) return;
    lastActivationTimestamp = next;  // listeners continue from this moment
    double outer = std::exchange(firing_, next);
    trigger();
    firing_ = outer;
    lastActivationTimestamp = std::max(lastActivationTimestamp, next);  // also when they have reset it
}

bool WaitForMultiTimeTrigger::reachedMaxActivations() const {
    return TriggerEventVO::reachedMaxActivations() &&
           Parameters<WaitForMultiTimeTriggerParameters>()->activationDates.size() <= 1;
}

std::shared_ptr<TriggerParametersVO> WaitForTimeTrigger::BuildParameters(const Value& configuration) const {
    return Make<WaitForTimeTriggerParameters>(promoSystem_, configuration);
}

void WaitForTimeTrigger::initialize() {
    auto* own = Parameters<WaitForTimeTriggerParameters>();
    auto date = Make<DateVO>(promoSystem_);
    static_cast<DatePattern&>(*date) = *own;
    own->activationDates = {date};
}

}  // namespace tessaron::promotionsystem
