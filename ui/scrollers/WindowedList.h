#pragma once
// A long list on a ScrollerController. It has only as many row objects as fit into the view, and a few more; they are
// reused for the entries that come into view. The owner of the entries fills the list from a routine of its own:
//
//     list->BeginFill([this](SceneObject& row, int entry) { Show(row, entry); });  // hidden until it is ready
//     while (!AllDataIsHere()) co_await NextFrame();
//     co_await list->Fill(count, first);
//
// If the routine is stopped half way, call EndFill(). An entry may consist of two cells beside each other.
#include <functional>

#include "engine/scene/Routine.h"
#include "engine/ui/RectTransform.h"

class ScrollerController;

class WindowedList : public engine::Component, public engine::SizeListener {
public:
    using ShowEntry = std::function<void(engine::SceneObject& row, int entry)>;

    // Set by the scene
    engine::Ref<engine::SceneObject> rowTemplate;
    int scrollerPlus = 5;      // rows kept on each side of the view
    int rowsPerFrame = 4;      // made in one frame
    bool rowsFillView = true;  // rows grow a little, so that the end of the view never cuts one off
    engine::Ref<engine::SceneObject> pinnedTop, pinnedBottom;  // show the pinned entry while its row is out of view

    void BeginFill(ShowEntry show);
    engine::Routine Fill(int entries, int first);
    void EndFill();
    bool IsFilling() const { return fillingScroller_; }

    int RowsOnScreen() const { return howManyItemsOnScreen_; }  // whole ones, at least 1
    int Count() const { return entries_; }
    void Refresh();       // shows all entries in view anew
    void Pin(int entry);  // -1: none

    void Signal_OnActualItemChanged(int index);

    void OnCreate() override;
    void OnFrame() override;
    void OnSizeChanged() override;

private:
    float ViewLength() const;
    void Measure();
    void Align();
    void MakeRow(int slot);
    void Arrange(int first);
    void ShowIn(int slot, int entry);
    int RowCount() const { return mostOnScreen_ + 2 * scrollerPlus; }
    int SlotCount() const;

    engine::Ref<ScrollerController> scroller_;
    ShowEntry show_;
    int entries_ = 0, pinned_ = -1;
    int howManyItemsOnScreen_ = 0;                 // 0: not measured yet
    int mostOnScreen_ = 0;                         // the most so far; rows that were made stay
    float authoredSize_ = 0, authoredMargin_ = 0;  // the scroller's itemSize and itemsMargin, as authored
    int prevActualItemIdx_ = -1;                   // -1: the rows show nothing yet
    bool fillingScroller_ = false, hidesItems_ = false;
};
