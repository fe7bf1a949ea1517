#pragma once
// For objects that appear by themselves where the player may be tapping. For a moment after such an object is
// activated, it and all its children take no touches: the player meant what was there before.
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class TouchDelay : public engine::Component, public engine::TouchGate {
public:
    float seconds = 0.7f;  // of real time: enough to appear, be seen, and stop a tap

    void OnEnable() override;
    void OnDisable() override;
    bool TakesTouches() const override;
    void Skip() { shownAt_ = -seconds; }  // no delay this time: the player has asked for the object

private:
    double shownAt_ = 0;
    bool isHiddenWithPage_ = false;  // hidden only because its page is; comes back without a delay
};
