#pragma once
// One piece of a footballer, next to his skeleton. Its colour and textures are set on its own copy of the material:
//
//     <object name="Shirt"><FigurePiece mesh="man/Shirt" materials="Shirt" color="#D8323C"/></object>
#include "engine/draw/SkinnedMeshRenderer.h"

namespace engine {
class Texture;
}

class FigurePiece : public engine::SkinnedMeshRenderer {
public:
    using Picture = std::shared_ptr<engine::Texture>;

    engine::Color GetColor() const;
    void SetColor(const engine::Color& color);
    Picture GetTexture() const;  // the colour tints it
    void SetTexture(const Picture& texture);
    Picture Print() const;  // lies over both, in its own colours
    void SetPrint(const Picture& print);
};
