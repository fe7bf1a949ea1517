// The popup's list of balls: tabs over a scroller, whose few cells move along with it.
#include <algorithm>
#include <cmath>
#include <utility>

#include "config/ConfigurationManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/goods/ProductData.h"
#include "economy/shop/ShopHelpers.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/base/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Press.h"
#include "ui/scrollers/ScrollerController.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"
#include "ui/widgets/ButtonStateSwapper.h"

using namespace engine;

constexpr int kSpareBallCells = 4;  // on either side of the cells in view

void UIShopPopup::InitBallSection() {
    ballsScroller_ = BallsSection->FindChild("scroller")->Get<ScrollerController>();
    ballsScrollBar_ = BallsSection->FindChild("scrollBar");
    ScrollerController& scroller = *ballsScroller_;
    disactivateItemsOutOfScroll_ = scroller.disactivateItemsOutOfScroll;
    ballCategory_ = savedBallCategoryTab_;
    const float height = shop::RectOf(scroller).Height();
    ballsOnScreen_ = std::floor(height / (scroller.itemSize + scroller.itemsSpace) + 0.5f) - 0.5f;
    scroller.itemSize = (height - scroller.itemsSpace * ballsOnScreen_) / ballsOnScreen_;
    scroller.offset = std::trunc((height - scroller.itemsSpace - scroller.itemSize) / 2);
}

void UIShopPopup::ShowBallTexts() const {
    auto label = [](const Component& tab, const char* key) {
        for (const char* look : {"normal", "over", "selected"})
            tab.Owner().FindChild(Str(look, "/tfLabel"))->Get<Text>()->SetKey(key);
    };
    label(*btStandardBalls, "shop_balls_tab_standard");
    label(*btPremiumBalls, "shop_balls_tab_premium");
    label(*btOwnedBalls, "shop_balls_tab_owned");
    btPremiumBalls->Owner().FindChild("bestBalls/tfLabel")->Get<Text>()->SetKey("shop_best_balls");
}

void UIShopPopup::OnTabRelease(BallCategories category) {
    if (!Press()) return;
    if (category != BallCategories::Owned) wantBuyBallActualScrollerIdx_ = -1;
    ballCategory_ = savedBallCategoryTab_ = category;
    SetupBallSection();
}

void UIShopPopup::Signal_OnBallsInfoRelease() {
    if (PressWhenReady()) UIRoot::Instance()->ShowInfoBallsPanel();
}

void UIShopPopup::SortBallDataList(BallList& list) {
    std::ranges::stable_sort(list, {}, [](const auto& ball) {
        const auto product = ConfigurationManager::Instance()->GetProductInfo(ball->id);
        return ball->levelToUnlock * 100'000.0 + (product ? product->price * 0.01 : 0);
    });
}

// --- Filling the list

void UIShopPopup::SetupBallSection() {
    for (int category = 0; ButtonStateSwapper * tab : {btStandardBalls, btPremiumBalls, btCountryBalls, btOwnedBalls})
        tab->SetSelected(category++ == static_cast<int>(ballCategory_));
    StopFillingBallsScroller();
    filling_ = StartRoutine(FillBallsScroller());
}

Routine UIShopPopup::FillBallsScroller() {
    constexpr int kCellsInAFrame = 3;
    ScrollerController& scroller = *ballsScroller_;
    scroller.snappingOn = scroller.disactivateItemsOutOfScroll = false;
    Show(scroller.scrollerContent, false);
    Show(ballsScrollBar_, false);
    prevActualItemIdx_ = -1;
    scrollerEntries_.clear();

    const int entries = static_cast<int>(scrollerEntries_.size()), whole = ToInt(ballsOnScreen_);
    for (int i = 0; i < whole + 2 * kSpareBallCells; ++i) {
        AddBallCell(i);
        if (i < entries - 1 && (i + 1) % kCellsInAFrame == 0) co_await NextFrame();
    }
    for (int i = scroller.scrollerContent->ChildCount() - 1; i >= entries; --i) scroller.DeattachChild(i);
    scroller.Init(entries, 0);
    scroller.SetScrollActualItemIdx(
        std::max(0, std::min(std::exchange(wantBuyBallActualScrollerIdx_, -1), entries - whole)));
    const float position = scroller.GetNormalizedScrollPos();
    scroller.SetupMinMaxDragIdx(-0.45f, std::max(0.45f, static_cast<float>(entries - whole) + 1.45f));
    scroller.snappingOn = true;
    scroller.disactivateItemsOutOfScroll = disactivateItemsOutOfScroll_;

    const bool scrolls = ballsOnScreen_ < static_cast<float>(entries);
    RectTransform& rect = shop::RectOf(scroller);
    rect.SetOffsetMax({scrolls ? -10.0f : 0.0f, rect.OffsetMax().y});
    Show(ballsScrollBar_, scrolls);
    co_await EndOfFrame();
    Show(scroller.scrollerContent, true);
    scroller.SetNormalizedScrollPos(position);
}

void UIShopPopup::AddBallCell(int index) const {
    ScrollerController& scroller = *ballsScroller_;
    if (index < scroller.ItemsPoolSize()) {
        SceneObject& cell = *scroller.GetItemFromPool(index, true);
        if (cell.Parent() != scroller.scrollerContent) cell.SetParent(scroller.scrollerContent, false);
        return;
    }
    SceneObject& cell = *World::Clone(*ballItemPrefab, scroller.scrollerContent);
    cell.SetName(Str("item", index));
    RectTransform::Of(cell)->SetAnchoredPosition({});
    RectTransform::Of(cell)->SetHeight(scroller.itemSize);
    scroller.itemsPool.push_back(&cell);
}

void UIShopPopup::StopFillingBallsScroller() {
    if (!filling_.IsRunning()) return;
    filling_.Stop();
    ballsScroller_->disactivateItemsOutOfScroll = disactivateItemsOutOfScroll_;
    Show(ballsScroller_->scrollerContent, true);
}

// --- Scrolling

void UIShopPopup::Signal_OnActualItemChanged(int idx) {
    if (!ballsScroller_ || filling_.IsRunning() || ballsScroller_->itemsPool.empty()) return;
    auto& pool = ballsScroller_->itemsPool;
    const int before = std::exchange(prevActualItemIdx_, idx);
    if (before < 0) {
        for (int index = idx - kSpareBallCells; SceneObject * cell : pool) PlaceBallCell(*cell, index++);
        return;
    }
    for (int first = before - 1; first >= idx; --first) {
        std::ranges::rotate(pool, pool.end() - 1);
        PlaceBallCell(*pool.front(), first - kSpareBallCells);
    }
    for (int first = before; first < idx; ++first) {
        std::ranges::rotate(pool, pool.begin() + 1);
        PlaceBallCell(*pool.back(), first + kSpareBallCells + ToInt(ballsOnScreen_));
    }
}

void UIShopPopup::PlaceBallCell(SceneObject& cell, int index) const {
    const bool isListed = index >= 0 && index < std::ssize(scrollerEntries_);
    cell.SetParent(isListed ? ballsScroller_->scrollerContent.Get() : ballsScroller_->Owner().Parent(), false);
    cell.SetLocalPosition(ballsScroller_->IdxToLocalPosition(isListed ? static_cast<float>(index) : -5));
    cell.SetActive(isListed);
}
