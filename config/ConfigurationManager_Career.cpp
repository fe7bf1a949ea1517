// The career map.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseCareer() {}

void ConfigurationManager::ParseCareerSnapsPackages() {}
