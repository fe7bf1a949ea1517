#pragma once
// Starts particles as if they had run for a lifetime, with some of their modules switched differently for that time.
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

class CustomParticlePrewarm : public engine::Component {
public:
    struct ParticleModuleConfig {
        int module = 0;  // the number of an engine::ParticleModule; any other is passed over
        bool enabled = false;
    };
    std::vector<ParticleModuleConfig> modulesConfigOnPrewarm;
    engine::Ref<engine::ParticleSystem> system;  // none: its own

    void OnEnable() override;
};
