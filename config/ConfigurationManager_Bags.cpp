// Bags and timed bags.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseBagsList() {}
