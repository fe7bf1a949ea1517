#pragma once
// Draws a texture through a material into a render texture. Without a target nothing happens. `destRect` goes from 0 to
// 1 and starts at the target's top left; `srcRect` is in texture coordinates. Without a rectangle, the whole is meant.
#include <memory>
#include <optional>

#include "engine/base/Math.h"

namespace engine {
class Material;
class RenderTexture;
class Texture;
}  // namespace engine

class TextureBlitter {
public:
    static void Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                     const engine::Material* customMaterial, bool discardPreviousBlits);
    static void Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                     const engine::Rect& srcRect, const engine::Material* customMaterial, bool discardPreviousBlits);
    static void Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                     std::optional<engine::Rect> destRect, std::optional<engine::Rect> srcRect,
                     const engine::Material* customMaterial, bool discardPreviousBlits);
    static void DiscardBlits(engine::RenderTexture* renderTexture);  // it is clear afterwards
};
