#pragma once
// Lets the head on the same object blink every few seconds, each head at its own times.
#include "engine/base/Random.h"
#include "engine/scene/Component.h"

class Eyelids : public engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    engine::Random chance_;  // its own: drawing from the shared generator would change matches
    float untilShut_ = 0;    // seconds; below 0 while they open again
};
