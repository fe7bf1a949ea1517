#pragma once
// The player's login tokens, apart from all other settings in a file that only its owner can read. Never log them.
#include <string>
#include <string_view>

class StoredCredentials {
public:
    // Empty when there is none. One that an older version left among the other settings moves here.
    static std::string Get(std::string_view name);
    static void Set(std::string_view name, std::string_view token);  // kept at once; an empty one is deleted
    static void SaveAgain();  // what found no room on the disk: when the game is put away or ends
};
