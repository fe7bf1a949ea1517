#pragma once
// The championship league, in which countries compete for a season.
#include <string>

#include "core/Manager.h"

class WclManager : public Manager<WclManager> {
public:
    std::string serverScoreboard;  // the seasonal leaderboard that the player is in; empty until the server tells
};
