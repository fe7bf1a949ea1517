#pragma once
#include <unordered_map>

#include "promotions/engine/types.h"

namespace tessaron::promotionsystem {

// Delivers named events at once, in the order of registration. A callback may register, unregister and post; one that
// is registered during a posting is not called by it.
class PromoEventDispatcher {
public:
    void registerForEvent(const std::string& eventName, const void* caller, EventCallback callback);  // once at most
    void unregisterForEvent(const std::string& eventName, EventCallback callback);
    void unregisterObserverForAllEvents(const void* caller);
    void postEvent(const std::string& eventName, const Value& data);

private:
    struct Registration {
        uint64_t serial;  // rises along each list
        const void* caller;
        EventCallback callback;
    };

    bool MayDeliver(const std::string& eventName);

    std::unordered_map<std::string, std::vector<Registration>> observersList_;
    uint64_t nextSerial_ = 0;
    int depth_ = 0;       // of postings within postings
    int deliveries_ = 0;  // that have followed from the outermost one under way
};

}  // namespace tessaron::promotionsystem
