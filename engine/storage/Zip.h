#pragma once
#include <string>
#include <string_view>

namespace engine {

// Unpacks a zip archive into a folder, over what is there. Refuses entries that would land outside of it, and archives
// that hold more than 256 MB or 10,000 files.
bool Unzip(std::string_view archive, const std::string& folder, std::string* error = nullptr);

}  // namespace engine
