#pragma once
// The weekly leaderboards: the player's league, his friends, his country and the world. It opens again with the
// leaderboard and the scroll position that it had when it closed.
#include <optional>

#include "engine/scene/PerRun.h"
#include "engine/scene/SceneObject.h"
#include "protocol/leaderboard.h"
#include "social/leaderboards/LeaderboardRules.h"
#include "ui/UIWindow.h"

class ButtonStateSwapper;
class UIBoardEmblem;
class UILeaderboardList;

namespace engine {
class Button;
class RectTransform;
class Text;
}  // namespace engine

class UILeaderboardPopup : public UIWindow {
public:
    using LeaderboardCategories = ::LeaderboardCategories;

    static inline engine::PerRun<bool> NoEnterAnim;  // for its next showing
    static inline engine::PerRun<uint32_t> UserLeagueIdx;

    // Set by the scene
    engine::Ref<UILeaderboardList> list;
    engine::Ref<UIBoardEmblem> emblem;
    engine::Ref<engine::RectTransform> ScrollerRoot;
    engine::Ref<engine::Text> tfTitle, tfNoResults, tfCompetitionEnd;
    engine::Ref<ButtonStateSwapper> btLeagueTab, btFriendsTab, btCountryTab, btWorldTab;
    engine::Ref<engine::Button> btInfo, btLastWeek, btInviteFriends;
    engine::Ref<engine::SceneObject> noResultsGo, challengeSentFxPrefab;
    engine::Ref<engine::RectTransform> prizes;  // with a child for each step

    void LeaderboardDataResponse(const vazizo::leaderboard& data);  // also while it is hidden
    void UpdateFriendStatus(const vazizo::friend_info& info);
    void StartChallengeSentFxPrefab(const engine::Vector3& position);

    LeaderboardCategories CurrentLeaderboardCategory() const { return board_; }
    void SetSavedLeaderboardCategortyTab(LeaderboardCategories board) { savedBoard_ = board; }
    void ResetLastSavedScrollerItemIdx() { savedPosition_ = 0; }
    void SaveLastSavedScrollerItemIdx();
    bool IsPageEnterAnimDone() const { return !entering; }
    void OnLeaderboardLastWeekPanelAppeared();
    void OnStartRemoveLastWeekResultPanel();
    void OnLastWeekResultPanelRemoved() { OnStartRemoveLastWeekResultPanel(); }

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void OnBackButtonAction() override { Signal_OnBackRelease(); }
    void Signal_OnBackRelease();
    void Signal_OnLeagueTabRelease();
    void Signal_OnFriendsTabRelease();
    void Signal_OnCountryTabRelease();
    void Signal_OnWorldTabRelease();
    void Signal_OnInfoRelease();
    void Signal_OnLastWeekResultsRelease();
    void Signal_OnInviteFriendsRelease();

    void OnFrame() override;
    void OnDisable() override;

protected:
    void OnEntered() override;
    void OnLeft() override;

private:
    struct Listing;

    LeaderboardCategories GetSavedLeaderboardCategoryTab();
    std::optional<LeaderboardCategories> BoardWithBestPrize() const;
    void SwitchTo(LeaderboardCategories board);
    void SetupBoard();
    void ShowEmblem() const;
    void SetupPrizesSection();
    void ShowNoResults(const Listing& listing);
    Listing ListBoard() const;
    engine::Routine FillScroller();
    engine::Routine AwaitData();
    void StopFill();
    void ClosePopupInternal();

    LeaderboardCategories board_ = LeaderboardCategories::NONE, savedBoard_ = LeaderboardCategories::NONE;
    std::optional<vazizo::leaderboard> data_;
    engine::RoutineHandle fill_;
    int savedPosition_ = 0;
    double lastCountdown_ = -1;  // game time
    bool isInitialized_ = false, changeTabForBestResults_ = false, waitingForData_ = false;
    bool startRemoveMsgSent_ = false;
};
