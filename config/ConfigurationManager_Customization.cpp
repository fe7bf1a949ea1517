// What characters can wear.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseCustomizationList() {}
