#pragma once
// Marks an item that is for men only, or for women only.
#include <memory>

#include "engine/scene/Component.h"

enum class CharacterFilterFlag;
namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

class GenderTokenSprite : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> SpriteRenderer;
    std::shared_ptr<const engine::Sprite> MaleOnly, FemaleOnly;

    void SetCharacter(CharacterFilterFlag character);
};
