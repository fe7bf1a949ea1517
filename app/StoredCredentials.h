#pragma once
// The player's login tokens, apart from all other settings in a file that only its owner can read. Never log them.
#include <string>
#include <string_view>

class StoredCredentials {
public:
    // Empty when there is none. A token that an older version saved among the other settings is moved here.
    static std::string Get(std::string_view name);
    static void Set(std::string_view name, std::string_view token);  // saved at once; an empty one is deleted
    static void SaveAgain();  // when the game is minimised or ends: an earlier save may have failed on a full disk
};
