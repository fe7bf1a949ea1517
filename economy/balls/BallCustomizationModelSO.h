#pragma once
// The look of a ball. Its object has the ball's tag as its name. The built-in looks are rows of
// content/figures/wardrobe.table.
#include <memory>

#include "customization/types.h"
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Material;
class Sprite;
class Texture;
}  // namespace engine

struct BallCustomizationModelSO : engine::Component {
    using Picture = std::shared_ptr<const engine::Sprite>;

    std::shared_ptr<engine::Material> material;
    std::shared_ptr<engine::Texture> mainTexture, normal;
    engine::Color tint, specular;
    EquipmentUIGroups UIGroup = EquipmentUIGroups::skins;
    engine::Vector3 UiCustomRotation;  // degrees, in menus

    Picture equipIcon;  // a drawn one; else IconStudio takes a picture of the ball
    Picture EquipIcon() const;
    bool HasIcon() const { return equipIcon || mainTexture; }  // also true before the icon has been made
    Picture EquipIconTint;
    engine::Color EquipIconTintColor;

    void ApplyTo(engine::Material& ball) const;  // textures and colours
};
