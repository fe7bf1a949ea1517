#include "social/chat/UIChatMenu.h"

#include <algorithm>

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/UIImage.h"
#include "match/ChatManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/MatchFacts.h"
#include "screens/match/results/UIRewardPage.h"
#include "social/chat/UIChat.h"
#include "social/chat/UIChatBaloon.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIChatMenu) {
    FIELDS(ChatRoot, pagePrefab, balloonPrefab, pointPrefab, chatPointsRoot, chatScrollerController,
           chatScrollerContentTransform, emoticons, playerChatGo, opponentChatGo, ChatMenuGo, btShowChat);
    METHODS(OnChatShowClick, OnChatHideClick, Signal_OnChatScrollerItemChanged);
}

void UIChatMenu::OnCreate() {
    if (!UIRoot::Instance()->HasNotch()) return;
    for (const UIChat* balloon : {playerChatGo, opponentChatGo})
        balloon->MyRectTransform().SetAnchoredY(balloon->MyRectTransform().AnchoredPosition().y - 40);
}

void UIChatMenu::Setup(bool forceChatOff) {
    Show(ChatRoot, *ChatManager::LOCAL_CHAT_ENABLED);
    SetActiveChatElements(false);
    if (forceChatOff || !*ChatManager::LOCAL_CHAT_ENABLED ||
        !MatchFacts::IsTutorialDone(TutorialStates::OpenTimedBagsTutorial))
        return;
    for (UIChat* balloon : {playerChatGo, opponentChatGo}) {
        Show(balloon, true);
        balloon->Clear();
    }
}

void UIChatMenu::SetActiveChatElements(bool active) {
    Show(ChatMenuGo, active);
    Show(btShowChat, active);
    Show(playerChatGo, active);
    Show(opponentChatGo, active);
}

void UIChatMenu::SetChatButtonActive(bool active) {
    Show(btShowChat, active && *ChatManager::LOCAL_CHAT_ENABLED);
}

// --- The menu

void UIChatMenu::OnChatShowClick() {
    if (!*ChatManager::LOCAL_CHAT_ENABLED) return;
    UISound::Click();
    ShowAnew(ChatMenuGo);
    Show(btShowChat, false);

    const std::vector<std::string> phrases =
        ChatManager::GetPhrasesList(ChatManager::CategoryOf(ChatManager::chat_fk_1));
    if (baloons_.empty()) CreateBalloons(phrases.size());
    for (size_t i = 0; i < std::min(phrases.size(), baloons_.size()); ++i) {
        baloons_[i]->ChatID = ChatManager::IdOf(phrases[i]);
        baloons_[i]->SetText();
    }
    for (int id = ChatManager::emoticon_1; engine::UIImage * face : emoticons) {
        face->SetSprite(UIData::Get()->GetEmoticon(ChatManager::NameOf(id++)));
        face->SetNativeSize();
    }
}

// Three to a page, and two pages in view.
void UIChatMenu::CreateBalloons(size_t count) {
    auto add = [](const Object& original, engine::SceneObject* parent, const char* name, size_t number) {
        engine::SceneObject* copy = engine::World::Clone(*original, parent);
        copy->SetName(engine::Str(name, number));
        return copy;
    };
    size_t pages = 0;
    engine::SceneObject* page = nullptr;
    for (size_t i = 0; i < count; ++i) {
        if (i % 3 == 0) {
            if (pages > 0) add(pointPrefab, chatPointsRoot, "chatPoint_", pages);
            page = add(pagePrefab, chatScrollerContentTransform, "chatBox_", ++pages);
        }
        baloons_.emplace_back(add(balloonPrefab, page, "ChatBalloon_", i)->Get<UIChatBaloon>());
    }
    chatScrollerController->Init(-1, -1);
    chatScrollerController->SetupMinMaxDragIdx(0, std::max(static_cast<float>(pages) - 2, 0.0f));
    chatScrollerController->SetScrollActualItemIdx(0);
    Show(chatPointsRoot, pages > 2);
    UpdateChatPoints(0);
}

void UIChatMenu::UpdateChatPoints(int index) {
    for (int i = 0; i < chatPointsRoot->ChildCount(); ++i) {
        Show(chatPointsRoot->Child(i)->FindChild("on"), i == index);
        Show(chatPointsRoot->Child(i)->FindChild("off"), i != index);
    }
}

void UIChatMenu::OnChatHideClick() {
    if (!*ChatManager::LOCAL_CHAT_ENABLED) return;
    UISound::Click();
    ChatMenuGo->Get<engine::ClipPlayer>()->Play("ChatMenuLeaves");  // the clip also hides it
    Show(btShowChat, true);
}

// --- Showing a phrase

void UIChatMenu::ShowChat(PlayerRole role, int chatId) {
    if (!*ChatManager::LOCAL_CHAT_ENABLED) return;
    if (role != PlayerRole::Player) {
        UISound::Play("baloon_rematch_yes");
        return opponentChatGo->Chat(ChatManager::GetFilteredChatId(chatId));
    }
    UISound::Play("baloon_want_to_play");
    Show(Owner().GetAbove<UIRewardPage>()->balloonPlayerRematch, false);  // it is at the same position
    playerChatGo->Chat(chatId);
    OnChatHideClick();
}
