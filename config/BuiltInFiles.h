#pragma once
#include <string>
#include <string_view>

// The configuration files that come with the game.
class BuiltInFiles {
public:
    static std::string Read(std::string_view name);  // empty, and a line in the log, if there is none
    static const std::string& Folder();
    static void SetFolder(std::string folder);  // for tests; empty: the build's own again
};
