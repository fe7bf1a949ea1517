#pragma once
// A list of equal rows, of any length. Only as many row objects exist as fit into the view, and three more; those that
// leave the view are reused at the other end. The list snaps to whole rows, can scroll to an index, and can move a row
// to another place while the rows between make room. Belongs on the object of the ScrollView.
#include <vector>

#include "engine/scene/Routine.h"
#include "engine/ui/RectTransform.h"
#include "ui/scrollers/SScrollItem.h"

namespace engine {
class ScrollView;
}

namespace UI::SmartScroller {

struct SScrollItemData {
    int index = -1;  // of the entry that the row shows; -1: none
    engine::Ref<SScrollItem> scrollItem;
    engine::Ref<engine::RectTransform> transform;
};

class SScrollerController : public engine::Component, public engine::SizeListener {
public:
    static constexpr int extraItemsCount = 3;

    engine::Event<> OnSetup;
    engine::Event<> OnScrolling;  // the content has moved
    // index, toIndex, duration, delay, and whether the move has ended
    engine::Event<int, int, float, float, bool> OnMoveItem;
    // index, duration, delay, pivot, and whether the animation has ended
    engine::Event<int, float, float, float, bool> OnAnimateToPosition;
    SScrollItem::ItemListener OnItemSetup, OnItemClick;  // of every row: subscribe before Setup

    // Set by the scene
    engine::Ref<engine::RectTransform> content;  // begins at its upper edge
    engine::Ref<engine::RectTransform> parent;   // the view, which shows a part of it
    bool snappingOn = true;

    virtual void Setup(SScrollItem* prefab, int count, int startIndex, float pivot);
    // Scrolls the row to `pivot` in the view (0: the top, 1: the bottom), but never above the first row.
    void SetCurrentIndex(int index, float pivot);
    virtual void AnimateToIndex(int index, float duration, float delay, float pivot);
    // `duration` is for each place that the row passes.
    virtual void MoveItem(int index, int toIndex, float duration, float delay);
    SScrollItem* GetItemAt(int index) const;
    // Sets up all rows again: at once if `afterTime` is below 0, else in the next frame. Above 0, it does so once more
    // after that many seconds of game time.
    void RequestUpdate(float afterTime);
    void SetDirty();  // call it after the size of the rows has changed
    void Clear() { itemsCount_ = 0; }

    SScrollItem* ItemPrefab() const { return itemPrefab_; }
    engine::Vector2 ParentSize() const { return parentSize_; }
    engine::Vector2 ChildSize() const { return childSize_; }
    int ItemsCount() const { return itemsCount_; }
    int VisibleCount() const { return visibleCount_; }
    int ActiveCount() const { return activeCount_; }
    int CurrentIndex() const { return currentIndex_; }  // the first row in view
    const std::vector<SScrollItemData>& PoolItems() const { return poolItems_; }

    void OnFrame() override;
    void OnSizeChanged() override;

protected:
    float Position() const { return content->AnchoredPosition().y; }  // grows as the list scrolls down
    bool RebindIsDue() const { return forceUpdate_; }

private:
    engine::ScrollView* ScrollRect();
    float PositionOf(int index, float pivot) const;
    void CountRows();
    void MakeRows();
    void BindRows();
    void Settle();
    void TellScrolling();
    engine::Routine AnimatingToIndex(int index, float duration, float delay, float pivot);
    engine::Routine MovingItem(int index, int toIndex, float duration, float delay);
    SScrollItemData* NearestRow(int index);

    std::vector<SScrollItemData> poolItems_;
    engine::Ref<engine::ScrollView> scrollRect_;
    engine::Ref<SScrollItem> itemPrefab_;
    engine::Vector2 parentSize_, childSize_;
    int itemsCount_ = 0, visibleCount_ = 0, activeCount_ = 0, currentIndex_ = 0;
    bool forceUpdate_ = false;
    engine::RoutineHandle animation_;
    double futureUpdateTime_ = -1;  // of the game; -1: no refresh is due
    float prevYPos_ = 0;            // at the last OnScrolling
};

}  // namespace UI::SmartScroller
