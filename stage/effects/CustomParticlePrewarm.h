#pragma once
// Starts particles as if they had already run for one lifetime. Some modules can be on or off only for that time.
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

class CustomParticlePrewarm : public engine::Component {
public:
    struct ParticleModuleConfig {
        int module = 0;  // the number of an engine::ParticleModule; other numbers are ignored
        bool enabled = false;
    };
    std::vector<ParticleModuleConfig> modulesConfigOnPrewarm;
    engine::Ref<engine::ParticleSystem> system;  // nullptr: its own

    void OnEnable() override;
};
