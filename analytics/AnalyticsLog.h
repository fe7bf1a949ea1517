#pragma once
// Where all analytics end: the last hundred events, in memory. Nothing is stored, and nothing leaves the machine.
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
    static void PostOnce(std::string_view name, std::string_view settingsKey);  // for each install
    static const std::deque<Event>& Events();                                   // of this run, oldest first
};
