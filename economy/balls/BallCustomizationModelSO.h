#pragma once
#include <memory>

#include "customization/types.h"
#include "engine/base/Math.h"

namespace engine {
class Material;
class Sprite;
class Texture;
}  // namespace engine

// The design of a ball, which CharacterCustomizationManager finds by the ball's tag.
struct BallCustomizationModelSO {
    std::shared_ptr<engine::Material> material;
    std::shared_ptr<engine::Texture> mainTexture, normal;
    engine::Color tint = engine::Color::White(), specular = engine::Color::White();
    EquipmentUIGroups UIGroup = EquipmentUIGroups::misc;
    engine::Vector3 UiCustomRotation;  // degrees, in menus
    std::shared_ptr<const engine::Sprite> EquipIcon, EquipIconTint;
    engine::Color EquipIconTintColor = engine::Color::White();
};
