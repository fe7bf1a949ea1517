#pragma once
// A scroll view whose drags can be forbidden or ended by other code.
#include "engine/ui/controls/ScrollView.h"

class ControllableScrollRect : public engine::ScrollView {
public:
    engine::Event<ControllableScrollRect*> OnUserDrag;  // at the beginning of each drag
    bool canStartDrag = true;
    bool canContinueDrag = true;  // false: ends the drag that is under way

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
};
