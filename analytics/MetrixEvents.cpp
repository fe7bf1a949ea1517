#include "analytics/MetrixEvents.h"

#include "analytics/AnalyticsLog.h"
#include "engine/base/Text.h"

void MetrixEvents::TrackAdWatch(std::string_view placement) {
    bool isBreak = engine::Lower(placement).ends_with("interstitial");
    AnalyticsLog::Post("ad_watch", {{"placement", placement}, {"ad_type", isBreak ? "interstitial" : "rewarded"}});
}

void MetrixEvents::TrackTutorialStart() {
    AnalyticsLog::PostOnce("tutorial_start", "ppk_mtx_tutorial_start");
}

void MetrixEvents::TrackTutorialComplete() {
    AnalyticsLog::PostOnce("tutorial_complete", "ppk_mtx_tutorial_complete");
}
