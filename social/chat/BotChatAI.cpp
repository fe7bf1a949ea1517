#include "social/chat/BotChatAI.h"

#include <algorithm>

#include "app/GameUtils.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "match/ChatManager.h"

DESCRIBE(BotChatAI) {}

void BotChatAI::Initialize() {
    botCanChatTimer_ = -1;
    chatResponse_ = 0;
    previousResponse_ = -1;
    SpeakSoon(*botChatProb, 2, 4);
}

void BotChatAI::SetResponseTimer() {
    SpeakSoon(2 * *botChatProb, 0.5f, 3);
}

void BotChatAI::SpeakSoon(int percent, float earliest, float latest) {
    engine::Random& chance = engine::Random::Shared();
    if (chance.Range(0, 100) < percent) botCanChatTimer_ = engine::Time::UnscaledNow() + chance.Range(earliest, latest);
}

bool BotChatAI::CanBotChat() const {
    return botCanChatTimer_ > 0 && engine::Time::UnscaledNow() > botCanChatTimer_;
}

std::optional<vazizo::chat_message_notification> BotChatAI::GetChatMessage(GameplayTypes gameplayType, bool botWon) {
    if (chatResponse_ >= maxChatResponse) return {};
    const bool isPhrase = engine::Random::Shared().Range(0, 100) < 51;
    const bool isFreeKicks = gameplayType == GameplayTypes::Penaltykick;
    const ChatIDs& choice = !isPhrase     ? (botWon ? *wonEmoticons : *loseEmoticons)
                            : isFreeKicks ? (botWon ? *wonPhrasesFK : *losePhrasesFK)
                                          : (botWon ? *wonPhrasesSR : *losePhrasesSR);
    if (choice.empty()) return {};
    int id = GameUtils::Random(choice);
    if (id == previousResponse_) id = GameUtils::Random(choice);
    ++chatResponse_;
    previousResponse_ = id;
    botCanChatTimer_ = -1;

    vazizo::chat_message_notification message;
    message.user_id_from = "bot";
    message.message_category = !isPhrase     ? ChatManager::emoticon
                               : isFreeKicks ? ChatManager::chat_fk
                                             : ChatManager::chat_sr;
    message.message_type = id;
    return message;
}

bool BotChatAI::IsInArray(int value, const ChatIDs& array) {
    return std::ranges::find(array, value) != array.end();
}
