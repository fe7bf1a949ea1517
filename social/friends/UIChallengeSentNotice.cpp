#include "social/friends/UIChallengeSentNotice.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "social/friends/FriendRules.h"

DESCRIBE(UIChallengeSentNotice, UIFriendNotice) {
    FIELDS(tfUserName);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction);
}

void UIChallengeSentNotice::OnShow(std::shared_ptr<NotificationData> notice) {
    Notification::OnShow(notice);
    const vazizo::friend_info& challenged = static_cast<ChallangeSentNotifData&>(*notice).data;
    const std::string name = challenged.display_name.value_or("");
    tfUserName->SetText(Translate("challenge_sent_notice", social::ShownName(name)));
    Open(ConfigurationManager::Instance()->GetGeneralParameter("challengePopupDisappear", 2.0f) / 2,
         AvatarAddress::OfPlayer(social::IdOf(challenged), name, AvatarAddress::Size::Default), "menu_panel");
}

void UIChallengeSentNotice::Signal_OnDismissRelease() {
    if (auto* analytics = TakeAction() ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnFacebookFriendStatusNotificationDismiss();
}
