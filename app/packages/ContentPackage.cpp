#include "app/packages/ContentPackage.h"

#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/storage/Files.h"

using namespace engine;

static void ListAssets(const std::string& folder, const std::string& prefix, std::vector<std::string>& paths) {
    for (const std::string& file : Files::ListFiles(folder)) paths.push_back(prefix + file);
    for (const std::string& inner : Files::ListFolders(folder))
        ListAssets(Str(folder, "/", inner), Str(prefix, inner, "/"), paths);
}

static std::string AssetName(std::string_view path) {
    std::string_view file = path.substr(path.rfind('/') + 1);
    return std::string(file.substr(0, file.rfind('.')));
}

static bool ReadAsset(const std::string& folder, const std::string& path, PackageAsset& asset) {
    constexpr int kLongestSide = 4096;
    asset = {.name = AssetName(path), .path = path};
    std::string problem;
    bool isPicture = Lower(path).ends_with(".png") || Lower(path).ends_with(".jpg");
    if (Files::Read(Str(folder, "/", path), asset.text, &problem)) {
        if (!isPicture) return true;
        if (Image image = Image::Decode(std::exchange(asset.text, {}), kLongestSide, &problem); !image.IsEmpty()) {
            const Texture::Options options{.filter = Texture::Filter::Smooth, .mipmaps = Texture::kAllSizes};
            asset.sprite = Sprite::Whole(std::make_shared<Texture>(asset.name, std::move(image), options));
            return true;
        }
    }
    Log::Warning(Str("[Packages] ", path, " can't be read: ", problem));
    return false;
}

ContentPackage::ContentPackage(std::string name, std::string folder)
    : name_(std::move(name)), folder_(std::move(folder)) {
    ListAssets(folder_, "", paths_);
}

ContentPackage::Assets ContentPackage::LoadAllAssets() const {
    Assets assets;
    for (const std::string& path : paths_)
        if (!ReadAsset(folder_, path, assets.emplace_back())) assets.pop_back();
    return assets;
}

std::shared_ptr<const PackageAsset> ContentPackage::LoadAsset(std::string_view name) const {
    auto asset = std::make_shared<PackageAsset>();
    for (const std::string& path : paths_)
        if ((path == name || AssetName(path) == name) && ReadAsset(folder_, path, *asset)) return asset;
    return nullptr;
}
