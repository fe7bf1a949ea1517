#pragma once
// Gives its particles the sorting order 0 while theirs is lower than an open panel allows: they would show over it
// (UIPanel::particlesOrderInLayerAllowed).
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
