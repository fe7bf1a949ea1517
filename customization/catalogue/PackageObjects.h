#pragma once
#include <vector>

struct AssetBundlePackState;
namespace engine {
class SceneObject;
}

// The XML files of a loaded package as templates, in its order. They know its pictures as "packages/PACKAGE/NAME".
std::vector<engine::SceneObject*> ObjectsOfPackage(const AssetBundlePackState& pack);
