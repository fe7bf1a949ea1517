#pragma once
#include <string>
#include <string_view>

namespace engine {

// Unpacks a zip archive into a folder, and overwrites files there. Refuses entries that would lie outside of the
// folder, and archives with more than 256 MB or 10,000 files.
bool Unzip(std::string_view archive, const std::string& folder, std::string* error = nullptr);

}  // namespace engine
