#include "localbackend/OfflineEventService.h"

#include "engine/scene/DateTime.h"
#include "engine/scene/Time.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "localbackend/OfflineVideoAdsHelper.h"
#include "localbackend/profile/OfflineCareerHelper.h"
#include "net/ServerConnection.h"
#include "protocol/career_friends_progress.h"
#include "protocol/career_sp_end.h"
#include "protocol/pang.h"
#include "protocol/ping.h"
#include "protocol/video_ads_reset_progressive_response.h"
#include "protocol/video_ads_response.h"
#include "protocol/video_ads_token_request.h"
#include "protocol/video_ads_token_response.h"

using namespace vazizo;

void OfflineEventService::HandleServerTimeRequest() {
    OfflineProtobufBuilders::Reply(req::type_enum::server_time_response, &req::server_timestamp,
                                   OfflineProtobufBuilders::CurrentServerTimestampMs());
}

void OfflineEventService::HandlePing(const req& request) {
    pang answer{.timestamp = static_cast<double>(engine::Time::LocalTicks()) / engine::TimeSpan::kPerMillisecond};
    if (const auto& ping = request.ping_data)
        answer = {.id = ping->id, .opponent_rtt = ping->player_rtt, .timestamp = ping->timestamp};
    OfflineProtobufBuilders::Reply(req::type_enum::pang, &req::pang_data, answer);
}

// ---- The career

void OfflineEventService::HandleCareerStatusRequest() {
    OfflineCareerHelper::TickFreeLifeRefill(state_, OfflineCareerHelper::DefaultRefillLifeSeconds);
    OfflineCareerHelper::TickInfiniteMatch(state_);
    OfflineBackendPersistence::Save(state_, "career-status-request");
    OfflineCareerHelper::DispatchCareerStatusUpdate(state_);
}

void OfflineEventService::HandleCareerRefill() {
    OfflineCareerHelper::ApplyRefill(state_);
    OfflineBackendPersistence::Save(state_, "career-refill");
    OfflineCareerHelper::DispatchCareerUpdates(state_);
}

void OfflineEventService::HandleCareerInfiniteMatch() {
    OfflineCareerHelper::ApplyInfiniteMatch(state_, OfflineCareerHelper::DefaultInfiniteMatchDurationSeconds);
    OfflineBackendPersistence::Save(state_, "career-infinite-match");
    OfflineCareerHelper::DispatchCareerUpdates(state_);
}

void OfflineEventService::HandleCareerFriendsProgress() {
    OfflineProtobufBuilders::Reply(req::type_enum::career_friends_progress_response, &req::career_friends_progress_data,
                                   career_friends_progress{});
}

void OfflineEventService::HandleCareerStageEnd(const career_sp_end& data) {
    OfflineCareerHelper::ApplyStageEnd(state_, data.player_wins, data.career_stage);
    OfflineBackendPersistence::Save(state_, "career-sp-end");
    OfflineCareerHelper::DispatchCareerUpdates(state_);
}

// ---- Videos

void OfflineEventService::HandleVideoAdsToken(const video_ads_token_request& data) {
    std::string sid = data.sid.value_or("");
    pendingVideoAdsPlacement_ = OfflineVideoAdsHelper::ParsePlacementFromSid(sid);
    pendingTimedBagSlot_ = OfflineVideoAdsHelper::ParseTimedBagSlotFromSid(sid);
    if (ServerConnection* connection = ServerConnection::Instance())
        connection->OnVideoAdsTokenResponse(video_ads_token_response{.token = "local_video_pass"});
}

video_ads_response OfflineEventService::CompleteVideoAdsEnd(std::string_view placementOverride,
                                                            int timedBagSlotOverride) {
    std::string placement = std::exchange(pendingVideoAdsPlacement_, {});
    int slot = std::exchange(pendingTimedBagSlot_, 1);
    if (!placementOverride.empty()) placement = placementOverride;
    if (placement.empty()) placement = OfflineVideoAdsHelper::kProgressiveReward;
    if (timedBagSlotOverride >= 1) slot = timedBagSlotOverride;

    video_ads_response response = OfflineVideoAdsHelper::BuildVideoAdsEndResponse(state_, placement, slot);
    OfflineBackendPersistence::Save(state_, "video-ads-" + placement);
    return response;
}

void OfflineEventService::HandleVideoAdsEnd() {
    video_ads_response response = CompleteVideoAdsEnd("", 0);
    if (ServerConnection* connection = ServerConnection::Instance()) connection->DeliverVideoAdsResponse(response);
}

void OfflineEventService::HandleVideoAdsResetProgressive() {
    video_ads_reset_progressive_response response = OfflineVideoAdsHelper::ResetProgressiveReward(state_);
    OfflineBackendPersistence::Save(state_, "video-ads-reset-progressive");
    OfflineProtobufBuilders::Reply(req::type_enum::video_ads_reset_progressive_response,
                                   &req::video_ads_reset_progressive_response_data, std::move(response));
}
