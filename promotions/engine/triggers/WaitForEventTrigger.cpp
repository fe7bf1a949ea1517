#include "promotions/engine/triggers/WaitForEventTrigger.h"

#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/triggers/PromotionMultiEventVO.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kTriggersPackage, WaitForEventTriggerParameters, TriggerParametersVO, activationEvent, count);
VALUE_OBJECT(kTriggersPackage, WaitForEventTrigger, TriggerEventVO);

void WaitForEventTriggerParameters::reset(bool soft) {
    TriggerParametersVO::reset(soft);
    if (!soft && activationEvent) activationEvent->reset();
}

std::shared_ptr<TriggerParametersVO> WaitForEventTrigger::BuildParameters(const Value& configuration) const {
    return Make<WaitForEventTriggerParameters>(promoSystem_, configuration);
}

void WaitForEventTrigger::initialize() {
    if (ActivationEvent()) ActivationEvent()->S_TriggerActivated.connect([this] { trigger(); });
}

PromotionMultiEventVO* WaitForEventTrigger::ActivationEvent() const {
    return parameters ? Parameters<WaitForEventTriggerParameters>()->activationEvent.get() : nullptr;
}

TextList WaitForEventTrigger::getActivationEvents() const {
    return ActivationEvent() ? ActivationEvent()->getEvents() : TextList();
}

void WaitForEventTrigger::SetEnabled(bool value) {
    if (value == Enabled()) return;
    if (ActivationEvent()) ActivationEvent()->SetEnabled(value);
    TriggerEventVO::SetEnabled(value);
}

void WaitForEventTrigger::reset(bool soft) {
    nCount_ = 0;
    TriggerEventVO::reset(soft);
}

bool WaitForEventTrigger::trigger() {
    if (parameters && ++nCount_ < Parameters<WaitForEventTriggerParameters>()->count) return false;
    return TriggerEventVO::trigger();
}

}  // namespace tessaron::promotionsystem
