#include "engine/base/Installation.h"

#include <filesystem>

namespace engine {

static std::string InstalledOr(const char* folder, const char* ofBuild) {
    std::error_code problem;
    std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", problem);
    std::filesystem::path installed = program.parent_path().parent_path() / "share/quibbleton" / folder;
    return !problem && std::filesystem::is_directory(installed, problem) ? installed.string() : ofBuild;
}

const std::string& Installation::AuthoredContent() {
    static const std::string folder = InstalledOr("content", QUIB_AUTHORED_CONTENT);
    return folder;
}

const std::string& Installation::MadeContent() {
    static const std::string folder = InstalledOr("made", QUIB_MADE_CONTENT);
    return folder;
}

const std::string& Installation::Fonts() {
    static const std::string folder = InstalledOr("fonts", QUIB_FONTS);
    return folder;
}

}  // namespace engine
