#include "progression/achievements/UIAchievementNotice.h"

#include <algorithm>
#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/Translate.h"
#include "core/native/NotchUtils.h"
#include "core/text/StringUtils.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScreenView.h"
#include "engine/ui/Text.h"
#include "match/GameplayManager.h"
#include "screens/match/ingame/ScorePlusContainer.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "services/notices/NotificationsManager.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/UIManager.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIAchievementNotice, SlidingNotice) {
    FIELDS(tfTitle, tfDesc, ContentRectTransform, depthInMatch, depthBelowPurse);
    METHODS(Signal_OnDismissRelease, OnBackButtonAction, SyncLanguageLayout);
}

static bool IsTopTaken(bool inMenus) {
    if (UIManager::Get()->FrontPopup() || UIRoot::Instance()->IsPanelActive()) return true;
    if (inMenus) return false;
    const UIIngamePage* page = GameplayManager::Page();
    return GameManager::Instance()->IsInCutScene ||
           (page && (page->IsCountdownActive() || page->IsCallingOut() || page->scorePlusContainer->IsOverTarget()));
}

// Whether the currency bar can be seen: no window covers it.
static bool IsPurseInFront() {
    const UICurrencyBar* purse = CurrencyBarManager::Get()->CurrencyBar();
    if (!purse || !purse->Owner().IsActive()) return false;
    const UIPanel* panel = UIRoot::Instance()->GetFrontPanel(false);
    const UIPopup* popup = UIManager::Get()->FrontPopup();
    return panel ? purse->Owner().IsChildOf(panel->Owner()) : !popup || purse->Owner().IsChildOf(popup->Owner());
}

// The notice is small and at the top: in the menus below coins and cash, in a match below clock, score and medals.
// While a window is open, it is near the lower edge, unless it would cover a button there. When its position changes,
// its entrance is played again; if there is no time left for that, it closes.
void UIAchievementNotice::Place() {
    if (!IsWaiting()) return;  // it is closing, and stays where it is
    constexpr double kTimeToPopUp = 0.6;
    const float before = ContentRectTransform->AnchoredPosition().y;
    const bool wasLow = isLow_;
    const bool inMenus = GameManager::Instance()->IsOffgame();
    if (std::exchange(inMenus_, inMenus) != inMenus) isLow_ = isBelowTaken_ = false;
    const bool staysLow = isLow_ && !inMenus;
    isLow_ = !isBelowTaken_ && (staysLow || IsTopTaken(inMenus));
    if (isLow_ != wasLow && SecondsLeft() < kTimeToPopUp) return Close();
    Stand();
    if (isLow_ && engine::ScreenView::LiesOverControl(Owner())) {
        isBelowTaken_ = true;
        isLow_ = false;
        Stand();
    }
    if (ContentRectTransform->AnchoredPosition().y != before) Anim->Rewind(enterClip_);
    // The speed of a shot is shown at the same position.
    if (UIIngamePage* page = GameplayManager::Page(); page && isLow_ && !inMenus) page->HideTouchSpeed();
}

void UIAchievementNotice::Stand() {
    const float height = ContentRectTransform->ParentRect()->ParentRect()->Height();
    const float notch = NotchUtils::IsNotchActive() ? 50 : 0;
    const float scale = inMenus_ && isLow_ ? 1 : 0.8f;
    const float depth = !inMenus_ ? depthInMatch : IsPurseInFront() ? depthBelowPurse : 0;
    Owner().SetLocalScale(engine::Vector3::One() * scale);
    Get<engine::CanvasGroup>()->blocksRays = inMenus_ || !isLow_;  // in a match, swipes begin where the low notice is
    if (isLow_)
        ContentRectTransform->SetAnchoredY((inMenus_ ? 57.0f : 69.0f) - height);
    else
        ContentRectTransform->SetAnchoredY(-43 * scale - notch - depth);
}

// Also shows the achievements whose notices are still waiting. Each is shown once, with its highest level.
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
