#pragma once
// The player's friends, and matches against them.
#include "engine/scene/Component.h"

class PlayWithFriendsManager : public engine::Component {
public:
    static PlayWithFriendsManager* Instance();

    int GetFriendsOnlineNumber() const;  // -1: not known yet
};
