// Special events.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseSpecialEvents() {}
