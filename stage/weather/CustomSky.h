#pragma once
// Gives WeatherManager this stadium's background colours, one for each weather.
#include <vector>

#include "engine/scene/Component.h"
#include "stage/weather/types.h"

class CustomSky : public engine::Component {
public:
    std::vector<SkyColorByWeather> weatherSkyColors;

    void OnEnable() override;
};
