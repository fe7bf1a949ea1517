#include "stage/personalization/StadiumTexturesLocalLoader.h"

#include <algorithm>

#include "app/packages/DynamicImageCacher.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "stage/personalization/StadiumPersonalization.h"

using engine::Texture;

// Ids that some configurations use, and the picture that they mean.
static constexpr std::pair<const char*, const char*> TextureIdAliases[] = {{"Flag_Uk", "Flag_England"},
                                                                           {"Banners_Uk", "Banners_England"}};

std::shared_ptr<Texture> StadiumTexturesLocalLoader::GetTexture(std::string_view textureId) {
    if (textureId.empty()) return nullptr;
    EnsureInitialized();
    auto found = CacheById->find(textureId);
    return found == CacheById->end() ? nullptr : found->second;
}

void StadiumTexturesLocalLoader::EnsureRegistered() {
    EnsureInitialized();
    RegisterWithDynamicImageCacher();
    if (StadiumPersonalization* looks = StadiumPersonalization::Get()) looks->RefreshAllConfigurationTextures();
}

// This reads no file: a texture's file is read when it is first drawn.
void StadiumTexturesLocalLoader::EnsureInitialized() {
    if (std::exchange(*initialized, true)) return;
    for (const std::string& name : engine::Sprite::NamesIn(ResourcesPath)) RegisterTexture(Texture::Find(name));
}

void StadiumTexturesLocalLoader::RegisterTexture(const std::shared_ptr<Texture>& texture) {
    if (!texture || texture->Name().empty()) return;
    const std::string id = texture->Name().substr(texture->Name().find_last_of("/.") + 1);
    (*CacheById)[id] = texture;
    for (const auto& [alias, meant] : TextureIdAliases)
        if (id == meant) (*CacheById)[alias] = texture;
}

void StadiumTexturesLocalLoader::RegisterWithDynamicImageCacher() {
    DynamicImageCacher* cacher = DynamicImageCacher::Get();
    if (!cacher) return;
    for (const auto& [id, texture] : *CacheById) {
        auto known = std::ranges::find(cacher->allTextures, id, &DynamicImageCacher::TextureIdentifier::id);
        if (known == cacher->allTextures.end())
            cacher->allTextures.push_back({id, texture});
        else
            known->texture = texture;
    }
}
