// The sections of the shop.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseShopSections() {}
