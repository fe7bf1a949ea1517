#include "social/chat/UIChat.h"

#include <algorithm>

#include "customization/equipment/CharacterCustomizationHandler.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "match/ChatManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(UIChat) {
    FIELDS(character, myCamera, Chats, Emoticons, ChatText, EmoticonsIcon, lean);
}

engine::RectTransform& UIChat::MyRectTransform() const {
    return *engine::RectTransform::Of(Owner());
}

engine::Canvas& UIChat::MyCanvas() const {
    return *Owner().GetAbove<engine::Canvas>();
}

void UIChat::Clear() {
    Show(Chats, false);
    Show(Emoticons, false);
}

void UIChat::SetPositionBaloons() {
    if (!character || !myCamera) return;
    const engine::Vector3 head = myCamera->WorldToScreen(character->GetHead3DPosition());
    MyRectTransform().SetAnchoredPosition(engine::Vector2(head.x, head.y) / MyCanvas().ScaleFactor() +
                                          engine::Vector2(0, 50));
    KeepOnScreen(Chats);
    KeepOnScreen(Emoticons);
}

void UIChat::KeepOnScreen(engine::SceneObject* balloon) const {
    constexpr float kMargin = 12, kCorner = 36;  // kCorner: how far the tip stays from the balloon's ends
    if (!balloon || !balloon->IsActive()) return;
    engine::RectTransform& place = *engine::RectTransform::Of(*balloon);
    const float head = MyRectTransform().AnchoredPosition().x, half = place.Width() / 2;
    const float right = MyRectTransform().ParentRect()->Width() - kMargin - half - head;
    const float x = std::max(std::min(lean * half, right), kMargin + half - head);
    place.SetAnchoredX(x);
    engine::RectTransform::Of(*balloon->FindChild("Tip"))->SetAnchoredX(std::clamp(-x, kCorner - half, half - kCorner));
}

void UIChat::OnLateFrame() {
    for (const auto& balloon : {Chats, Emoticons})
        if (balloon && balloon->IsActive()) return SetPositionBaloons();
}

void UIChat::Chat(int chatId) {
    const std::string name = ChatManager::NameOf(chatId);
    if (name.empty()) return;
    SetPositionBaloons();
    Clear();
    const bool isEmoticon = ChatManager::CategoryOf(chatId) == ChatManager::emoticon;
    if (isEmoticon) {
        EmoticonsIcon->SetSprite(UIData::Get()->GetEmoticon(name));
        EmoticonsIcon->SetNativeSize();
    } else {
        ChatText->SetKey(*ChatManager::chatForSpecificGameplay ? name : engine::Replace(name, "sr", "fk"));
    }
    engine::SceneObject& balloon = isEmoticon ? *Emoticons : *Chats;
    balloon.SetActive(true);
    balloon.Get<engine::ClipPlayer>()->Play();
}
