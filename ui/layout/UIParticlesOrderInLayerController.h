#pragma once
// Lets particles sink behind an open panel that wants no others before it.
#include <utility>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

class UIParticlesOrderInLayerController : public engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    using Particles = engine::Ref<engine::ParticleSystem>;
    std::vector<std::pair<Particles, int>> orderInLayerBackup_;  // as they were authored
    Particles mainParticleSystem_;
    int refLayer_ = 0;
    bool defaultSituation_ = true;
};
