#pragma once
// Keeps other renderers looking like the one on the same object, with copies of its materials.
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
    void OnMaterialChanged();  // copies again; where this renderer's slot is empty, the others keep theirs

private:
    engine::Ref<engine::Renderer> myRenderer_;
};

// Keeps materials loaded as long as its scene exists.
class MaterialHolder : public engine::Component {
public:
    std::vector<std::shared_ptr<engine::Material>> Materials;
};
