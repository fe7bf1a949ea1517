// General parameters and those of ad breaks.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseGeneralList() {}

void ConfigurationManager::ParseInterstitialsList() {}

void ConfigurationManager::ParsePromotionPopupCooldownTime() {}
