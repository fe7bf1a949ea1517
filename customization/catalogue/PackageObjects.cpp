#include "customization/catalogue/PackageObjects.h"

#include "app/packages/AssetBundlePackState.h"
#include "engine/base/Text.h"
#include "engine/scene/Content.h"

std::vector<engine::SceneObject*> ObjectsOfPackage(const AssetBundlePackState& pack) {
    std::vector<engine::SceneObject*> objects;
    if (!pack.assets) return objects;
    for (const PackageAsset& asset : *pack.assets) {
        if (!asset.path.ends_with(".xml")) continue;
        const std::string name = engine::Str("packages/", pack.packageName, "/", asset.name);
        if (engine::SceneObject* object = engine::Content::Template(name, asset.text)) objects.push_back(object);
    }
    return objects;
}
