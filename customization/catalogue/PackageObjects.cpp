#include "customization/catalogue/PackageObjects.h"

#include "app/packages/AssetBundlePackState.h"
#include "engine/base/Text.h"
#include "engine/draw/pictures/AddedPictures.h"
#include "engine/scene/Content.h"

std::vector<engine::SceneObject*> ObjectsOfPackage(const AssetBundlePackState& pack) {
    std::vector<engine::SceneObject*> objects;
    if (!pack.assets) return objects;
    const std::string folder = engine::Str("packages/", pack.packageName, "/");
    for (const PackageAsset& asset : *pack.assets)
        if (asset.sprite) engine::AddPicture(folder + asset.name, asset.sprite);
    for (const PackageAsset& asset : *pack.assets) {
        if (!asset.path.ends_with(".xml")) continue;
        if (auto* object = engine::Content::Template(folder + asset.name, asset.text)) objects.push_back(object);
    }
    return objects;
}
