#pragma once
// What the bot says after a match. "Won" means that the bot has won.
#include <optional>
#include <vector>

#include "app/types.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "protocol/chat_message_notification.h"

class BotChatAI : public engine::Component {
public:
    using ChatIDs = std::vector<int>;
    static constexpr int maxChatResponse = 3;  // after one match

    static inline engine::PerRun<int> botChatProb;  // per cent; twice that for a reply
    static inline engine::PerRun<ChatIDs> wonEmoticons, wonPhrasesFK, wonPhrasesSR;
    static inline engine::PerRun<ChatIDs> loseEmoticons, losePhrasesFK, losePhrasesSR;

    void Initialize();        // it may speak first
    void SetResponseTimer();  // it may answer
    void SetLastPlayerMessage(int /*chatId*/) {}
    bool CanBotChat() const;
    std::optional<vazizo::chat_message_notification> GetChatMessage(GameplayTypes gameplayType, bool botWon);
    static bool IsInArray(int value, const ChatIDs& array);

private:
    void SpeakSoon(int percent, float earliest, float latest);

    double botCanChatTimer_ = -1;  // unscaled time; -1: it has nothing to say
    int chatResponse_ = 0;         // messages so far
    int previousResponse_ = -1;
};
