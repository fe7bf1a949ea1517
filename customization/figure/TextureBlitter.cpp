#include "customization/figure/TextureBlitter.h"

#include "engine/draw/Blit.h"
#include "engine/draw/RenderTexture.h"

void TextureBlitter::Blit(engine::RenderTexture* renderTexture, const std::shared_ptr<engine::Texture>& customTexture,
                          const engine::Material* customMaterial, bool discardPreviousBlits) {
    if (!renderTexture) return;
    if (discardPreviousBlits) renderTexture->Clear();
    engine::Blit(*renderTexture, customTexture, customMaterial);
}
