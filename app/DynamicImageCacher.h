#pragma once
// Pictures that came while the game runs, by id.
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"

namespace engine {
class Sprite;
}

class DynamicImageCacher : public Manager<DynamicImageCacher> {
public:
    struct SpriteIdentifier {
        std::string id;
        std::shared_ptr<const engine::Sprite> sprite;
    };

    std::vector<SpriteIdentifier> allSprites;

    std::shared_ptr<const engine::Sprite> GetLoadedSprite(std::string_view id) const;  // the first of that id, or none
};
