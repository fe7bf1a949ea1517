#include "app/DynamicImageCacher.h"

DESCRIBE(DynamicImageCacher) {}

std::shared_ptr<const engine::Sprite> DynamicImageCacher::GetLoadedSprite(std::string_view id) const {
    for (const SpriteIdentifier& entry : allSprites)
        if (!id.empty() && entry.id == id) return entry.sprite;
    return nullptr;
}

std::shared_ptr<engine::Texture> DynamicImageCacher::GetLoadedTexture(std::string_view id) const {
    for (const TextureIdentifier& entry : allTextures)
        if (!id.empty() && entry.id == id) return entry.texture;
    return nullptr;
}
