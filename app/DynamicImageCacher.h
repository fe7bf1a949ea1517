#pragma once
// Pictures that came while the game runs, by id.
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"

namespace engine {
class Sprite;
class Texture;
}  // namespace engine

class DynamicImageCacher : public Manager<DynamicImageCacher> {
public:
    struct SpriteIdentifier {
        std::string id;
        std::shared_ptr<const engine::Sprite> sprite;
    };

    struct TextureIdentifier {
        std::string id;
        std::shared_ptr<engine::Texture> texture;
    };

    std::vector<SpriteIdentifier> allSprites;
    std::vector<TextureIdentifier> allTextures;

    std::shared_ptr<const engine::Sprite> GetLoadedSprite(std::string_view id) const;  // the first of that id, or none
    std::shared_ptr<engine::Texture> GetLoadedTexture(std::string_view id) const;
};
