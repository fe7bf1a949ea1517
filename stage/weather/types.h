#pragma once
// The kinds of weather.
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"

enum class WeatherType { Sunny, Snow, Rain, Sakura, Fog };

template <>
struct engine::EnumNames<WeatherType> {
    static constexpr EnumName<WeatherType> names[] = {{"Sunny", WeatherType::Sunny},
                                                      {"Snow", WeatherType::Snow},
                                                      {"Rain", WeatherType::Rain},
                                                      {"Sakura", WeatherType::Sakura},
                                                      {"Fog", WeatherType::Fog}};
};

struct SkyColorByWeather {
    engine::Color color;
    WeatherType weather = WeatherType::Sunny;
};

// One kind of weather, and how likely it is.
struct StadiumWP {
    std::string weatherType;
    int weatherProbability = 0;  // per cent

    std::string ToString() const { return weatherType + "=" + std::to_string(weatherProbability); }
};
