// Tiers.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseCostAndWinningsList() {}

void ConfigurationManager::UpdateTiersData() {}
