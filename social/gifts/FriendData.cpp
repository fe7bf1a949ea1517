#include "social/gifts/FriendData.h"

#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "protocol/friend_info.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/gifts/types.h"

FriendData::FriendData(const vazizo::friend_info& info)
    : CoreDetails{info.user_id.value_or(""), info.display_name.value_or("")},
      StatusDetails(FriendInfoToStatusDetails(info)),
      Level(info.level),
      TotalWinnings(info.total_winnings) {}

FriendStatusDetails FriendData::FriendInfoToStatusDetails(const vazizo::friend_info& info) {
    return {info.facebook_id, !info.user_id.value_or("").empty(), info.challengeable, info.is_online};
}

std::optional<FriendData> FriendData::GetFriendById(const std::string& userId) {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    if (!friends || !friends->IsFriend(userId)) return std::nullopt;
    return FriendData(*friends->GetFriend(userId));
}

std::vector<FriendData> FriendData::GetAllFriends() {
    std::vector<FriendData> all;
    if (const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance())
        for (const vazizo::friend_info& info : friends->GetFriendsList()) all.emplace_back(info);
    return all;
}

int FriendData::GetAllFriendsCount() {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    return friends ? static_cast<int>(friends->GetFriendsList().size()) : 0;
}

std::string FriendData::ToString() const {
    using gifts::FlagText;
    return engine::Str("### ", CoreDetails.Id, "\n### ", CoreDetails.DisplayName, "\n### ", StatusDetails.FacebookId,
                       "\n### IsInSameDataCenter: ", FlagText(StatusDetails.IsInSameDataCenter),
                       "\n### IsChallengable: ", FlagText(StatusDetails.IsChallengable),
                       "\n### IsOnline: ", FlagText(StatusDetails.IsOnline));
}

bool gifts::FriendsAreAwaited() {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    return friends && (friends->IsFriendsRequesting || friends->IsAskingForPendingApprequests);
}

engine::Routine gifts::WaitForFriends() {
    const double end = engine::Time::Now() + 5;
    while (FriendsAreAwaited() && engine::Time::Now() < end) co_await engine::NextFrame();
}
