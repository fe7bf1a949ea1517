#pragma once
// For what comes up by itself where the player may be tapping: the object takes no touches for a moment after it has
// been switched on, with all that lies in it. They were meant for what was there before.
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class TouchDelay : public engine::Component, public engine::TouchGate {
public:
    float seconds = 0.7f;  // of real time: to grow in, to be seen, and to hold a finger back

    void OnEnable() override;
    void OnDisable() override;
    bool TakesTouches() const override;
    void Skip() { shownAt_ = -seconds; }  // this time the player has asked for it

private:
    double shownAt_ = 0;
    bool isHiddenWithPage_ = false;  // it comes back as he has left it
};
