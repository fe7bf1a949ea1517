#pragma once
// Plays the clip on the same object now and then, to draw attention. Waits while the game is paused.
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

class UIPlayAnimWithFrequence : public engine::Component {
public:
    float firstTimeFreqMin = 4, firstTimeFreqMax = 8;  // seconds before the first time
    float timeFreqMin = 5, timeFreqMax = 5;            // seconds between later times
    float animSpeed = 1;

    void OnSetTimeFreqValues();  // chooses a new waiting time

    void OnEnable() override;
    void OnFrame() override;

private:
    engine::Ref<engine::ClipPlayer> anim_;
    float timeFreq_ = 0;
    double lastTime_ = -1;
    bool animating_ = false;
};
