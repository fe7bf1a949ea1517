#pragma once
// The packages that the device has, unpacked in the data folder: one version for each address.
#include <cstdint>
#include <string>
#include <string_view>

class PackageCache {
public:
    static std::string FolderOf(const std::string& url, const std::string& hash);
    static bool Has(const std::string& url, const std::string& hash);
    // Unpacks the whole archive or nothing. False if it can't be unpacked.
    static bool Store(const std::string& url, const std::string& hash, std::string_view archive);
    static int64_t SpaceOccupied();  // bytes
};
