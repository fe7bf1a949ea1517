#include "app/packages/DynamicImageCacher.h"

#include <algorithm>

#include "stage/personalization/StadiumTexturesLocalLoader.h"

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

void DynamicImageCacher::UnloadIfPresent(std::string_view id) {
    if (auto entry = std::ranges::find(allSprites, id, &SpriteIdentifier::id); entry != allSprites.end())
        allSprites.erase(entry);
}

void DynamicImageCacher::LoadSpriteWithID(IListener& listener, const std::string& id) const {
    const auto sprite = GetLoadedSprite(id);
    sprite ? listener.OnSpriteLoaded({id, sprite}) : listener.OnSpriteLoadingFailed(id);
}

void DynamicImageCacher::LoadSpriteWithID(const std::string& id, const SpriteCallback& callback) const {
    const auto sprite = GetLoadedSprite(id);
    callback(sprite != nullptr, sprite);
}

void DynamicImageCacher::LoadTextureWithID(IListener& listener, const std::string& id) const {
    const auto texture = GetLoadedTexture(id);
    texture ? listener.OnTextureLoaded({id, texture}) : listener.OnTextureLoadingFailed(id);
}

void DynamicImageCacher::LoadTextureWithID(const std::string& id, const TextureCallback& callback) {
    auto texture = GetLoadedTexture(id);
    if (!texture && (texture = StadiumTexturesLocalLoader::GetTexture(id))) allTextures.push_back({id, texture});
    callback(texture != nullptr, texture);
}
