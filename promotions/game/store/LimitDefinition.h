#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

// How many purchases a promotion's button allows, and the promotion events that are raised at this limit.
struct LimitDefinition {
    int NumMaxPurchases = 0;
    std::vector<std::string> EventsToTriggerAtLimit;

    LimitDefinition() = default;
    LimitDefinition(int numMaxPurchases, std::string_view events) : NumMaxPurchases(numMaxPurchases) {
        if (!events.empty()) EventsToTriggerAtLimit = engine::Split(events, ',');
    }
};
