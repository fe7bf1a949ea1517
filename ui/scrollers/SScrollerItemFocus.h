#pragma once
// Keeps one row of an SScrollerController visible: while that row is scrolled out of view, a strip at the upper or
// lower edge of the list shows it.
#include "ui/scrollers/SScrollerController.h"

namespace UI::SmartScroller {

class SScrollerItemFocus : public SScrollerController {
public:
    enum class State { Disabled, Top, Bottom };
    engine::Event<State, State> OnStateChanged;  // the new one, the previous one

    engine::Ref<SScrollerController> mainScroller;  // set by the scene

    // The strip shows `visibleCount` rows, with row `index` at the pivot's share of its height.
    void FocusOn(int index, int visibleCount, float pivot);
    int FocusIndex() const { return focusIndex_; }
    State CurrentState() const { return currentState_; }

    void OnCreate() override;
    void OnEnable() override { UpdateState(); }
    void OnDisable() override { UpdateState(); }
    void OnFrame() override;

private:
    void Follow();
    void UpdateState();
    State WantedState() const;
    void PinTo(float edge);
    void OnMainMoveItem(int index, int toIndex, float duration, float delay, bool finished);
    void OnMainAnimateToPosition(int index, float duration, float delay, float pivot, bool finished);

    int visibleAmount_ = 1;
    int focusIndex_ = -1;
    float focusPivot_ = 0.5f;
    State currentState_ = State::Disabled;
    float shownPosition_ = 0;  // its own scroll position in the last frame
};

}  // namespace UI::SmartScroller
