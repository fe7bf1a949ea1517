#include "localbackend/profile/OfflineLeaderboardService.h"

#include "localbackend/OfflineBackendState.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "protocol/leaderboard.h"
#include "protocol/seasonal_leaderboard_country_result.h"
#include "protocol/seasonal_leaderboard_response.h"

using namespace vazizo;

void OfflineLeaderboardService::HandleGetLeaderboard() {
    OfflineProtobufBuilders::Reply(req::type_enum::get_leaderboard_response, &req::get_leaderboard_response_data,
                                   OfflineProtobufBuilders::BuildLeaderboard(state_));
}

void OfflineLeaderboardService::HandleSeasonalLeaderboard() {
    seasonal_leaderboard_response response{
        .user_leaderboard = OfflineProtobufBuilders::BuildLeaderboard(state_).user_world_leaderboard.front(),
        .secs_to_next_update = 300};
    OfflineProtobufBuilders::Reply(req::type_enum::seasonal_leaderboard_response,
                                   &req::seasonal_leaderboard_response_data, std::move(response));
}

void OfflineLeaderboardService::HandleSeasonalLeaderboardCountry() {
    OfflineProtobufBuilders::Reply(req::type_enum::seasonal_leaderboard_country_response,
                                   &req::seasonal_leaderboard_country_response_data,
                                   seasonal_leaderboard_country_result{.country_code = state_.countryCode});
}
