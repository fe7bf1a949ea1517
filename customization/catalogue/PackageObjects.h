#pragma once
#include <vector>

struct AssetBundlePackState;
namespace engine {
class SceneObject;
}

// The XML files of a loaded package as templates, in its order.
std::vector<engine::SceneObject*> ObjectsOfPackage(const AssetBundlePackState& pack);
