// Client versions and the rules of content packages.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseVersionMatrix() {}

void ConfigurationManager::InitializeClientVersionIds() {}

void ConfigurationManager::ParseAssetBundleCriteria() {}

void ConfigurationManager::ParseMaxTimeToWaitForLoadInRamOfItems() {}
