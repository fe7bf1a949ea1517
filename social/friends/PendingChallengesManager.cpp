#include "social/friends/PendingChallengesManager.h"

#include "app/PlayerData.h"
#include "social/friends/PlayWithFriendsManager.h"

DESCRIBE(PendingChallengesManager) {}

std::string PendingChallengesManager::GetOpponentId(const FriendsChallengesRequestData& record) {
    if (record.matchRequestData) return record.matchRequestData->opponent_id.value_or("");
    return record.declinedData ? record.declinedData->opponent_id.value_or("") : "";
}

void PendingChallengesManager::OnChallengeReceived(const Challenge& record) {
    if (record->matchRequestData && !record->accepting) challengesReceived_[GetOpponentId(*record)] = record;
}

bool PendingChallengesManager::HasPendingChallenge(const std::string& friendId) {
    const auto found = challengesReceived_.find(friendId);
    if (found == challengesReceived_.end()) return false;
    const double age = (PlayerData::currentServerUnixTimestamp() - found->second->receivedTime) / 1000;
    if (age <= PlayWithFriendsManager::timeoutInSeconds) return true;
    challengesReceived_.erase(found);
    return false;
}

bool PendingChallengesManager::AcceptPendingChallenge(const std::string& friendId) {
    if (!HasPendingChallenge(friendId)) return false;
    const Challenge record = challengesReceived_[friendId];  // accepting removes it from the map
    if (record->AcceptCallback) record->AcceptCallback(*record->matchRequestData);
    return true;
}
