#include "analytics/GameAnalyticsTracker.h"

#include "analytics/AnalyticsLog.h"
#include "engine/scene/PerRun.h"

static engine::PerRun<bool> trackerIsInitialized, trackerSubmits;

void GameAnalyticsTracker::EnsureInitialized() {
    *trackerIsInitialized = true;
}

void GameAnalyticsTracker::SetSubmissionEnabled(bool enabled) {
    *trackerSubmits = enabled;
}

void GameAnalyticsTracker::Track(std::string_view name, engine::JsonObject parameters) {
    if (*trackerIsInitialized && *trackerSubmits) AnalyticsLog::Post(name, std::move(parameters));
}

void GameAnalyticsTracker::TrackAdWatch(std::string_view placement) {
    Track("ad:revenue", {{"placement", placement.empty() ? "unknown" : placement}});
}
