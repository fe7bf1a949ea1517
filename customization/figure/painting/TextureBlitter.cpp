#include "customization/figure/painting/TextureBlitter.h"

#include "engine/draw/gpu/Blit.h"
#include "engine/draw/RenderTexture.h"

void TextureBlitter::Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                          const engine::Material* customMaterial, bool discardPreviousBlits) {
    Blit(renderTexture, customTexture, std::nullopt, std::nullopt, customMaterial, discardPreviousBlits);
}

void TextureBlitter::Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                          const engine::Rect& srcRect, const engine::Material* customMaterial,
                          bool discardPreviousBlits) {
    Blit(renderTexture, customTexture, std::nullopt, srcRect, customMaterial, discardPreviousBlits);
}

void TextureBlitter::Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                          std::optional<engine::Rect> destRect, std::optional<engine::Rect> srcRect,
                          const engine::Material* customMaterial, bool discardPreviousBlits) {
    if (!renderTexture) return;
    if (discardPreviousBlits) DiscardBlits(renderTexture);
    const engine::Rect whole{0, 0, 1, 1};
    engine::Blit(*renderTexture, customTexture, destRect.value_or(whole), srcRect.value_or(whole), customMaterial);
}

void TextureBlitter::DiscardBlits(engine::RenderTexture* renderTexture) {
    if (renderTexture) renderTexture->Clear();
}
