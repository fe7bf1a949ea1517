#pragma once
// More pictures and texts of a special event, in a content package of their own.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {
class SceneObject;
class Sprite;
}  // namespace engine

struct SpecialEventExtraDataSO {
    using Picture = std::shared_ptr<const engine::Sprite>;
    struct SpritesWithId {
        std::string id;
        Picture sprite;
    };
    struct LocalizationId {
        std::string id, localizationId;
    };

    Picture cupSprite, logoMask, banner, ticket;
    std::vector<SpritesWithId> otherSprites;
    std::vector<LocalizationId> localizationIds;
    engine::Ref<engine::SceneObject> endPageDownfallEffect, endPageCupEffect;  // templates with particles

    std::string GetLocalizationById(std::string_view id) const;  // a text key; empty: none
    Picture GetSpriteById(std::string_view id) const;            // or nullptr
};
