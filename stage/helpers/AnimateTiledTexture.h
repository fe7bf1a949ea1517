#pragma once
// Runs through the tiles of a texture, row by row.
#include <memory>
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Material;
}

class AnimateTiledTexture : public engine::Component {
public:
    int uvTieX = 2, uvTieY = 2;  // tiles across and down
    float fps = 10;
    std::string textureName = "_MainTex";
    std::shared_ptr<engine::Material> mat;  // nullptr: its renderer's shared material

    void OnStart() override;
    void OnFrame() override;

private:
    int lastIndex_ = -1;
    int nextTile_ = 0;
};
