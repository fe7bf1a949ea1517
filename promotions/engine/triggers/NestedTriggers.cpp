#include "promotions/engine/triggers/NestedTriggers.h"

#include <algorithm>

#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/interfaces.h"
#include "promotions/engine/SavedState.h"
#include "promotions/engine/triggers/PromotionFactory.h"

namespace tessaron::promotionsystem {

using NestedParameters = WaitForSequencedNestedTriggersTriggerParameters;

VALUE_OBJECT(kTriggersPackage, WaitForSequencedNestedTriggersTriggerParameters, TriggerParametersVO, activationTriggers,
             activateOnFirstTrigger);
VALUE_OBJECT(kTriggersPackage, WaitForNestedTriggersTriggerParameters, NestedParameters);
VALUE_OBJECT(kTriggersPackage, WaitForSequencedNestedTriggersTrigger, TriggerEventVO);
VALUE_OBJECT(kTriggersPackage, WaitForNestedTriggersTrigger, WaitForSequencedNestedTriggersTrigger);

bool NestedParameters::handleSpecialTypes(const std::string& fieldName, const Value& fieldValue) {
    if (fieldName != "activationTriggers") return false;
    activationTriggers.clear();
    for (const Value& entry : fieldValue.List())
        if (auto child = PromotionFactory::createTrigger(promoSystem_, entry)) activationTriggers.push_back(child);
    return true;
}

void NestedParameters::reset(bool soft) {
    for (const auto& child : activationTriggers) child->reset(soft);
    TriggerParametersVO::reset(soft);
}

// ==== Children in their order

std::shared_ptr<TriggerParametersVO> WaitForSequencedNestedTriggersTrigger::BuildParameters(
    const Value& configuration) const {
    return Make<NestedParameters>(promoSystem_, configuration);
}

void WaitForSequencedNestedTriggersTrigger::initialize() {
    for (size_t index = 0; const auto& child : Children()) {
        triggersMap_.Set(child->triggerName, index++);
        child->S_TriggerActivated.connect([this](const std::string& name) { onTriggerActivated(name); });
    }
}

const Objects<TriggerEventVO>& WaitForSequencedNestedTriggersTrigger::Children() const {
    static const Objects<TriggerEventVO> none;
    return parameters ? Parameters<NestedParameters>()->activationTriggers : none;
}

bool WaitForSequencedNestedTriggersTrigger::ActivatesOnFirst() const {
    return Parameters<NestedParameters>()->activateOnFirstTrigger;
}

void WaitForSequencedNestedTriggersTrigger::SetEnabled(bool value) {
    if (value == Enabled()) return;
    for (const auto& child : Children()) child->SetEnabled(value);
    TriggerEventVO::SetEnabled(value);
}

void WaitForSequencedNestedTriggersTrigger::SetCurrentTimestamp(double value) {
    if (!Enabled()) return;
    for (const auto& child : Children()) child->currentTimestamp = value;
    currentTimestamp = value;
}

size_t WaitForSequencedNestedTriggersTrigger::MarkFired(const std::string& name) {
    size_t index = *triggersMap_.Find(name);
    Children()[index]->receivedEvent = true;
    promoSystem_->markDirty();
    return index;
}

void WaitForSequencedNestedTriggersTrigger::onTriggerActivated(const std::string& name) {
    size_t index = MarkFired(name);
    if (ActivatesOnFirst())
        trigger();
    else if (index > 0 && !Children()[index - 1]->receivedEvent)
        StartOver();
    else if (index + 1 == Children().size())
        trigger();
}

bool WaitForSequencedNestedTriggersTrigger::trigger() {
    bool activated = TriggerEventVO::trigger();
    if (activated) StartOver();
    return activated;
}

void WaitForSequencedNestedTriggersTrigger::StartOver() {
    for (const auto& child : Children()) {
        child->receivedEvent = false;
        child->reset(/*soft=*/true);
    }
}

ValueMap WaitForSequencedNestedTriggersTrigger::getState() const {
    ValueMap state = TriggerEventVO::getState(), children;
    for (const auto& [name, index] : triggersMap_) children.Set(name, Children()[index]->getState());
    if (!children.empty()) state.Set(TRIGGERS_MAP, children);
    return state;
}

void WaitForSequencedNestedTriggersTrigger::setState(const Value& state) {
    SavedState::Require(state);
    for (const auto& [name, saved] : state[TRIGGERS_MAP].Object())
        if (const size_t* index = triggersMap_.Find(name)) Children()[*index]->setState(saved);
    TriggerEventVO::setState(state);
}

// ==== Children in any order

std::shared_ptr<TriggerParametersVO> WaitForNestedTriggersTrigger::BuildParameters(const Value& configuration) const {
    return Make<WaitForNestedTriggersTriggerParameters>(promoSystem_, configuration);
}

void WaitForNestedTriggersTrigger::onTriggerActivated(const std::string& name) {
    MarkFired(name);
    if (ActivatesOnFirst() || std::ranges::all_of(Children(), &TriggerEventVO::receivedEvent)) trigger();
}

}  // namespace tessaron::promotionsystem
