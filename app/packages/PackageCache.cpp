#include "app/packages/PackageCache.h"

#include <filesystem>

#include "engine/base/Bytes.h"
#include "engine/base/Text.h"
#include "engine/storage/Files.h"
#include "engine/storage/Zip.h"

using namespace engine;

static std::string CacheRoot() {
    return Files::DataPath("packages");
}

static std::string VersionsOf(const std::string& url) {
    return Str(CacheRoot(), "/", Md5Text(url));
}

std::string PackageCache::FolderOf(const std::string& url, const std::string& hash) {
    return Str(VersionsOf(url), "/", hash);
}

bool PackageCache::Has(const std::string& url, const std::string& hash) {
    return !hash.empty() && Files::IsFolder(FolderOf(url, hash));
}

bool PackageCache::Store(const std::string& url, const std::string& hash, std::string_view archive) {
    const std::string unpacked = VersionsOf(url) + ".new";
    Files::DeleteTree(unpacked);
    bool stored = Files::MakeFolder(unpacked) && Unzip(archive, unpacked);
    if (stored) {
        Files::DeleteTree(VersionsOf(url));
        stored = Files::MakeFolder(VersionsOf(url)) && Files::Move(unpacked, FolderOf(url, hash));
    }
    Files::DeleteTree(unpacked);
    return stored;
}

int64_t PackageCache::SpaceOccupied() {
    int64_t bytes = 0;
    std::error_code ignored;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(CacheRoot(), ignored))
        if (entry.is_regular_file(ignored)) bytes += static_cast<int64_t>(entry.file_size(ignored));
    return bytes;
}
