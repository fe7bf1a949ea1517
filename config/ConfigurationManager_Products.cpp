// Products, upgrades, placeholders and packs.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseOtherProductsList() {}

void ConfigurationManager::ParseProductsList() {}

void ConfigurationManager::ParseProductsPlaceholder() {}

void ConfigurationManager::ParseExtraProductslList() {}
