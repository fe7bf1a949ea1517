#pragma once
// A leaderboard at the end of last week, as sent with the session.
#include "social/leaderboards/LeaderboardRules.h"
#include "ui/UIWindow.h"

class UIBoardEmblem;
class UILeaderboardList;

class UILeaderboardLastResults : public UIWindow {
public:
    engine::Ref<UILeaderboardList> list;
    engine::Ref<UIBoardEmblem> emblem;
    engine::Ref<engine::SceneObject> noResultsGo, scrollBar;

    void OnShow(int leaderboardCategory);
    void OnHide() override;
    void Signal_OnCloseRelease() override;

protected:
    void OnLeft() override;

private:
    engine::Routine FillScroller(LeaderboardCategories board);

    engine::RoutineHandle fill_;
};
