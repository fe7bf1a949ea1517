#pragma once
// The chat of the results page: a button, the menu of phrases and emoticons that it opens, and a balloon for each side.
#include <vector>

#include "app/types.h"
#include "engine/scene/Component.h"

namespace engine {
class UIImage;
}
class ScrollerController;
class UIChat;
class UIChatBaloon;

class UIChatMenu : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;

    // Set by the scene
    Object ChatRoot;  // shown while the chat is on
    Object pagePrefab, balloonPrefab, pointPrefab;
    Object chatPointsRoot;
    engine::Ref<ScrollerController> chatScrollerController;
    Object chatScrollerContentTransform;
    std::vector<engine::Ref<engine::UIImage>> emoticons;
    engine::Ref<UIChat> playerChatGo, opponentChatGo;
    Object ChatMenuGo, btShowChat;

    void Setup(bool forceChatOff);
    void SetActiveChatElements(bool active);
    void SetChatButtonActive(bool active);
    void OnChatShowClick();
    void OnChatHideClick();
    void ShowChat(PlayerRole role, int chatId);
    void UpdateChatPoints(int index);
    void Signal_OnChatScrollerItemChanged(int index) { UpdateChatPoints(index); }

    void OnCreate() override;

private:
    void CreateBalloons(size_t count);

    std::vector<engine::Ref<UIChatBaloon>> baloons_;
};
