#pragma once
// A scroll view whose drags others can refuse or cut off.
#include "engine/ui/controls/ScrollView.h"

class ControllableScrollRect : public engine::ScrollView {
public:
    engine::Event<ControllableScrollRect*> OnUserDrag;  // at the beginning of each drag
    bool canStartDrag = true;
    bool canContinueDrag = true;  // off: the finger loses its hold

    void OnBeginDrag(engine::PointerEvent& event) override;
    void OnDrag(engine::PointerEvent& event) override;
};
