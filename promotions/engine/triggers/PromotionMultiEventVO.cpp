#include "promotions/engine/triggers/PromotionMultiEventVO.h"

#include <algorithm>

#include "promotions/engine/config/Utils.h"
#include "promotions/engine/config/ValueObject.h"
#include "promotions/engine/SavedState.h"
#include "promotions/engine/triggers/TriggerEventVO.h"

namespace tessaron::promotionsystem {

VALUE_OBJECT(kTriggersPackage, PromotionMultiEventVO, PromoVO, activateOnFirstEvent, events, enabled);

PromotionMultiEventVO::~PromotionMultiEventVO() {
    if (listening_) disableEvents();
}

void PromotionMultiEventVO::OnMapped(const Value&) {
    PromoVO::resolve();
    if (!events) throw PromoError("Cannot continue without events");
    for (const Value& levels : *events) addEvent(levels.List());
    SetEnabled(enabled);
}

void PromotionMultiEventVO::addEvent(const ValueList& eventLevels) {
    if (Utils::isCollectionEmpty(&eventLevels)) throw PromoError("Cannot continue with empty event levels");
    std::string name;
    for (const std::string& level : Utils::textsOf(eventLevels)) name += (name.empty() ? "" : SEPARATOR) + level;
    if (name.empty()) return;

    auto child = Make<TriggerEventVO>(promoSystem_);
    child->triggerName = name;
    child->SetEnabled(true);
    triggerEvents_.Set(name, child);
}

TextList PromotionMultiEventVO::getEvents() const {
    TextList names;
    for (const auto& [name, child] : triggerEvents_) names.push_back(name);
    return names;
}

void PromotionMultiEventVO::SetEnabled(bool value) {
    if (value == listening_) return;
    listening_ = value;
    value ? enableEvents() : disableEvents();
    for (const auto& [name, child] : triggerEvents_) child->SetEnabled(value);
}

void PromotionMultiEventVO::enableEvents() {
    for (const auto& [name, child] : triggerEvents_)
        promoSystem_->registerForEvent(name, this, EventCallback::Of<&PromotionMultiEventVO::eventReceived>(this));
}

void PromotionMultiEventVO::disableEvents() {
    for (const auto& [name, child] : triggerEvents_)
        promoSystem_->unregisterForEvent(name, EventCallback::Of<&PromotionMultiEventVO::eventReceived>(this));
}

void PromotionMultiEventVO::eventReceived(const PromoEvent& triggerEvent) {
    const auto* child = triggerEvents_.Find(triggerEvent.name);
    if (!child) return;
    (*child)->receivedEvent = true;
    auto hasCome = [](const auto& entry) { return entry.second->receivedEvent; };
    if (activateOnFirstEvent || std::ranges::all_of(triggerEvents_, hasCome)) activate();
    promoSystem_->markDirty();
}

void PromotionMultiEventVO::activate() {
    S_TriggerActivated.emit();
    reset();
}

void PromotionMultiEventVO::reset() {
    for (const auto& [name, child] : triggerEvents_) child->receivedEvent = false;
}

Value PromotionMultiEventVO::getState() const {
    ValueMap state{{ENABLED_STATE, listening_}}, children;
    for (const auto& [name, child] : triggerEvents_) children.Set(name, child->getState());
    if (!children.empty()) state.Set(TRIGGER_EVENTS_STATE, children);
    return state;
}

void PromotionMultiEventVO::setState(const Value& state) {
    SavedState::Require(state);
    for (const auto& [name, saved] : state[TRIGGER_EVENTS_STATE].Object())
        if (const auto* child = triggerEvents_.Find(name)) (*child)->setState(saved);
    SetEnabled(SavedState::Flag(state, ENABLED_STATE));
}

}  // namespace tessaron::promotionsystem
