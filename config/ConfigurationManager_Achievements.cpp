// Achievements, what is new, and the events that the server wants to hear of.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseAchievementsList() {}

void ConfigurationManager::ParseWhatsNewRules() {}

void ConfigurationManager::ParseClientEventTriggers() {}
