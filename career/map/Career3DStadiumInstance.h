#pragma once
// One stadium on the career's map.
#include <memory>
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Material;
class Texture;
}  // namespace engine

class Career3DStadiumInstance : public engine::Component {
public:
    // A picture of its crowd, and how that is tinted.
    struct BlittableGroup {
        std::string blitGroupName;
        std::shared_ptr<engine::Material> blitMaterial;
        std::shared_ptr<engine::Texture> source, mask;
        std::string destinationTextureName;
    };
};
