#include "app/DynamicImageCacher.h"

static const auto type = engine::Describe<DynamicImageCacher>("DynamicImageCacher");

std::shared_ptr<const engine::Sprite> DynamicImageCacher::GetLoadedSprite(std::string_view id) const {
    for (const SpriteIdentifier& entry : allSprites)
        if (!id.empty() && entry.id == id) return entry.sprite;
    return nullptr;
}
