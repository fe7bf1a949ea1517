#pragma once
// Friends and names, among the made-up players.
#include <string_view>

#include "protocol/forward.h"

struct OfflineBackendState;

class OfflineSocialService {
public:
    explicit OfflineSocialService(OfflineBackendState& state) : state_(state) {}

    void HandleGetFriends();
    // Renames the player, unless somebody has that name. The answer is whoever has it afterwards.
    void HandleSearchUser(std::string_view query);
    void HandleMatchRequest();                                 // acknowledged, and nothing comes of it
    void HandleGiftAction(const vazizo::gift_action& action);  // likewise

private:
    OfflineBackendState& state_;
};
