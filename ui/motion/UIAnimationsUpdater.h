#pragma once
// Lets the clips on and below its object go on while the game is paused.
#include <vector>

#include "engine/scene/Component.h"

class InterpolatedTimeEffects;
namespace engine {
class ClipPlayer;
}

class UIAnimationsUpdater : public engine::Component {
public:
    bool AvoidPause = false;  // advances the clips in every frame, not only during a pause

    void OnStart() override;
    void OnFrame() override;

private:
    std::vector<engine::Ref<engine::ClipPlayer>> anims_;
    engine::Ref<InterpolatedTimeEffects> interpTimeEffects_;
};
