#pragma once
// Pictures that data and code ask for by name, wherever they lie in content/pictures.
#include <memory>
#include <string_view>

namespace engine {
class Sprite;
}

class SpriteDatabase {
public:
    static std::shared_ptr<const engine::Sprite> GetResource(std::string_view name);  // none, and an error, if unknown
};
