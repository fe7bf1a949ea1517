#pragma once
// Sounds that a scene brings along. The sound manager knows them until the next scene brings its own; the component
// destroys itself once they are handed over.
#include <vector>

#include "engine/audio/Sound.h"
#include "engine/scene/Component.h"

class SceneAudioClips : public engine::Component {
public:
    std::vector<const engine::Sound*> SceneClips;  // set by the scene

    void OnCreate() override;
};
