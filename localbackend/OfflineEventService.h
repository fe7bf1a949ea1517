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

    // Refills and unlimited play are paid for by a purchase of their own.
    void HandleCareerStatusRequest();
    void HandleCareerRefill();
    void HandleCareerInfiniteMatch();
    void HandleCareerFriendsProgress();
    void HandleCareerStageEnd(const vazizo::career_sp_end& data);

    void HandleVideoAdsToken(const vazizo::video_ads_token_request& data);  // answers inside the call
    // Grants what the video earned. An empty placement, or a slot below 1, stands for that of the token's request.
    vazizo::video_ads_response CompleteVideoAdsEnd(std::string_view placementOverride, int timedBagSlotOverride);
    void HandleVideoAdsEnd();
    void HandleVideoAdsResetProgressive();

private:
    OfflineBackendState& state_;
    std::string pendingVideoAdsPlacement_;
    int pendingTimedBagSlot_ = 1;
};
