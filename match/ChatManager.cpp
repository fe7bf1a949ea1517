#include "match/ChatManager.h"

DESCRIBE(ChatManager) {}

void ChatManager::OnFrame() {}
