// The lucky shot.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseLuckyShotData() {}

void ConfigurationManager::ParseLuckyShotPrize() {}
