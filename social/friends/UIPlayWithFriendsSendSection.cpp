#include "social/friends/UIPlayWithFriendsSendSection.h"

#include "social/friends/PlayWithFriendsManager.h"
#include "ui/UIRoot.h"

DESCRIBE(UIPlayWithFriendsSendSection) {
    METHODS(Signal_OnSendClick, Signal_OnRequestClick, Signal_OnInviteClick);
}

void UIPlayWithFriendsSendSection::Signal_OnSendClick() {
    UIRoot::Instance()->ShowSendGiftsPanel(false);
}

void UIPlayWithFriendsSendSection::Signal_OnRequestClick() {
    UIRoot::Instance()->ShowSendGiftsPanel(true);
}

void UIPlayWithFriendsSendSection::Signal_OnInviteClick() {
    PlayWithFriendsManager::Get()->InviteFriendsByNativeSelector();
}
