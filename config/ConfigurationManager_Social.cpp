// Gifts, invitations, rating and chat.
#include "config/ConfigurationManager.h"

void ConfigurationManager::ParseSocialList() {}

void ConfigurationManager::ParseBotChat() {}
