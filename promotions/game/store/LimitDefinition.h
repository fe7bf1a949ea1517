#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Text.h"

// How often a promotion's button may buy, and which promotion events end it then.
struct LimitDefinition {
    int NumMaxPurchases = 0;
    std::vector<std::string> EventsToTriggerAtLimit;

    LimitDefinition() = default;
    LimitDefinition(int numMaxPurchases, std::string_view events) : NumMaxPurchases(numMaxPurchases) {
        if (!events.empty()) EventsToTriggerAtLimit = engine::Split(events, ',');
    }
};
