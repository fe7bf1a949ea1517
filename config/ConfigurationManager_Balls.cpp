// Balls and the bonuses of their categories.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseBallPropertiesList() {}

void ConfigurationManager::ParseBallsBonusDictionary() {}
