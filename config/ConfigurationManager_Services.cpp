// Consent, lag, languages, credits and video ads.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseLanguages() {}

void ConfigurationManager::ParseCredits() {}

void ConfigurationManager::ParseVideoAds() {}

void ConfigurationManager::ParseLagParams() {}

void ConfigurationManager::ParseGdprParams() {}
