#include "progression/achievements/UIAchievementNotice.h"

#include <algorithm>
#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/native/NotchUtils.h"
#include "core/text/StringUtils.h"
#include "engine/scene/Type.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "services/notices/NotificationsManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIAchievementNotice, SlidingNotice) {
    FIELDS(tfTitle, tfDesc, ContentRectTransform, depthInMatch);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction, SyncLanguageLayout);
}

static bool IsTopTaken(bool inMenus) {
    if (UIManager::Get()->FrontPopup() || UIRoot::Instance()->IsPanelActive()) return true;
    if (inMenus) return false;
    const UIIngamePage* page = GameplayManager::Page();
    return GameManager::Instance()->IsInCutScene || (page && (page->IsCountdownActive() || page->IsCallingOut()));
}

// At the very top of the menus, so that titles and ribbons stay in sight; in a match below clock, score and medals.
// Where something stands there already, it is near the lower edge; but when it would hide a button there, it is small
// and at the top after all. It never glides across the picture, but pops up anew.
void UIAchievementNotice::Place() {
    const bool inMenus = GameManager::Instance()->IsOffgame();
    const bool isElsewhere = std::exchange(inMenus_, inMenus) != inMenus;
    if (isElsewhere) isLow_ = isBelowTaken_ = false;
    const bool staysLow = isLow_ && !inMenus;
    const bool wasLow = std::exchange(isLow_, !isBelowTaken_ && (staysLow || IsTopTaken(inMenus)));
    Stand();
    if (isLow_ && engine::ScreenView::LiesOverControl(Owner())) {
        isBelowTaken_ = true;
        isLow_ = false;
        Stand();
    }
    if ((isElsewhere || isLow_ != wasLow) && IsWaiting()) Anim->Rewind(enterClip_);
}

void UIAchievementNotice::Stand() {
    const float height = ContentRectTransform->ParentRect()->ParentRect()->Height();
    const float notch = NotchUtils::IsNotchActive() ? 50 : 0;
    const float scale = inMenus_ && !isBelowTaken_ ? 1 : 0.8f;
    Owner().SetLocalScale(engine::Vector3::One() * scale);
    if (isLow_)
        ContentRectTransform->SetAnchoredY((inMenus_ ? 57.0f : 177.0f) - height);
    else
        ContentRectTransform->SetAnchoredY(-43 * scale - notch - (inMenus_ ? 0 : depthInMatch));
}

// Those that wait behind it are told together with it, each achievement by its highest level.
void UIAchievementNotice::OnShow(std::shared_ptr<NotificationData> data) {
    constexpr float kSecondsShown = 2.2f;
    Notification::OnShow(data);
    auto waiting = NotificationsManager::Instance()->TakePending(data->type);
    waiting.insert(waiting.begin(), data);
    told_.clear();
    for (const auto& next : waiting) {
        auto notice = std::dynamic_pointer_cast<AchievementNotifData>(next);
        if (std::ranges::find(told_, notice->data, &AchievementNotifData::data) == told_.end())
            told_.push_back(std::move(notice));
    }
    UISound::Play("achievement_popup");
    isLow_ = isBelowTaken_ = false;
    SyncLanguageLayout();
    Open(kSecondsShown);
    Place();
}

void UIAchievementNotice::SyncLanguageLayout() {
    std::string titles;
    for (const auto& notice : told_) {
        notice->FollowLanguage();
        if (!titles.empty()) titles += Vosk::Core::StringUtils::ListComma();
        titles += notice->title;
    }
    if (told_.empty()) return;
    const bool single = told_.size() == 1;
    tfTitle->SetText(single ? titles : Translate("achi_notice_several", told_.size()));
    tfDesc->SetText(single ? told_[0]->desc : titles);
}

void UIAchievementNotice::OnFrame() {
    Place();
    SlidingNotice::OnFrame();
}

void UIAchievementNotice::Signal_OnDismissRelease() {
    if (auto* analytics = TakeAction() ? VazizoAnalyticsEvents::Instance() : nullptr)
        analytics->OnFacebookFriendStatusNotificationDismiss();
}
