#pragma once
// The weather of matches and of the career's map.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "stage/weather/StadiumWP.h"

class WeatherManager : public engine::Component {
public:
    enum class WeatherType { Sunny, Snow, Rain, Sakura, Fog };

    static WeatherManager* Instance();  // the first one

    // Set by the configuration
    float CareerUpdateInterval = 8;                            // hours between two changes on the career's map
    engine::OrderedMap<int, std::vector<StadiumWP>> CareeWPS;  // by chapter, or special event
    int minLevel = 4;                                          // the player level from which that weather changes
    // For weather that this build doesn't know. They last for the whole run.
    static inline engine::PerRun<engine::OrderedMap<std::string, std::string>> weatherNameFallbacks;

    static WeatherType WeatherFromString(std::string_view name);  // Sunny for what nobody knows

    WeatherType GetWeatherType() const { return currentWeatherType_; }

    void OnCreate() override;

private:
    WeatherType currentWeatherType_ = WeatherType::Sunny;
};

template <>
struct engine::EnumNames<WeatherManager::WeatherType> {
    using Type = WeatherManager::WeatherType;
    static constexpr EnumName<Type> names[] = {{"Sunny", Type::Sunny},
                                               {"Snow", Type::Snow},
                                               {"Rain", Type::Rain},
                                               {"Sakura", Type::Sakura},
                                               {"Fog", Type::Fog}};
};
