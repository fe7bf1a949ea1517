// Experience levels.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseProgressionList() {}
