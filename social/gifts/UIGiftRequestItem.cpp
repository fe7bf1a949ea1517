#include "social/gifts/UIGiftRequestItem.h"

#include <algorithm>

#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "services/platform/FacebookManager.h"
#include "social/friends/FriendRules.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/gifts/UIPlayWithFriendsInboxSection.h"
#include "ui/Press.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIGiftRequestItem, UIGiftFriendItem) {
    FIELDS(anim, tfDescr, tfAcceptBtnLabel, tfAcceptAndReturnBtnLabel, tfSendBtnLabel, btAccept, btAcceptAndReturn,
           btSend, cashIco);
    METHODS(Signal_OnAcceptRelease, Signal_OnAcceptAndReturnRelease, Signal_OnSendRelease);
}

void UIGiftRequestItem::Setup(const UIGiftData& data, UIPlayWithFriendsInboxSection* section) {
    uiGiftData_ = data;
    section_ = section;
    requestAccepted_ = animating_ = false;
    tfAcceptBtnLabel->SetText(Translate("gifting_accept"));
    tfAcceptAndReturnBtnLabel->SetText(Translate("gifting_accept_and_return"));
    tfSendBtnLabel->SetText(Translate("gifting_send"));
    SetButtonsUsable(true);
    Show(btSend, IsGiftRequest());
    Show(btAcceptAndReturn, IsAcceptAndReturn());
    Show(btAccept, !IsGiftRequest() && !IsAcceptAndReturn());

    const std::string& name = data.giftData.CoreDetails.DisplayName;
    tfUserName->SetText(data.giftData.IsFreeGift ? social::ShownName(name) : social::FirstName(name));
    ShowDescription();
    ShowAvatar();
    ResetExitAnim();
}

void UIGiftRequestItem::ShowDescription() {
    Show(cashIco, !IsGiftRequest());
    if (IsGiftRequest())
        return tfDescr->SetText(
            Translate(IsGiftSuggestionRequest() ? "gifting_needs_gift_descr" : "gifting_requested_you_gift_descr"));

    const uint64_t amount = uiGiftData_.giftData.Amount;
    tfDescr->SetText(Translate("gifting_sent_you_gift_descr", Vosk::Core::StringUtils::FormatGroupSeparator(amount)));
    // The coin stands after the text, in either reading direction.
    tfDescr->SyncLanguageLayout();  // a row is set up while it is hidden, and digits differ in width
    const float room = engine::RectTransform::Of(tfDescr->Owner())->Width(), wanted = tfDescr->PreferredSize().x;
    const float fromMiddle = std::min(wanted, room) + (wanted < room ? 22 : 18) - room / 2;
    engine::RectTransform::Of(*cashIco)->SetAnchoredX(RtlTextEx::IsCurrentLanguageRtl() ? -fromMiddle : fromMiddle);
}

void UIGiftRequestItem::ShowAvatar() {
    const GiftData& gift = uiGiftData_.giftData;
    const PlayWithFriendsManager& friends = *PlayWithFriendsManager::Instance();
    if (!gift.IsSuggestedGift || friends.IsFriend(gift.CoreDetails.Id))
        return RequestAvatar(AvatarAddress::OfPlayer(gift.CoreDetails.Id, "", AvatarAddress::Size::Small));
    FacebookUser invitable;
    friends.GetInvitable(gift.FacebookId, invitable);
    RequestAvatar(AvatarAddress::OfPicture(invitable.pictureUrl, AvatarAddress::Size::Small));
}

void UIGiftRequestItem::SetButtonsUsable(bool usable) {
    btAccept->interactable = btAcceptAndReturn->interactable = btSend->interactable = usable;
}

void UIGiftRequestItem::Answer(engine::Button& button) {
    if (!Press() || !social::ServerCanBeAsked()) return;
    const bool isTaken = UIRoot::Instance()->PlayWithFriendsPage->OnAcceptGift(UIGiftData(uiGiftData_));
    if (isTaken || &button == btAcceptAndReturn) button.interactable = false;
}

bool UIGiftRequestItem::IsAnswered() const {
    return !btAccept->interactable || !btAcceptAndReturn->interactable || !btSend->interactable;
}

void UIGiftRequestItem::OnRequestSuccess() {
    if (IsGiftRequest())
        tfSendBtnLabel->SetText(Translate("friends_button_sent"));
    else if (IsAcceptAndReturn())
        tfAcceptAndReturnBtnLabel->SetText(Translate(requestAccepted_ ? "gifting_accepted" : "friends_button_sent"));
    else
        tfAcceptBtnLabel->SetText(Translate("gifting_accepted"));
    requestAccepted_ = true;
}

void UIGiftRequestItem::ResetExitAnim() {
    anim->Stop();
    anim->Sample({}, 0);
}

void UIGiftRequestItem::StartExitAnim() {
    ResetExitAnim();
    anim->Find()->speed = 1.25f;
    anim->Play();
    animating_ = true;
    GameAudioManager::Instance()->PlaySoundDelayed("menu_player_move", 0.5f, 0.15f);
}

void UIGiftRequestItem::OnFrame() {
    if (!animating_ || anim->IsPlaying()) return;
    animating_ = false;
    section_->OnGiftRequestItemAnimEnded(*this);
}
