#pragma once
// Milestones for the service that tells which campaign has brought a player.
#include <string_view>

class MetrixEvents {
public:
    static void TrackAdWatch(std::string_view placement);
    static void TrackTutorialStart();  // once for each install
    static void TrackTutorialComplete();
};
