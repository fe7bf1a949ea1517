#pragma once
// What a ball sounds like: the kick, and all that it touches.
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

class BallSounds : public engine::Component {
public:
    void OnHit(const BallHit& hit);
    engine::Routine OnShot(float delay);
    void PlayThunder(int clip, bool loop, float volume);
    void StopThunderLoop();
    void PlayGoldStart();
    void PlayFireRing();
};
