#pragma once
// Draws a texture through a material into a render texture. Without a target nothing happens.
#include <memory>

namespace engine {
class Material;
class RenderTexture;
class Texture;
}  // namespace engine

class TextureBlitter {
public:
    static void Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                     const engine::Material* customMaterial, bool discardPreviousBlits);
};
