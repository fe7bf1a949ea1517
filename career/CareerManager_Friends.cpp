// Which of the player's friends the map shows, and on which stages.
#include <algorithm>

#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "career/map/Career3DManager.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "protocol/career_friends_progress.h"
#include "protocol/friend_info.h"
#include "social/friends/PlayWithFriendsManager.h"

using namespace engine;

static std::string ShowFriendsKey() {
    const PlayerData* player = PlayerData::Instance();
    return Str(player ? player->userData.id : "", "_career_show_friends");
}

static int FriendsLimit(const char* parameter, int otherwise) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetInt(parameter, otherwise) : otherwise;
}

// Adds friends from the front of the list, until there are `mostFriends` friends or `mostStages` stages; 0: no limit.
static void GroupFriends(const CareerManager::Friends& friends, int mostFriends, int mostStages,
                         CareerManager::FriendsByStage& groups) {
    int friendCount = 0, stageCount = 0;
    for (const vazizo::friend_progress& entry : friends) {
        stageCount += !groups.contains(entry.stage);
        groups[entry.stage].push_back(entry);
        if (++friendCount == mostFriends || stageCount == mostStages) return;
    }
}

static void PlaceFriendsOnMap(const CareerManager::FriendsByStage& groups) {
    if (Career3DManager* map = Career3DManager::Instance()) map->PlaceFriends(groups);
}

void CareerManager::MakeCareerFriendsProgressRequest() {
    double now = TimeManager::time();
    bool isFresh = lastFriendsRequestTime_ >= 0 && friendsResponseReceived_ &&
                   now - lastFriendsRequestTime_ <= static_cast<float>(friendProgressRequestTimer_);
    ServerConnection* connection = ServerConnection::Instance();
    if (isFresh || !connection) return;
    lastFriendsRequestTime_ = now;
    friendsResponseReceived_ = false;
    connection->SendCareerFriendsProgressRequest();
}

void CareerManager::OnCareerFriendsProgressReceived(const vazizo::career_friends_progress* progress) {
    friendsResponseReceived_ = true;
    if (!progress) return Log::Error("carteerfriends data is null");

    auto placeOf = [this](const vazizo::friend_progress& entry) { return GetStageIdx(entry.stage); };
    int own = GetStageIdx(currentStageId_), hiddenUpTo = FriendsLimit("CareerFriendsStageMin", 0);
    Friends above, below, same;
    for (vazizo::friend_progress entry : progress->progress) {
        if (entry.stage == 0) entry.stage = 1;
        int place = placeOf(entry);
        if (place > hiddenUpTo) (place > own ? above : place < own ? below : same).push_back(entry);
    }
    std::ranges::stable_sort(above, {}, placeOf);  // the nearest first
    std::ranges::stable_sort(below, {}, placeOf);
    std::ranges::reverse(below);

    friendsProgressData.clear();
    GroupFriends(above, FriendsLimit("CareerFriendsAboveMax", 100), FriendsLimit("CareerFriendsAboveGroupMax", 100),
                 friendsProgressData);
    GroupFriends(below, FriendsLimit("CareerFriendsBelowMax", 100), FriendsLimit("CareerFriendsBelowGroupMax", 100),
                 friendsProgressData);
    GroupFriends(same, FriendsLimit("CareerFriendsSameStageMax", 4), 0, friendsProgressData);
    PlaceFriendsOnMap(friendsProgressData);
}

CareerManager::Friends CareerManager::GetFriendsAtStage(int stageId) const {
    const Friends* friends = friendsProgressData.Find(stageId);
    return friends ? *friends : Friends();
}

CareerManager::Friends CareerManager::GetFriendsAbove(int stageId, int maxAmount) const {
    return GetFriendsFrom(stageId, 1, StageCount() - stageId, maxAmount);
}

CareerManager::Friends CareerManager::GetFriendsBelow(int stageId, int maxAmount) const {
    return GetFriendsFrom(stageId, -1, stageId - 2, maxAmount);  // without the first stage: friends there haven't begun
}

CareerManager::Friends CareerManager::GetFriendsFrom(int stageId, int step, int stages, int maxAmount) const {
    const PlayWithFriendsManager* known = PlayWithFriendsManager::Instance();
    Friends found;
    for (int i = 1; known && i <= stages && (maxAmount <= 0 || std::ssize(found) < maxAmount); ++i)
        for (const vazizo::friend_progress& entry : GetFriendsAtStage(stageId + i * step))
            if (known->IsFriend(entry.user_id.value_or(""))) found.push_back(entry);
    std::ranges::stable_sort(found, std::greater(), &vazizo::friend_progress::stage);
    return found;
}

void CareerManager::OnUserChanged() {
    FriendsLabelsEnabled = Settings::Shared().GetInt(ShowFriendsKey(), 1) == 1;
    ResetFriendCareerProgress();
}

void CareerManager::ResetFriendCareerProgress() {
    lastFriendsRequestTime_ = -1;
    friendsResponseReceived_ = false;
    friendsProgressData.clear();
}

void CareerManager::SaveFriendsLabelsEnabled() const {
    Settings::Shared().SetInt(ShowFriendsKey(), FriendsLabelsEnabled);
    Settings::Shared().Save();
}

void CareerManager::PlaceFriendForTest() {
    const PlayWithFriendsManager* known = PlayWithFriendsManager::Instance();
    if (!known || known->GetFriendsList().empty()) return;
    for (const auto& [id, stage] : stagesData_)
        friendsProgressData.Set(id, Friends(4, {.user_id = known->GetFriendsList()[0].user_id, .stage = id}));
    PlaceFriendsOnMap(friendsProgressData);
}
