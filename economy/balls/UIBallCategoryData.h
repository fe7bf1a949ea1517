#pragma once
#include <memory>

#include "economy/types.h"
#include "engine/base/Math.h"

namespace engine {
class Sprite;
}

// How the balls of a category look in menus (BallsManager::UIBallCategoryData).
struct UIBallCategoryData {
    using Picture = std::shared_ptr<const engine::Sprite>;

    BallCategory category = BallCategory::common;
    engine::Color outlineColor, barsColor, gradientColor;
    engine::Color skillBarColor, skillBarOutlineColor, skillBarItemColor, skillBarItemActiveColor;
    engine::Color skillBarItemUpgradeColor, backgroundColor, expOutlineColor, nameColor;
    Picture backgroundIcon, addedBgSprite;
    Picture disabledIcon;  // of a ball whose own picture isn't loaded
    bool showExtraBackground = false, showSkillOutline = false;
};
