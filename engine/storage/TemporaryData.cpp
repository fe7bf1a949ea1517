#include "engine/storage/TemporaryData.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <stdexcept>

#include "engine/storage/Files.h"
#include "engine/storage/Settings.h"

namespace engine {

// A folder in memory if there is one, as that is faster than a disk.
static std::string Place() {
    std::string memory = "/dev/shm";
    return access(memory.c_str(), W_OK) == 0 ? memory : std::filesystem::temp_directory_path().string();
}

TemporaryData::TemporaryData(std::string folder) : before_(Files::DataFolder()), folder_(std::move(folder)) {
    if (folder_.empty()) {
        folder_ = Place() + "/quibbleton-XXXXXX";
        if (!mkdtemp(folder_.data())) throw std::runtime_error("can't make a temporary folder like " + folder_);
    }
    Settings::RestartShared();
    Files::SetDataFolder(folder_);
}

TemporaryData::~TemporaryData() {
    Settings::RestartShared();
    Files::SetDataFolder(before_);
    Files::DeleteTree(folder_);
}

}  // namespace engine
