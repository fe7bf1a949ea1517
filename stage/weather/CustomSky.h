#pragma once
// Tells the weather which colour lies behind everything in this stadium.
#include <vector>

#include "engine/scene/Component.h"
#include "stage/weather/types.h"

class CustomSky : public engine::Component {
public:
    std::vector<SkyColorByWeather> weatherSkyColors;

    void OnEnable() override;
};
