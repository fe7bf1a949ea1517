#include "social/network/UILikeFbPanel.h"

#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "services/notices/NotificationsManager.h"
#include "social/friends/FriendRules.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIRoot.h"

DESCRIBE(UILikeFbPanel, UIWindow) {
    FIELDS(likeBtn);
    METHODS(Signal_OnLikeRelease);
}

void UILikeFbPanel::OnShow() {
    likeBtn->interactable = true;
    lastConnectionCheck_ = engine::Time::SinceStartup();
    Enter();
}

void UILikeFbPanel::OnEntered() {
    hasEntered_ = true;
    ZireriZadoruzi::Instance()->ShowFBLikeButton();
}

void UILikeFbPanel::OnHide() {
    hasEntered_ = false;
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->HideFBLikeButton();
}

void UILikeFbPanel::OnFrame() {
    if (hasEntered_) FollowWhatCovers();
    if (engine::Time::SinceStartup() - lastConnectionCheck_ < 1) return;
    lastConnectionCheck_ = engine::Time::SinceStartup();
    social::ServerCanBeAsked();
}

void UILikeFbPanel::FollowWhatCovers() const {
    const UIRoot& root = *UIRoot::Instance();
    const int place = Owner().SiblingIndex();
    if (place >= root.SiblingIndexPopup && place >= root.SiblingIndexPanel)
        ZireriZadoruzi::Instance()->ShowFBLikeButton();
    else if (NotificationsManager::Instance()->IsShowingNotificationOfType(NotificationType::FriendChallange))
        ZireriZadoruzi::Instance()->HideFBLikeButton();
}

void UILikeFbPanel::ClosePopupInternal() {
    if (Close()) OnHide();
}

void UILikeFbPanel::Signal_OnCloseRelease() {
    if (Press()) ClosePopupInternal();
}

void UILikeFbPanel::Signal_OnLikeRelease() {
    if (!Press()) return;
    likeBtn->interactable = false;
    ClosePopupInternal();
}
