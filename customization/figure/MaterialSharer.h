#pragma once
// Keeps other renderers looking like the one beside it, with copies of its materials.
#include <memory>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

class MaterialSharer : public engine::Component {
public:
    std::vector<engine::Ref<engine::Renderer>> rendererToShareWith;

    void OnStart() override { OnMaterialChanged(); }
    void Init();
    void OnMaterialChanged();  // where its own slot is empty, the others keep what they have

private:
    engine::Ref<engine::Renderer> myRenderer_;
};

// Keeps materials loaded with its scene.
class MaterialHolder : public engine::Component {
public:
    std::vector<std::shared_ptr<engine::Material>> Materials;
};
