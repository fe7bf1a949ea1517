#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "stage/weather/types.h"

namespace engine {
class Texture;
}

// The look of a stadium.
struct StadiumConfiguration {
    struct RGBMaskTintGroup {
        std::string groupTag;
        engine::Color tint1 = engine::Color::Clear(), tint2 = engine::Color::Clear(), tint3 = engine::Color::Clear();
    };

    std::string configName;
    int id = 0;
    std::string packageName;
    std::vector<RGBMaskTintGroup> tintGroups;  // of the crowd
    engine::Color particleTint;                // of the flares' smoke, of tiles, tents and the boards' edge
    std::string flagTextureId, bannerTextureId, fieldTextureId;
    engine::Rect flagUiUv;  // the part of the flag that menus show
    bool enableOptionalElements = true;
    bool isNight = false;

    // Filled in while the game runs
    std::shared_ptr<engine::Texture> smallFlagTexture, bigFlagTexture;  // for menus; for the stadium
    std::shared_ptr<engine::Texture> bannerTexture, FieldTexture;
    WeatherType weatherCondition = WeatherType::Sunny;  // chosen by the career's map
};
