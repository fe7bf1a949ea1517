#pragma once
// Lets the head beside it blink every few seconds, each head at its own times.
#include "engine/base/Random.h"
#include "engine/scene/Component.h"

class Eyelids : public engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Random chance_;  // its own: what is drawn from the shared one decides matches
    float untilShut_ = 0;    // seconds; below 0 while they open again
};
