#include "stage/weather/CustomSky.h"

#include "engine/scene/Type.h"
#include "stage/weather/WeatherManager.h"

static const auto skyColor = engine::DescribeRecord<SkyColorByWeather>()
                                 .Field("color", &SkyColorByWeather::color)
                                 .Field("weather", &SkyColorByWeather::weather);

static const auto type =
    engine::Describe<CustomSky>("CustomSky").Field("weatherSkyColors", &CustomSky::weatherSkyColors);

void CustomSky::OnEnable() {
    if (WeatherManager* weather = WeatherManager::Instance()) weather->SetupSkyColors(weatherSkyColors);
}
