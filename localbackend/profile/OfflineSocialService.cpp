#include "localbackend/profile/OfflineSocialService.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "localbackend/OfflineProtobufBuilders.h"
#include "localbackend/profile/OfflineFakeUserFactory.h"
#include "protocol/gift_action.h"
#include "protocol/gift_action_result.h"

using namespace vazizo;

void OfflineSocialService::HandleGetFriends() {
    constexpr size_t kFriends = 10;
    OfflineFakeUserFactory::EnsureFakeUsers(state_);
    std::vector<friend_info> friends;
    for (const OfflineFakeUserData& user : state_.fakeUsers) {
        if (friends.size() == kFriends) break;
        friends.push_back({.user_id = user.userId,
                           .display_name = user.displayName,
                           .level = user.level,
                           .country_code = user.countryCode});
    }
    OfflineProtobufBuilders::Reply(req::type_enum::get_friend_response, &req::get_friend_response_data,
                                   std::move(friends));
}

static OfflineFakeUserData ClaimDisplayName(OfflineBackendState& state, std::string_view name) {
    OfflineFakeUserFactory::EnsureFakeUsers(state);
    for (const OfflineFakeUserData& user : state.fakeUsers)
        if (engine::SameIgnoringCase(user.displayName, name)) return user;
    state.displayName = name;
    OfflineBackendPersistence::Save(state, "display-name");
    return OfflineFakeUserFactory::ToFakeUser(state);
}

void OfflineSocialService::HandleSearchUser(std::string_view query) {
    std::vector<searched_user_info> found;
    if (std::string_view name = engine::Trim(query); !name.empty()) {
        OfflineFakeUserData owner = ClaimDisplayName(state_, name);
        found.push_back(
            {.user_id = owner.userId, .display_name = owner.displayName, .level = static_cast<uint32_t>(owner.level)});
    }
    OfflineProtobufBuilders::Reply(req::type_enum::search_user_response, &req::search_user_response_data,
                                   std::move(found));
}

void OfflineSocialService::HandleMatchRequest() {
    OfflineProtobufBuilders::Reply(req::type_enum::gift_action_response, &req::gift_action_response_data,
                                   gift_action_result{.status = gift_action_result::status_type::success,
                                                      .type = gift_action_type::send_gift_request});
}

// Nobody gives gifts here, so there is none to collect.
void OfflineSocialService::HandleGiftAction(const gift_action& action) {
    using Status = gift_action_result::status_type;
    const Status status = action.type == gift_action_type::consume_gift ? Status::already_consumed : Status::success;
    OfflineProtobufBuilders::Reply(
        req::type_enum::gift_action_response, &req::gift_action_response_data,
        gift_action_result{.status = status, .type = action.type, .other_party = action.other_party});
}
