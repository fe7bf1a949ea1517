#pragma once
#include <vector>

struct AssetBundlePackState;
namespace engine {
class SceneObject;
}

// The XML files of a loaded package as templates, in the package's order. Its pictures get the names
// "packages/PACKAGE/NAME".
std::vector<engine::SceneObject*> ObjectsOfPackage(const AssetBundlePackState& pack);
