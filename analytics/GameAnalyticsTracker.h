#pragma once
// Design, progression and business events, whose names are paths such as "daily_deal:view".
#include <string_view>

#include "engine/base/Json.h"

class GameAnalyticsTracker {
public:
    static void EnsureInitialized();
    static void SetSubmissionEnabled(bool enabled);  // events are dropped while off or before EnsureInitialized()

    static void Track(std::string_view name, engine::JsonObject parameters = {});
    static void TrackAdWatch(std::string_view placement);

    static constexpr double RialToUsd(double price) { return price > 0 ? price / 1'000'000 : 0; }
};
