#include "social/gifts/UISendGiftItem.h"

#include "app/Translate.h"
#include "engine/scene/Type.h"
#include "engine/text/TextTags.h"
#include "engine/ui/Text.h"
#include "protocol/friend_info.h"
#include "social/friends/FriendRules.h"
#include "social/gifts/UISendGiftsPanel.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/UIToggleGameObjectSwapper.h"

DESCRIBE(UISendGiftItem, UIGiftFriendItem) {
    FIELDS(check, friendUnavailableBtn, defaultLabelColor, friendUnavailableLabelColor);
    METHODS(Signal_OnSwitch, Signal_OnFriendUnavailableRelease);
}

DESCRIBE(UISendGiftCouple) {
    FIELDS(SendGiftItem1, SendGiftItem2);
}

void UISendGiftItem::Setup(const UIFriendData& friendData, bool checkOn) {
    friendData_ = friendData;
    const bool isUnavailable = friendData.friendInfo && social::IdOf(*friendData.friendInfo).empty();
    Show(check, !isUnavailable);
    Show(friendUnavailableBtn, isUnavailable);
    tfUserName->SetColor(isUnavailable ? friendUnavailableLabelColor : defaultLabelColor);
    SetCheckActive(checkOn);
    if (const auto& user = friendData.facebookUser) {
        tfUserName->SetText(engine::NeutraliseTags(user->name));
        RequestAvatar(AvatarAddress::OfPicture(user->pictureUrl, AvatarAddress::Size::Default));
        userId_ = user->id;
    } else if (friendData.friendInfo) {
        ShowFriend(*friendData.friendInfo);
    }
}

void UISendGiftItem::ShowFriend(const vazizo::friend_info& info) {
    const std::string name = info.display_name.value_or(""), id = social::IdOf(info);
    tfUserName->SetText(social::ShownName(name));
    const std::string& whose = id.empty() ? info.facebook_id : id;
    if (std::exchange(userId_, whose) != whose) RequestAvatar(AvatarAddress::OfListed(id, info.facebook_id, name));
}

void UISendGiftItem::SetCheckActive(bool value) {
    check->SetIsOn(value);
}

void UISendGiftItem::Signal_OnSwitch(bool isOn) {
    UISound::Click();
    UIRoot::Instance()->sendGiftsPanel.Object()->Get<UISendGiftsPanel>()->OnFriendCheckChanged(friendData_, isOn);
}

void UISendGiftItem::Signal_OnFriendUnavailableRelease() {
    UISound::Click();
    UIRoot::Instance()->ShowFeedbackMessage(Translate("gifting_friend_not_giftable_title"),
                                            Translate("gifting_friend_not_giftable_descr"), 0.58f);
}
