#pragma once
#include <string>
#include <vector>

#include "engine/base/Math.h"

// How a stadium is dressed.
struct StadiumConfiguration {
    struct RGBMaskTintGroup {
        std::string groupTag;
        engine::Color tint1 = engine::Color::Clear(), tint2 = engine::Color::Clear(), tint3 = engine::Color::Clear();
    };

    std::string configName;
    int id = 0;
    std::string packageName;
    std::vector<RGBMaskTintGroup> tintGroups;  // of the crowd
    engine::Color particleTint;
    std::string flagTextureId, bannerTextureId, fieldTextureId;
    engine::Rect flagUiUv;  // the part of the flag that menus show
    bool enableOptionalElements = true;
};
