#include "social/chat/UIChatBaloon.h"

#include "engine/ui/Text.h"
#include "match/ChatManager.h"
#include "net/ServerConnection.h"
#include "social/chat/UIChatMenu.h"

DESCRIBE(UIChatBaloon) {
    FIELDS(ChatID, BalloonText);
    METHODS(OnBalloonClick);
}

void UIChatBaloon::SetText() {
    if (BalloonText) BalloonText->SetKey(ChatManager::NameOf(ChatID));
}

void UIChatBaloon::OnBalloonClick() {
    ServerConnection::Instance()->SendChat(ChatID, ChatManager::CategoryOf(ChatID));
    Owner().GetAbove<UIChatMenu>()->ShowChat(PlayerRole::Player, ChatID);
}
