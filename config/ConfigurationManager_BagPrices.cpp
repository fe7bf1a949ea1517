// Bag prices that rise with purchases.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseIncrementalPrices() {}
