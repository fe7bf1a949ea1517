// Promotions, and what packs grant.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParsePom() {}

void ConfigurationManager::ParsePromoData() {}

void ConfigurationManager::ParsePromoExtraData() {}

void ConfigurationManager::ParsePromoPurchaseLimit() {}
