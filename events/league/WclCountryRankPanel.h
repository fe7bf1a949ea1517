#pragma once
// The table of the countries (template league/Ranking). The player's own stays pinned at an edge while it is scrolled
// away. Points that he has won are counted up a second after the panel has come, and his country climbs.
#include "events/league/LeagueWidgets.h"
#include "events/league/WclManager.h"

class InfoBalloonImage;
class WclCountryRankItem;
namespace engine {
class CanvasGroup;
}

class WclCountryRankPanel : public engine::Component {
public:
    // Set by the scene
    engine::Ref<UI::SmartScroller::SScrollerController> controller;
    engine::Ref<UI::SmartScroller::SScrollerItemFocus> footer;  // the pinned rows; optional
    engine::Ref<engine::RectTransform> scrollerMask, scrollerContainer;
    engine::Ref<engine::RectTransform> moreImage;  // between the list and several pinned rows
    engine::Ref<WclCountryRankItem> prefab;
    engine::Ref<engine::CanvasGroup> loading;  // optional
    bool focusOnPlayer = false;                // the list opens at the player's country, if no rows are pinned

    void OnLeaderboardUpdate();
    void OnUserScoredPoints(int extraPoints);
    void OnMaxItemsChanged(engine::Vector2 maxItems);  // y: how many rows have room

    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void Init();
    void SetupFooter();
    void FocusFooter();
    void SetupInfoBubble();
    void HideInfoBubble();
    engine::Routine ShowLoadingLeaderboards();

    void OnItemClick();
    void OnControllerScrolling();
    void OnMovingItem(int index, int toIndex, float duration, float delay, bool finished);
    void OnFooterStateChanged(league::PinState state, league::PinState prevState);
    void OnFooterAnimateToIndex(int index, float duration, float delay, float pivot, bool finished);

    void TakeRank(int rank);
    void EndAnimation();
    void AllowScrolling(bool allowed) const;
    bool IsPinned() const;
    bool IsLoading() const;

    engine::Ref<InfoBalloonImage> balloon_;
    engine::Vector3 lastPosition_;
    WclManager::Countries countries_;
    double enableScrollAfterTime_ = -1;  // game time; -1: never
    double lastScrollTime_ = 0;          // game time at which the list or the panel last moved; 0: never
    bool wasItemTaped_ = false;
    bool animatingItems_ = false, hasAnimateItems_ = false;  // now; at any time since the panel was enabled
    bool inited_ = false;
};
