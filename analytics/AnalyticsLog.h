#pragma once
// Receives all analytics events and keeps the last 100 in memory. They are neither saved nor sent.
#include <deque>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

class AnalyticsLog {
public:
    struct Event {
        std::string name;
        engine::Json parameters;
    };

    static constexpr size_t kCapacity = 100;

    static void Post(std::string_view name, engine::JsonObject parameters = {});
    static void PostOnce(std::string_view name, std::string_view settingsKey);  // once for each install
    static const std::deque<Event>& Events();                                   // of this run, oldest first
};
