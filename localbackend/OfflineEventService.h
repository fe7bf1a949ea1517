#pragma once
// Answers the small requests around a session: clock and ping, the career, and rewarded videos.
#include <string>
#include <string_view>

#include "protocol/forward.h"

struct OfflineBackendState;

class OfflineEventService {
public:
    explicit OfflineEventService(OfflineBackendState& state) : state_(state) {}

    void HandleServerTimeRequest();
    void HandlePing(const vazizo::req& request);

    // Refills and unlimited play cost nothing here: a purchase request has paid for them.
    void HandleCareerStatusRequest();
    void HandleCareerRefill();
    void HandleCareerInfiniteMatch();
    void HandleCareerFriendsProgress();
    void HandleCareerStageEnd(const vazizo::career_sp_end& data);

    void HandleVideoAdsToken(const vazizo::video_ads_token_request& data);  // answers inside the call
    // Grants the video's reward. An empty placement, or a slot below 1, means the one from the token's request.
    vazizo::video_ads_response CompleteVideoAdsEnd(std::string_view placementOverride, int timedBagSlotOverride);
    void HandleVideoAdsEnd();
    void HandleVideoAdsResetProgressive();

private:
    OfflineBackendState& state_;
    std::string pendingVideoAdsPlacement_;
    int pendingTimedBagSlot_ = 1;
};
