// Tuning of the match.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseSkills() {}

void ConfigurationManager::ParseTargets() {}

void ConfigurationManager::ParseAISkills() {}

void ConfigurationManager::ParseWalls() {}
