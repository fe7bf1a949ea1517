#include "match/ChatManager.h"

#include <algorithm>

#include "app/GameManager.h"
#include "config/ConfigurationManager.h"
#include "localbackend/match/FakeServer.h"
#include "match/clock/TurnManager.h"
#include "net/ServerConnection.h"
#include "protocol/chat_message_notification.h"
#include "social/chat/BotChatAI.h"
#include "social/friends/PlayWithFriendsManager.h"

DESCRIBE(ChatManager) {}

namespace {

// Each category has consecutive ids, and names numbered from 1.
struct ChatRun {
    ChatManager::ChatCategories category;
    const char* name;
    int first, last;
};
constexpr ChatRun kChatRuns[] = {
    {ChatManager::chat_fk, "chat_fk_", ChatManager::chat_fk_1, ChatManager::chat_fk_6},
    {ChatManager::chat_sr, "chat_sr_", ChatManager::chat_sr_1, ChatManager::chat_sr_6},
    {ChatManager::emoticon, "emoticon_", ChatManager::emoticon_1, ChatManager::emoticon_5}};

bool OpponentIsFriend() {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    return friends && friends->IsFriend(TurnManager::Instance()->RealOpponentId());
}

}  // namespace

std::string ChatManager::NameOf(int chatId) {
    for (const ChatRun& run : kChatRuns)
        if (chatId >= run.first && chatId <= run.last) return engine::Str(run.name, chatId - run.first + 1);
    return "";
}

int ChatManager::IdOf(const std::string& name) {
    for (const ChatRun& run : kChatRuns)
        for (int id = run.first; id <= run.last; ++id)
            if (NameOf(id) == name) return id;
    return invalid;
}

ChatManager::ChatCategories ChatManager::CategoryOf(int chatId) {
    if (chatId >= emoticon_1) return emoticon;
    return GameManager::Instance()->CurrentGameplay() == GameplayTypes::Penaltykick ? chat_fk : chat_sr;
}

std::vector<std::string> ChatManager::GetPhrasesList(ChatCategories category) {
    std::vector<std::string> names;
    for (const ChatRun& run : kChatRuns)
        for (int id = run.first; run.category == category && id <= run.last; ++id) names.push_back(NameOf(id));
    return names;
}

void ChatManager::RefreshActiveFlags() {
    *chatOnlyForFriends = ConfigurationManager::Instance()->MiniChatEnabledForFriendsOnly();
    *noDerisionFilterActive = ConfigurationManager::Instance()->NoDerisionChatEnabled();
}

int ChatManager::GetFilteredChatId(int receivedChatId) {
    if (!*noDerisionFilterActive || ServerConnection::Instance()->CurrentEndGameStatus.GetGameWon() ||
        OpponentIsFriend())
        return receivedChatId;
    const bool mocks = std::ranges::count(ConfigurationManager::Instance()->NoDerisionChat(), receivedChatId) > 0;
    return mocks ? invalid : receivedChatId;
}

// --- The bot

void ChatManager::InitializeRewardChat() {
    *LOCAL_CHAT_ENABLED = !*chatOnlyForFriends || OpponentIsFriend();
    botChatAI_ = nullptr;  // stops the bot of an earlier match
    if (!*LOCAL_CHAT_ENABLED || !*GameManager::BotEnabled || FakeServer::Instance()->firstMatchAfterTutorial) return;
    rematchPlayerRequested_ = false;
    botChatAI_ = Owner().Get<BotChatAI>() ? Owner().Get<BotChatAI>() : Owner().AddComponent<BotChatAI>();
    botChatAI_->Initialize();
}

void ChatManager::NotifyBotChat(int chatMessage) {
    if (!botChatAI_) return;
    botChatAI_->SetLastPlayerMessage(chatMessage);
    botChatAI_->SetResponseTimer();
}

void ChatManager::OnFrame() {
    if (ChatActive) UpdateBotChat();
}

void ChatManager::UpdateBotChat() {
    if (rematchPlayerRequested_ || !botChatAI_ || !botChatAI_->CanBotChat()) return;
    ServerConnection& server = *ServerConnection::Instance();
    if (const auto message = botChatAI_->GetChatMessage(GameManager::Instance()->CurrentGameplay(),
                                                        !server.CurrentEndGameStatus.GetGameWon()))
        server.OnBotChat(*message);
}
