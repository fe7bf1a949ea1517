#include "social/network/UIFriendInviteItem.h"

#include "engine/text/TextTags.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/network/UIFriendsInvitePanel.h"
#include "ui/shell/UIData.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"
#include "ui/widgets/UIToggleGameObjectSwapper.h"

DESCRIBE(UIFriendInviteItem) {
    FIELDS(avatarImage, tfUserName, check, button);
    METHODS(Signal_OnSwitch);
}

void UIFriendInviteItem::Setup(const FacebookUser& facebookUserData, bool checkOn) {
    const bool isAnother = user_.id != facebookUserData.id;
    user_ = facebookUserData;
    SetCheckActive(checkOn);
    button->interactable = PlayWithFriendsManager::Get()->CanInteractWithFriend(user_.name);
    tfUserName->SetText(engine::NeutraliseTags(user_.name));
    if (!isAnother) return;
    avatarImage->SetSprite(UIData::Get()->DefaultAvatarSprite);
    AvatarAddress::OfPicture(user_.pictureUrl, AvatarAddress::Size::Default).RequestFor(this);
}

void UIFriendInviteItem::SetCheckActive(bool value) {
    check->SetIsOn(value);
}

void UIFriendInviteItem::OnAvatarReceived(const SpriteCacheManager::Picture& sprite, const std::string& requestedUrl) {
    if (requestedUrl == user_.pictureUrl) avatarImage->SetSprite(sprite);
}

void UIFriendInviteItem::Signal_OnSwitch(bool isOn) {
    UISound::Click();
    UIRoot::Instance()->friendsInvitePanel.Object()->Get<UIFriendsInvitePanel>()->OnFriendCheckChanged(user_, isOn);
}
