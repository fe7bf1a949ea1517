#pragma once
#include <string>

// Who another player is.
struct CoreUserDetails {
    std::string Id;  // on the game server
    std::string DisplayName;

    CoreUserDetails Clone() const { return *this; }
    std::string ToString() const { return "[Id: " + Id + ", DisplayName: " + DisplayName + "]"; }
};
