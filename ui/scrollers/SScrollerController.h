#pragma once
// A list of equal rows, however long: only as many rows exist as fit into the view and three more, and each shows the
// next index that comes in. It settles on whole rows, runs to an index, and lets a row climb to another place while
// those between make room. Sits beside the ScrollView.
#include <vector>

#include "engine/scene/Routine.h"
#include "engine/ui/RectTransform.h"
#include "ui/scrollers/SScrollItem.h"

namespace engine {
class ScrollView;
}

namespace UI::SmartScroller {

struct SScrollItemData {
    int index = -1;  // that the row shows; -1: none
    engine::Ref<SScrollItem> scrollItem;
    engine::Ref<engine::RectTransform> transform;
};

class SScrollerController : public engine::Component, public engine::SizeListener {
public:
    static constexpr int extraItemsCount = 3;

    engine::Event<> OnSetup;
    engine::Event<> OnScrolling;  // the content has moved
    // index, toIndex, duration, delay, and whether it is over
    engine::Event<int, int, float, float, bool> OnMoveItem;
    // index, duration, delay, pivot, and whether it is over
    engine::Event<int, float, float, float, bool> OnAnimateToPosition;
    SScrollItem::ItemListener OnItemSetup, OnItemClick;  // of every row: subscribe before Setup

    // Set by the scene
    engine::Ref<engine::RectTransform> content;  // begins at its upper edge
    engine::Ref<engine::RectTransform> parent;   // the window onto it
    bool snappingOn = true;

    virtual void Setup(SScrollItem* prefab, int count, int startIndex, float pivot);
    // Puts the row at that share of the view's height, as far as the list begins above.
    void SetCurrentIndex(int index, float pivot);
    virtual void AnimateToIndex(int index, float duration, float delay, float pivot);
    // `duration` is that of each place it passes.
    virtual void MoveItem(int index, int toIndex, float duration, float delay);
    SScrollItem* GetItemAt(int index) const;
    // Fills all rows anew: with the next frame, after some seconds of game time, or at once where it is below 0.
    void RequestUpdate(float afterTime);
    void SetDirty();  // after the rows have another size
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
    float Position() const { return content->AnchoredPosition().y; }  // grows down the list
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
    float prevYPos_ = 0;            // when OnScrolling was last told
};

}  // namespace UI::SmartScroller
