#pragma once
// A row of the inbox. Of its three buttons, it shows the one that answers its entry.
#include "social/gifts/UIGiftData.h"
#include "social/gifts/UIGiftFriendItem.h"

class RtlTextEx;
class UIPlayWithFriendsInboxSection;
namespace engine {
class Button;
class ClipPlayer;
}  // namespace engine

class UIGiftRequestItem : public UIGiftFriendItem {
public:
    // Set by the template
    engine::Ref<engine::ClipPlayer> anim;  // its one clip takes the row away
    engine::Ref<RtlTextEx> tfDescr;
    engine::Ref<engine::Text> tfAcceptBtnLabel, tfAcceptAndReturnBtnLabel, tfSendBtnLabel;
    engine::Ref<engine::Button> btAccept, btAcceptAndReturn, btSend;
    engine::Ref<engine::SceneObject> cashIco;  // a child of the description

    void Setup(const UIGiftData& data, UIPlayWithFriendsInboxSection* section);
    const UIGiftData& Entry() const { return uiGiftData_; }
    bool IsAcceptAndReturn() const { return uiGiftData_.giftType == UIGiftData::GiftType::GIFT_TO_ACCEPT_AND_RETURN; }
    bool IsGiftRequest() const { return uiGiftData_.giftType == UIGiftData::GiftType::GIFT_TO_SEND; }
    bool IsGiftSuggestionRequest() const { return uiGiftData_.giftData.IsSuggestedGift; }

    bool IsAnswered() const;  // its button, or the one for all entries, was pressed
    void OnRequestSuccess();  // for a gift that is returned, the first call shows "sent", the second "accepted"
    void OnAcceptAll() { SetButtonsUsable(false); }
    void OnFacebookRequestFailure() { SetButtonsUsable(true); }
    void StartExitAnim();

    void Signal_OnAcceptRelease() { Answer(*btAccept); }
    void Signal_OnAcceptAndReturnRelease() { Answer(*btAcceptAndReturn); }
    void Signal_OnSendRelease() { Answer(*btSend); }

    void OnFrame() override;

private:
    void ShowDescription();
    void ShowAvatar();
    void SetButtonsUsable(bool usable);
    void ResetExitAnim();
    void Answer(engine::Button& button);

    UIGiftData uiGiftData_;
    engine::Ref<UIPlayWithFriendsInboxSection> section_;
    bool animating_ = false, requestAccepted_ = false;
};
