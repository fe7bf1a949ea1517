#pragma once
// Plays the clip beside it now and then, to draw the eye. Waits for the game while it is paused.
#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

class UIPlayAnimWithFrequence : public engine::Component {
public:
    float firstTimeFreqMin = 4, firstTimeFreqMax = 8;  // seconds before the first time
    float timeFreqMin = 5, timeFreqMax = 5;            // and between the others
    float animSpeed = 1;

    void OnSetTimeFreqValues();  // another wait

    void OnEnable() override;
    void OnFrame() override;

private:
    engine::Ref<engine::ClipPlayer> anim_;
    float timeFreq_ = 0;
    double lastTime_ = -1;
    bool animating_ = false;
};
