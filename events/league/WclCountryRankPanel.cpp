#include "events/league/WclCountryRankPanel.h"

#include <algorithm>

#include "app/Translate.h"
#include "core/TimeManager.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/controls/ScrollView.h"
#include "events/league/WclCountryRankItem.h"
#include "protocol/leaderboard_country_entry.h"
#include "ui/Show.h"
#include "ui/widgets/InfoBalloonImage.h"
#include "ui/widgets/InfoBalloonShower.h"

using league::PinState;

DESCRIBE(WclCountryRankPanel) {
    FIELDS(controller, footer, scrollerMask, scrollerContainer, moreImage, prefab, loading, focusOnPlayer);
    METHODS(OnMaxItemsChanged);
}

static int OwnCountryIndex() {
    return static_cast<int>(WclManager::Get()->userCountry().rank) - 1;
}

// --- Showing and hiding

void WclCountryRankPanel::OnEnable() {
    WclManager& manager = *WclManager::Get();
    wasItemTaped_ = false;
    lastPosition_ = Owner().Position();
    Show(moreImage, false);
    manager.OnLeaderboardUpdate.Add(this, &WclCountryRankPanel::OnLeaderboardUpdate);
    if (!countries_.empty()) {
        countries_ = manager.leaderboardResults;
        return Init();
    }
    if (loading) loading->SetAlpha(1);
    Show(loading, true);
    manager.OnRequestLeaderboardUpdate();
}

void WclCountryRankPanel::OnLeaderboardUpdate() {
    countries_ = WclManager::Get()->leaderboardResults;
    if (!inited_) Init();
    if (footer) {
        footer->SetCurrentIndex(OwnCountryIndex(), 0.5f);
        FocusFooter();
        footer->RequestUpdate(0);
    }
    controller->RequestUpdate(0);
}

void WclCountryRankPanel::Init() {
    WclManager& manager = *WclManager::Get();
    controller->OnItemClick.Add(this, &WclCountryRankPanel::OnItemClick);
    controller->OnScrolling.Add(this, &WclCountryRankPanel::OnControllerScrolling);
    controller->OnMoveItem.Add(this, &WclCountryRankPanel::OnMovingItem);
    if (footer) footer->OnItemClick.Add(this, &WclCountryRankPanel::OnItemClick);  // the list's Setup also fills it
    controller->Setup(prefab, static_cast<int>(countries_.size()), focusOnPlayer && !footer ? OwnCountryIndex() : 0,
                      0.5f);
    SetupFooter();
    manager.OnUserScoredPoints.Add(this, &WclCountryRankPanel::OnUserScoredPoints);
    Show(loading, false);

    animatingItems_ = hasAnimateItems_ = manager.HasToUpdatePlayerScore();
    if (!animatingItems_) {
        if (!manager.leaderboardUpdateRequested && !manager.OnDesireLeaderboardUpdate())
            SetupInfoBubble();
        else if (loading)
            StartRoutine(ShowLoadingLeaderboards());
    }
    AllowScrolling(!animatingItems_);
    enableScrollAfterTime_ = -1;
    manager.ToggleUpdateGraphicDelayed(true, 1);
    inited_ = true;
}

void WclCountryRankPanel::SetupFooter() {
    if (!footer) return;
    footer->OnStateChanged.Add(this, &WclCountryRankPanel::OnFooterStateChanged);
    footer->OnAnimateToPosition.Add(this, &WclCountryRankPanel::OnFooterAnimateToIndex);
    FocusFooter();
}

// From rank 4 on, the two neighbours are pinned with the player's country.
void WclCountryRankPanel::FocusFooter() {
    const int index = OwnCountryIndex();
    footer->FocusOn(index, index >= 3 ? 3 : 1, 0.5f);
    // OnStateChanged isn't invoked if the country is visible from the start.
    if (!IsPinned()) league::MakeRoomForPinned(*scrollerMask, *scrollerContainer, PinState::Disabled, 0);
}

engine::Routine WclCountryRankPanel::ShowLoadingLeaderboards() {
    constexpr float kShortest = 1.4f, kFade = 0.2f;
    Show(loading, true);
    loading->SetAlpha(1);
    co_await engine::Seconds(kShortest);
    while (WclManager::Get()->leaderboardUpdateRequested) co_await engine::NextFrame();
    for (float t = 0; t < kFade; t += TimeManager::deltaTime()) {
        loading->SetAlpha(1 - t / kFade);
        co_await engine::NextFrame();
    }
    SetupInfoBubble();
    Show(loading, false);
}

void WclCountryRankPanel::OnDisable() {
    WclManager* manager = WclManager::Get();
    if (!manager || !controller) return;  // the scene is being destroyed
    manager->OnLeaderboardUpdate.Remove(this);
    manager->OnUserScoredPoints.Remove(this);
    controller->OnItemClick.Remove(this);
    controller->OnScrolling.Remove(this);
    controller->OnMoveItem.Remove(this);
    if (footer) {
        footer->OnItemClick.Remove(this);
        footer->OnStateChanged.Remove(this);
        footer->OnAnimateToPosition.Remove(this);
    }
    manager->canUpdateGraphic = manager->futureCanUpdateGraphic = false;
    balloon_ = nullptr;
    if (std::exchange(animatingItems_, false)) {
        manager->ToggleUpdateGraphic(true, false);
        TakeRank(manager->GetRankForWinnings(manager->userCountry().winnings, OwnCountryIndex() + 1));
    }
    if (std::exchange(hasAnimateItems_, false)) manager->OnDesireLeaderboardUpdate();
    inited_ = false;
}

void WclCountryRankPanel::OnFrame() {
    const double now = TimeManager::time();
    // The hint waits until the panel has slid in.
    if (std::exchange(lastPosition_, Owner().Position()) != Owner().Position()) {
        HideInfoBubble();
        lastScrollTime_ = now;
    }
    if (lastScrollTime_ != 0 && now - lastScrollTime_ > 1 && !balloon_ && !IsLoading() && !animatingItems_)
        SetupInfoBubble();
    if (enableScrollAfterTime_ != -1 && now > enableScrollAfterTime_) {
        enableScrollAfterTime_ = -1;
        AllowScrolling(true);
    }
}

void WclCountryRankPanel::OnMaxItemsChanged(engine::Vector2 maxItems) {
    const float height = maxItems.y <= 6 ? 357 : maxItems.y >= 9 ? 473 : 415;
    engine::RectTransform::Of(controller->Owner())->SetHeight(height);
    engine::RectTransform::Of(Owner())->SetHeight(height + 13);
    controller->SetDirty();
    if (inited_ && !animatingItems_ && !IsLoading()) SetupInfoBubble();
}

// --- Climbing in the table

void WclCountryRankPanel::OnUserScoredPoints(int extraPoints) {
    WclManager& manager = *WclManager::Get();
    const int index = OwnCountryIndex();
    const int newIndex =
        manager.GetRankForWinnings(manager.userCountry().winnings + static_cast<uint64_t>(extraPoints), index + 1) - 1;
    const float counting = league::SecondsToCount(extraPoints);
    if (newIndex != index) return controller->MoveItem(index, newIndex, 0.08f, 0.8f + counting);
    animatingItems_ = false;
    lastScrollTime_ = TimeManager::time();
    enableScrollAfterTime_ = lastScrollTime_ + counting;
}

void WclCountryRankPanel::OnMovingItem(int, int toIndex, float, float, bool finished) {
    if (!finished) return HideInfoBubble();
    TakeRank(toIndex + 1);
    if (footer) {
        const auto places = static_cast<float>(std::abs(toIndex - footer->CurrentIndex()));
        footer->AnimateToIndex(OwnCountryIndex(), std::max(0.02f * places, 0.3f), 0.1f, 0.5f);
    }
    if (!IsPinned()) EndAnimation();
}

void WclCountryRankPanel::OnFooterAnimateToIndex(int, float, float, float, bool finished) {
    if (finished) EndAnimation();
}

void WclCountryRankPanel::TakeRank(int rank) {
    WclManager& manager = *WclManager::Get();
    manager.userCountry().rank = static_cast<uint32_t>(rank);
    manager.SortCountryLeaderboard();
    controller->RequestUpdate(-1);
    if (footer) footer->RequestUpdate(-1);
}

void WclCountryRankPanel::EndAnimation() {
    AllowScrolling(true);
    animatingItems_ = false;
    lastScrollTime_ = TimeManager::time();
}

// --- Scrolling

void WclCountryRankPanel::AllowScrolling(bool allowed) const {
    controller->Get<engine::ScrollView>()->SetEnabled(allowed);
}

bool WclCountryRankPanel::IsPinned() const {
    return footer && footer->CurrentState() != PinState::Disabled;
}

bool WclCountryRankPanel::IsLoading() const {
    return loading && loading->Owner().IsActiveSelf();
}

void WclCountryRankPanel::OnFooterStateChanged(PinState state, PinState prevState) {
    if (!WclManager::Get()) return;  // the scene is being destroyed
    const bool hasSeveral = footer->VisibleCount() > 1, showsMore = hasSeveral && state != PinState::Disabled;
    const float height = footer->ParentSize().y;
    Show(moreImage, showsMore);
    league::MakeRoomForPinned(*scrollerMask, *scrollerContainer, state, height + (showsMore ? 12 : 2),
                              showsMore ? 6 : 0);
    if (state == PinState::Disabled) {
        if (hasSeveral) footer->FocusOn(OwnCountryIndex(), 1, 0.5f);
        return AllowScrolling(true);
    }
    const bool isAbove = state == PinState::Top;
    const engine::Vector2 edge(0.5f, isAbove ? 1 : 0);
    moreImage->SetAnchors(edge, edge);
    moreImage->SetAnchoredPosition({-3, isAbove ? -height : height + 22});
    if (prevState == PinState::Disabled) footer->SetCurrentIndex(OwnCountryIndex(), 0.5f);
}

void WclCountryRankPanel::OnControllerScrolling() {
    if (!IsPinned()) HideInfoBubble();
    lastScrollTime_ = TimeManager::time();
}

// --- The hint that rows can be tapped

void WclCountryRankPanel::OnItemClick() {
    wasItemTaped_ = true;
    HideInfoBubble();
}

void WclCountryRankPanel::SetupInfoBubble() {
    if (wasItemTaped_ || !footer) return;
    const auto* row = IsPinned() ? footer->GetItemAt(OwnCountryIndex()) : controller->GetItemAt(OwnCountryIndex());
    if (!row) return;
    const std::string text = Translate("tap_prompt");
    engine::RectTransform* anchor = engine::RectTransform::Of(row->Owner());
    const engine::Vector2 corner(1, 1), offset(-14, 24);
    if (balloon_)
        balloon_->Setup(text, anchor, &Owner(), corner, offset, false);
    else
        balloon_ = InfoBalloonShower::Get()->ShowUiInfoBalloon(text, anchor, &Owner(), corner, offset, false);
    balloon_->Owner().SetAsLastSibling();
}

void WclCountryRankPanel::HideInfoBubble() {
    if (balloon_) balloon_->Hide();
    balloon_ = nullptr;
}
