#pragma once
// Friends and names, among the made-up players.
#include <string_view>

#include "protocol/forward.h"

struct OfflineBackendState;

class OfflineSocialService {
public:
    explicit OfflineSocialService(OfflineBackendState& state) : state_(state) {}

    void HandleGetFriends();
    // Renames the player, unless a made-up player has that name. The reply contains the player who has it afterwards.
    void HandleSearchUser(std::string_view query);
    void HandleMatchRequest();                                 // only acknowledged
    void HandleGiftAction(const vazizo::gift_action& action);  // only acknowledged

private:
    OfflineBackendState& state_;
};
