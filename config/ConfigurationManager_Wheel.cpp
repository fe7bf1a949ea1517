// The wheel.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseSpinPrizes() {}

void ConfigurationManager::ParseSpinPrizesProbability() {}
