// Stadiums, their scenes and their weather.
#include "config/ConfigurationManager.h"
#include "stage/StadiumConfiguration.h"

void ConfigurationManager::ParseWeatherFallbacks() {}

std::vector<std::shared_ptr<StadiumConfiguration>> ConfigurationManager::ParseStadiumConfigs() {
    return {};
}
