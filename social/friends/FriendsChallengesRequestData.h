#pragma once
// A friend's challenge, or his refusal of the player's challenge, for which a notice is to show.
#include <functional>
#include <optional>
#include <string>

#include "protocol/match_request.h"
#include "protocol/match_request_declined.h"

struct FriendsChallengesRequestData {
    bool accepting = false;  // it answers the player's own challenge
    std::optional<vazizo::match_request> matchRequestData;
    std::function<void(const vazizo::match_request&)> AcceptCallback, DeclineCallback;
    std::optional<vazizo::match_request_declined> declinedData;
    bool onlyOffgame = false;
    bool postponed = false;
    bool postponedInsuffFounds = false;  // accepted, but the player has gone to the shop for the fee
    double receivedTime = 0;             // the server's, in milliseconds

    std::string ToString() const;
};
