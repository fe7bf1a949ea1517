// The welcome bonus and daily deals.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseWelcomeBonus() {}

void ConfigurationManager::ParseDailyDealsData() {}
