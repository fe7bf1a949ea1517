#pragma once
// Content that is downloaded: a zip archive, unpacked into a folder of the cache. Each file in it is an asset.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class Sprite;
}

struct PackageAsset {
    std::string name;                              // the file name without folder and extension
    std::string path;                              // inside the package
    std::shared_ptr<const engine::Sprite> sprite;  // for a .png or .jpg: the whole picture
    std::string text;                              // the bytes of any other file
};

class ContentPackage {
public:
    using Assets = std::vector<PackageAsset>;

    ContentPackage(std::string name, std::string folder);
    const std::string& Name() const { return name_; }
    const std::string& Folder() const { return folder_; }

    // Files that can't be read are logged and left out.
    Assets LoadAllAssets() const;
    std::shared_ptr<const PackageAsset> LoadAsset(std::string_view name) const;  // by name or path; nullptr if unknown

private:
    std::string name_, folder_;
    std::vector<std::string> paths_;
};
