#pragma once
// Decides whether the results page offers a chat, keeps mockery from a player who has lost, and lets the bot speak.
#include <string>
#include <vector>

#include "core/Manager.h"

class BotChatAI;

class ChatManager : public Manager<ChatManager> {
public:
    enum ChatIDs {
        invalid = -1,
        chat_fk_1 = 1,
        chat_fk_2,
        chat_fk_3,
        chat_fk_4,
        chat_fk_5,
        chat_fk_6,
        chat_sr_1 = 51,
        chat_sr_2,
        chat_sr_3,
        chat_sr_4,
        chat_sr_5,
        chat_sr_6,
        emoticon_1 = 100,
        emoticon_2,
        emoticon_3,
        emoticon_4,
        emoticon_5
    };
    enum ChatCategories { chat_fk = 11, chat_sr = 22, emoticon = 33 };  // free kicks, shooting races, pictures

    static inline engine::PerRun<bool> LOCAL_CHAT_ENABLED;  // a chat is offered after this match
    static inline engine::PerRun<bool> chatOnlyForFriends;
    static inline engine::PerRun<bool> noDerisionFilterActive{true};
    static inline engine::PerRun<bool> chatForSpecificGameplay;  // else balloons always show the free kicks' phrases

    bool ChatActive = false;  // while the results page shows

    // The name is a phrase's text key or an emoticon's picture. Empty for an unknown id.
    static std::string NameOf(int chatId);
    static int IdOf(const std::string& name);
    static ChatCategories CategoryOf(int chatId);  // for phrases, by the kind of match that was played
    static std::vector<std::string> GetPhrasesList(ChatCategories category);

    static void RefreshActiveFlags();
    void InitializeRewardChat();
    void NotifyPlayerRematchRequested() { rematchPlayerRequested_ = true; }  // the bot then stops chatting
    void NotifyBotChat(int chatMessage);                                     // the player has sent this to the bot
    static int GetFilteredChatId(int receivedChatId);                        // `invalid`: must not be shown

    void OnFrame() override;

private:
    void UpdateBotChat();

    engine::Ref<BotChatAI> botChatAI_;
    bool rematchPlayerRequested_ = false;
};
