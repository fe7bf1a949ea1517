#include "progression/achievements/UIAchievementsMenu.h"

#include <algorithm>

#include "app/state/AppStateManager.h"
#include "config/ConfigurationManager.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/achievements/UIAchievementItem.h"
#include "protocol/user_data.h"
#include "social/profile/UIUserProfilePanel.h"
#include "ui/scrollers/WindowedList.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UIManager.h"
#include "ui/UIMenuPage.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

DESCRIBE(UIAchievementsMenu, UIWindow) {
    FIELDS(tfTotalAchies, list, scrollBar, loadingFillScroller);
    METHODS(Configure, Signal_OnBackRelease, Signal_OnInfoRelease);
}

// --- Showing

void UIAchievementsMenu::OnCreate() {
    AchievementsManager::Instance()->OnAchievementRewardCollected.Add(this, &UIAchievementsMenu::ShowTotals);
}

void UIAchievementsMenu::Configure(bool /*showingMyData*/, const vazizo::user_data& customData) {
    isOtherUserData_ = customData.user_id.has_value();
    otherUsersLevelIds_ = customData.achievements_data;
}

void UIAchievementsMenu::OnShow() {
    AchievementsManager& manager = *AchievementsManager::Instance();
    ConfigurationManager::Instance()->GetParsedAchiList();
    internalListCopy_ = manager.GetAchievementsListCopy(false);
    if (isOtherUserData_)
        manager.SetUpAchievementsForOtherUser(otherUsersLevelIds_);
    else if (ServerConnection::Instance()->IsConnected())
        ResyncPendingAchievementRewards();
    ShowTotals();
    filling_.Stop();
    filling_ = StartRoutine(FillScroller());
    UISound::Panel();
    Enter();
    if (*NoEnterAnim) Anim()->Play("PopupEnter", 0, 1);
}

// The server may have lost a level that it has confirmed: it saves nothing during the tutorial.
void UIAchievementsMenu::ResyncPendingAchievementRewards() {
    for (const auto& achievement : internalListCopy_) {
        const int last = std::min(achievement->LocalCompleted(), achievement->GetMaxLevel() - 1);
        for (int level = std::max(achievement->LocalCollected() + 1, 0); level <= last; ++level)
            if (std::ranges::count(*AchievementsManager::achiLevelsToCollect, achievement->LevelIds[level]) == 0)
                ServerConnection::Instance()->AchievementLevelUpRequest(achievement->LevelIds[level]);
        achievement->ForgetRequests();
        achievement->ManageLevelUP();
    }
}

void UIAchievementsMenu::ShowTotals() {
    const AchievementsManager& manager = *AchievementsManager::Instance();
    const std::string completed =
        engine::Str("<color=#FEFE01>", manager.GetCompletedAchievementsCount(isOtherUserData_, false), "</color>");
    const std::string total = engine::Str("<color=#FFFFFF>", manager.GetTotalAchievementsCount(false), "</color>");
    tfTotalAchies->SetText(RtlTextEx::IsCurrentLanguageRtl() ? total + " / " + completed : completed + " / " + total);
}

// The list opens on the first achievement that has a reward waiting.
engine::Routine UIAchievementsMenu::FillScroller() {
    Show(scrollBar, false);
    Show(loadingFillScroller, true);
    list->BeginFill([this](engine::SceneObject& row, int entry) {
        row.Get<UIAchievementItem>()->Setup(internalListCopy_.at(static_cast<size_t>(entry)), isOtherUserData_);
    });
    co_await engine::EndOfFrame();
    const int count = static_cast<int>(internalListCopy_.size());
    int first = 0;
    while (first < count && !internalListCopy_[first]->GetIsCollectable(isOtherUserData_)) ++first;
    co_await list->Fill(count, first);
    Show(scrollBar, count > list->RowsOnScreen());
    Show(loadingFillScroller, false);
}

// --- Closing

void UIAchievementsMenu::Signal_OnBackRelease() {
    if (!Press()) return;
    ClosePopupInternal();
    const UIPage* page = UIManager::Get()->ActivePage();
    if (auto* menuPage = page ? page->Get<UIMenuPage>() : nullptr) menuPage->Setup();  // sets up the page's footer
}

void UIAchievementsMenu::ClosePopupInternal() {
    const UIScreen& profile = UIRoot::Instance()->UserProfilePanel;
    if (auto* panel = profile.IsActive() ? profile.Object()->Get<UIUserProfilePanel>() : nullptr) {
        panel->RestoreBtns();
        panel->UpdateAchievementsBadge();
    }
    UISound::Panel();
    Close();
}

void UIAchievementsMenu::OnLeft() {
    filling_.Stop();
    *UIUserProfilePanel::panelStillOpened = false;
    Remove();
    if (AppStateManager* states = AppStateManager::Get()) states->Back();
}

void UIAchievementsMenu::InvalidateAchievementsUI() {
    if (Owner().IsActive()) OnLeft();
    internalListCopy_.clear();
}
