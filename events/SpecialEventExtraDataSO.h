#pragma once
#include <memory>

namespace engine {
class Sprite;
}

// The pictures that come with a special event.
struct SpecialEventExtraDataSO {
    std::shared_ptr<const engine::Sprite> ticket, cupSprite;
};
