#include "ui/scrollers/WindowedList.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/scrollers/ScrollerController.h"

using engine::RectTransform;
using engine::SceneObject;

DESCRIBE(WindowedList) {
    type.Needs<ScrollerController>();
    FIELDS(rowTemplate, scrollerPlus, rowsPerFrame, rowsFillView, pinnedTop, pinnedBottom);
    METHODS(Signal_OnActualItemChanged);
}

void WindowedList::OnCreate() {
    if (scroller_) return;
    scroller_ = Get<ScrollerController>();
    scroller_->initOnStart = false;
    scroller_->onActualItemIdxChanged.AddTarget(Owner(), "Signal_OnActualItemChanged");
    hidesItems_ = scroller_->disactivateItemsOutOfScroll;
}

float WindowedList::ViewLength() const {
    const engine::Vector2 view = RectTransform::Of(Owner())->Size();
    return scroller_->horizontal ? view.x : view.y;
}

void WindowedList::Measure() {
    ScrollerController& scroller = *scroller_;
    if (howManyItemsOnScreen_ == 0) {
        authoredSize_ = scroller.itemSize;
        authoredMargin_ = scroller.itemsMargin;
    }
    const float length = ViewLength(), step = authoredSize_ + scroller.itemsSpace;
    howManyItemsOnScreen_ = step > 0 ? std::max(static_cast<int>(length / step), 1) : 1;
    mostOnScreen_ = std::max(mostOnScreen_, howManyItemsOnScreen_);
    const auto rows = static_cast<float>(howManyItemsOnScreen_);
    if (rowsFillView) scroller.itemSize = std::max((length - scroller.itemsSpace * rows) / rows, 1.0f);
    for (SceneObject* pin : {pinnedTop.Get(), pinnedBottom.Get()})
        if (pin) RectTransform::Of(*pin)->SetHeight(scroller.itemSize);
}

// Lets the current entry rest at the beginning of the view.
void WindowedList::Align() {
    ScrollerController& scroller = *scroller_;
    const float length = ViewLength();
    float toMiddle = std::trunc(length / 2 - (scroller.itemsSpace + scroller.itemSize) / 2);
    scroller.offset = scroller.horizontal && !scroller.mirrorHorizontal ? -toMiddle : toMiddle;
    // A gap before the first row or after the last one would make the view spring back, which would count as a throw to
    // the next entry.
    const float step = scroller.itemSize + scroller.itemsSpace, before = length / 2 - toMiddle - scroller.itemSize / 2;
    const float after = length - before - std::trunc(length / step + 0.01f) * step + scroller.itemsSpace;
    scroller.itemsMargin = std::max({authoredMargin_, before, after});
}

// --- Filling

void WindowedList::BeginFill(ShowEntry show) {
    OnCreate();  // a popup may fill its list before OnCreate() has run
    show_ = std::move(show);
    Measure();
    scroller_->itemsMargin = authoredMargin_;  // some windows compute their own size from this margin
    fillingScroller_ = true;
    prevActualItemIdx_ = -1;
    scroller_->snappingOn = scroller_->disactivateItemsOutOfScroll = false;
    scroller_->scrollerContent->SetActive(false);
    Pin(-1);
}

// Slots are row objects, in the order of their entries. The first ones are for the entries before the view.
int WindowedList::SlotCount() const {
    return entries_ > 0 ? std::min(RowCount(), scrollerPlus + entries_) : 0;
}

engine::Routine WindowedList::Fill(int entries, int first) {
    entries_ = std::max(entries, 0);
    for (int slot = 0; slot < SlotCount(); ++slot) {
        if (slot > 0 && slot % std::max(rowsPerFrame, 1) == 0) co_await engine::NextFrame();
        MakeRow(slot);
    }
    Arrange(first);
    EndFill();
}

// Uses the view's current size, which may have changed since the rows were made.
void WindowedList::Arrange(int first) {
    Measure();
    fillingScroller_ = true;
    prevActualItemIdx_ = -1;
    for (int slot = 0; slot < SlotCount(); ++slot) MakeRow(slot);
    for (int child = scroller_->scrollerContent->ChildCount(); child-- > entries_;) scroller_->DeattachChild(child);
    Align();
    scroller_->Init(entries_, 0);
    const int last = std::max(entries_ - howManyItemsOnScreen_, 0);
    const float slack = last > 0 ? 0.45f : 0;  // with slack, a short list would move to the view's middle
    scroller_->SetupMinMaxDragIdx(-slack, static_cast<float>(last) + slack);
    fillingScroller_ = false;
    scroller_->SetScrollActualItemIdx(first < entries_ ? std::clamp(first, 0, last) : 0);
}

void WindowedList::OnSizeChanged() {
    if (!fillingScroller_ && prevActualItemIdx_ >= 0) Arrange(scroller_->GetActualItemIdx());
}

void WindowedList::EndFill() {
    fillingScroller_ = false;
    scroller_->snappingOn = true;
    scroller_->disactivateItemsOutOfScroll = hidesItems_;
    scroller_->scrollerContent->SetActive(true);
}

void WindowedList::MakeRow(int slot) {
    SceneObject* row = scroller_->GetItemFromPool(slot, true);
    if (!row) {
        row = engine::World::Clone(*rowTemplate, scroller_->scrollerContent);
        row->SetName(engine::Str("item", slot + 1));
        row->SetActive(true);
        scroller_->SetPoolItemAt(slot, row);
    }
    RectTransform& rect = *RectTransform::Of(*row);
    if (scroller_->horizontal)
        rect.SetWidth(scroller_->itemSize);
    else
        rect.SetHeight(scroller_->itemSize);
}

// --- Reusing rows

void WindowedList::Signal_OnActualItemChanged(int index) {
    if (fillingScroller_ || !show_) return;
    int rows = std::min(RowCount(), scroller_->ItemsPoolSize()), before = prevActualItemIdx_;
    prevActualItemIdx_ = index;
    auto& pool = scroller_->itemsPool;
    auto end = pool.begin() + rows;
    if (before < 0 || std::abs(index - before) >= rows) {
        for (int slot = 0; slot < rows; ++slot) ShowIn(slot, index - scrollerPlus + slot);
        return;
    }
    for (; before > index; --before) {
        std::rotate(pool.begin(), end - 1, end);
        ShowIn(0, before - scrollerPlus - 1);
    }
    for (; before < index; ++before) {
        std::rotate(pool.begin(), pool.begin() + 1, end);
        ShowIn(rows - 1, before - scrollerPlus + rows);
    }
}

void WindowedList::Refresh() {
    if (prevActualItemIdx_ < 0) return;
    Signal_OnActualItemChanged(std::exchange(prevActualItemIdx_, -1));
}

void WindowedList::ShowIn(int slot, int entry) {
    SceneObject* row = scroller_->GetItemFromPool(slot, false);
    if (!row) return;
    bool isThere = entry >= 0 && entry < entries_;
    row->SetLocalPosition(scroller_->IdxToLocalPosition(isThere ? static_cast<float>(entry) : -5));
    if (isThere) {
        show_(*row, entry);
    } else {
        row->SetParent(Owner().Parent(), false);
    }
    row->SetActive(isThere);
}

// --- The pinned entry

void WindowedList::Pin(int entry) {
    pinned_ = entry;
    for (SceneObject* pin : {pinnedTop.Get(), pinnedBottom.Get()})
        if (pin) pin->SetActive(false);
}

static float MiddleOf(const SceneObject& object) {
    auto corners = RectTransform::Of(object)->WorldCorners();
    return (corners[0].y + corners[1].y) / 2;
}

void WindowedList::OnFrame() {
    if (fillingScroller_ || pinned_ < 0 || pinned_ >= entries_) return;
    engine::Vector2 place = scroller_->IdxToLocalPosition(static_cast<float>(pinned_));
    float row = scroller_->scrollerContent->ToWorld(place).y;
    if (pinnedTop) pinnedTop->SetActive(row > MiddleOf(*pinnedTop));
    if (pinnedBottom) pinnedBottom->SetActive(row < MiddleOf(*pinnedBottom));
}
