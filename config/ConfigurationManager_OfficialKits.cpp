// Official kits.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseOfficialKits() {}
