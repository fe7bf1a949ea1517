#pragma once
// Milestones for a service that finds out which advertising campaign brought a player.
#include <string_view>

class MetrixEvents {
public:
    static void TrackAdWatch(std::string_view placement);
    static void TrackTutorialStart();     // once for each install
    static void TrackTutorialComplete();  // once for each install
};
