#pragma once
// What the bot says after a match. Won and lost are seen from the bot.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class BotChatAI : public engine::Component {
public:
    using ChatIDs = std::vector<int>;

    static inline engine::PerRun<int> botChatProb;  // per cent; twice that for a reply
    static inline engine::PerRun<ChatIDs> wonEmoticons, wonPhrasesFK, wonPhrasesSR;
    static inline engine::PerRun<ChatIDs> loseEmoticons, losePhrasesFK, losePhrasesSR;
};
