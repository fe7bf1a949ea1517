#pragma once
#include <unordered_map>

#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

// Delivers named events inside postEvent(), in the order of registration. A callback may register, unregister and post;
// one that is registered while an event is delivered doesn't get that event.
class PromoEventDispatcher {
public:
    void registerForEvent(const std::string& eventName, const void* caller, EventCallback callback);  // no duplicates
    void unregisterForEvent(const std::string& eventName, EventCallback callback);
    void unregisterObserverForAllEvents(const void* caller);
    void postEvent(const std::string& eventName, const Value& data);

private:
    struct Registration {
        uint64_t serial;  // each list is sorted by it
        const void* caller;
        EventCallback callback;
    };

    bool MayDeliver(const std::string& eventName);

    std::unordered_map<std::string, std::vector<Registration>> observersList_;
    uint64_t nextSerial_ = 0;
    int depth_ = 0;       // of nested calls of postEvent()
    int deliveries_ = 0;  // since the outermost postEvent() called its current observer
};

}  // namespace tessaron::promotionsystem
