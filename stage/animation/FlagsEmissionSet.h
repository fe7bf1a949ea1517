#pragma once
// Lets a scene's buttons and clips light up one flag, or give it another picture. Other flags with the same material
// stay as they are.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Material;
class Texture;
}  // namespace engine

class FlagsEmissionSet : public engine::Component {
public:
    float emission = 0;
    std::string materialTextName = "_Texture";
    std::vector<std::shared_ptr<engine::Texture>> textureArray;  // by the stadium's number

    void setEmission();
    void setTexture(int stadiumnumber);  // a number without a picture changes nothing

private:
    std::shared_ptr<engine::Material> OwnMaterial() const;
};
