#include "promotions/engine/PromoEventDispatcher.h"

#include <algorithm>

#include "promotions/engine/PromoSystemMain.h"

namespace tessaron::promotionsystem {

// These limits stop endless loops: a trigger can be configured to post the event that it waits for.
constexpr int kMaxEventDepth = 64, kMaxDeliveries = 10'000;

void PromoEventDispatcher::registerForEvent(const std::string& eventName, const void* caller, EventCallback callback) {
    std::vector<Registration>& observers = observersList_[eventName];
    if (!std::ranges::count(observers, callback, &Registration::callback))
        observers.push_back({nextSerial_++, caller, callback});
}

void PromoEventDispatcher::unregisterForEvent(const std::string& eventName, EventCallback callback) {
    if (auto found = observersList_.find(eventName); found != observersList_.end())
        std::erase_if(found->second, [&](const Registration& each) { return each.callback == callback; });
}

void PromoEventDispatcher::unregisterObserverForAllEvents(const void* caller) {
    for (auto& [name, observers] : observersList_)
        std::erase_if(observers, [&](const Registration& each) { return each.caller == caller; });
}

void PromoEventDispatcher::postEvent(const std::string& eventName, const Value& data) {
    auto found = observersList_.find(eventName);
    if (found == observersList_.end()) return;
    const std::vector<Registration>& observers = found->second;
    const PromoEvent event{eventName, data};

    struct Nesting {
        int& depth;
        ~Nesting() { --depth; }
    } nesting{++depth_};
    for (const Registration& observer : std::vector(observers)) {
        if (!std::ranges::binary_search(observers, observer.serial, {}, &Registration::serial)) continue;
        if (!MayDeliver(eventName)) return;
        observer.callback.operation(observer.callback.object, event);
    }
}

// Each observer of the outermost event has its own limit, so that one endless loop doesn't block the others.
bool PromoEventDispatcher::MayDeliver(const std::string& eventName) {
    if (depth_ == 1) deliveries_ = 0;
    if (deliveries_ > kMaxDeliveries) return false;
    if (++deliveries_ <= kMaxDeliveries && depth_ <= kMaxEventDepth) return true;
    deliveries_ = kMaxDeliveries + 1;
    PromoSystemMain::warn("Events cause each other without end; stopped at '" + eventName + "'");
    return false;
}

}  // namespace tessaron::promotionsystem
