#include "stage/weather/CustomSky.h"

#include "engine/scene/Type.h"
#include "stage/weather/WeatherManager.h"

DESCRIBE_RECORD(SkyColorByWeather) {
    FIELDS(color, weather);
}

DESCRIBE(CustomSky) {
    FIELDS(weatherSkyColors);
}

void CustomSky::OnEnable() {
    if (WeatherManager* weather = WeatherManager::Instance()) weather->SetupSkyColors(weatherSkyColors);
}
