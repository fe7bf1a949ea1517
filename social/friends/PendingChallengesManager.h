#pragma once
// Each friend's last challenge, so that his row can still accept it when its notice has gone.
#include <map>
#include <memory>
#include <string>

#include "core/Manager.h"

struct FriendsChallengesRequestData;

class PendingChallengesManager : public Manager<PendingChallengesManager> {
public:
    using Challenge = std::shared_ptr<FriendsChallengesRequestData>;

    static std::string GetOpponentId(const FriendsChallengesRequestData& record);

    void OnChallengeReceived(const Challenge& record);  // answers to the player's own aren't kept
    void OnChallengeAccepted(const std::string& opponentId) { challengesReceived_.erase(opponentId); }
    bool HasPendingChallenge(const std::string& friendId);
    bool AcceptPendingChallenge(const std::string& friendId);  // false when it is too late

private:
    std::map<std::string, Challenge> challengesReceived_;
};
