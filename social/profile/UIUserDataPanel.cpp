#include "social/profile/UIUserDataPanel.h"

#include "app/GameManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "career/map/Career3DManager.h"
#include "career/map/QuantizedDragMovementHandler.h"
#include "career/map/UICareer3DPage.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "progression/achievements/AchievementsManager.h"
#include "screens/match/results/UIRewardPage.h"
#include "social/profile/UIUserDataContent.h"
#include "social/profile/UIUserDataHeader.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UISound.h"

DESCRIBE(UIUserDataPanel, UIWindow) {
    FIELDS(userDataContent, userDataHeader);
    METHODS(OnShow, Signal_OnCloseRelease);
}

static UIRewardPage* ResultsBehind() {
    const UIPage* page = UIManager::Get()->ActivePage();
    return page ? page->Get<UIRewardPage>() : nullptr;
}

static void LetMapBeDragged(bool allowed) {
    if (const Career3DManager* map = *GameManager::isInCareerMode ? Career3DManager::Instance() : nullptr)
        map->quantizedDragMovementHandler->SetUserInteractable(allowed);
}

void UIUserDataPanel::OnShow(const std::string& userId, bool hideNumber) {
    LetMapBeDragged(false);
    if (*GameManager::isInCareerMode) *UICareer3DPage::canTap = false;
    UISound::Panel();
    userId_ = userId;
    userData_.reset();
    userDataContent->ResetData();
    userDataHeader->ResetData();
    request_.Stop();
    request_ = StartRoutine(RequestData(hideNumber));
    if (UIRewardPage* results = ResultsBehind()) results->OnPopupOpened();
    Enter();
}

engine::Routine UIUserDataPanel::RequestData(bool hideNumber) {
    using Size = ServerConnection::AvatarUrlSizeTier;
    OtherUserDataStorage* opponent = userId_.empty() ? OtherUserDataStorage::Get() : nullptr;
    if (opponent)
        opponent->ComputeUserData();
    else
        ServerConnection::Instance()->GetOpponentInfo(userId_, true);
    for (const double deadline = engine::Time::SinceStartup() + 10;; co_await engine::NextFrame()) {
        if (opponent && opponent->GetUserData()) userData_ = *opponent->GetUserData();
        if (userData_ || engine::Time::SinceStartup() > deadline) break;
    }
    if (!userData_) {  // no endless spinner
        userDataHeader->StopWaiting();
        Show(userDataContent->loadingInfo, false);
        co_return;
    }
    userDataContent->FillData(*userData_);
    if (opponent)
        userDataHeader->FillData(*userData_, opponent->GetOpponentIdForImage(), Size::Default, hideNumber,
                                 opponent->GetFakeAvatarId());
    else
        userDataHeader->FillData(*userData_, userId_, Size::Small, hideNumber);
}

// The local backend's answer knows neither the player's career nor his achievements.
static vazizo::user_data OwnRecord() {
    vazizo::user_data record = PlayerData::Instance()->GetAsUser_data();
    if (const AchievementsManager* achievements = AchievementsManager::Instance())
        record.achievements_data.resize(achievements->GetCompletedAchievementsCount(false, false));  // only counted
    return record;
}

// The opponent's record comes from OtherUserDataStorage instead.
void UIUserDataPanel::OnDataReceived(const vazizo::user_data& user) {
    if (userId_.empty() || user.user_id != userId_) return;
    userData_ = userId_ == PlayerData::Instance()->userData.id ? OwnRecord() : user;
}

void UIUserDataPanel::Signal_OnCloseRelease(bool force) {
    if (!Owner().IsActive()) return;
    if (!exiting) {
        if (!force) UISound::Click();
        if (!force && userDataHeader->ZoomedImageOpen()) return userDataHeader->Signal_OnZoomObjectClosed();
        if (!force) UISound::Panel();
        if (UIRewardPage* results = ResultsBehind()) results->OnPopupClosed();
        *UICareer3DPage::canTap = true;
        Close();
    }
    if (force) OnLeft();
}

void UIUserDataPanel::OnLeft() {
    LetMapBeDragged(true);
    request_.Stop();
    userDataHeader->OnHide();
    userDataContent->ResetData();
    Remove();
}
