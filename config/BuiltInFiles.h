#pragma once
#include <string>
#include <string_view>

// The configuration files that come with the game.
class BuiltInFiles {
public:
    static std::string Read(std::string_view name);  // if there is none: empty, and an error in the log
    static const std::string& Folder();
    static void SetFolder(std::string folder);  // for tests; empty restores the build's own folder
};
