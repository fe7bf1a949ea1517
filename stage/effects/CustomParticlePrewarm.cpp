#include "stage/effects/CustomParticlePrewarm.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"

DESCRIBE_RECORD(CustomParticlePrewarm::ParticleModuleConfig) {
    FIELDS(module, enabled);
}

DESCRIBE(CustomParticlePrewarm) {
    FIELDS(modulesConfigOnPrewarm, system);
}

void CustomParticlePrewarm::OnEnable() {
    using engine::ParticleModule;
    if (!system) system = Get<engine::ParticleSystem>();
    if (!system) return;
    std::vector<std::pair<ParticleModule, bool>> before;
    for (const auto& [number, enabled] : modulesConfigOnPrewarm) {
        const auto module = static_cast<ParticleModule>(number);
        if (module < ParticleModule::Emission || module > ParticleModule::CustomData) continue;
        before.emplace(before.begin(), module, system->HasModule(module));
        system->SetModule(module, enabled);
    }
    system->Simulate(system->lifetime.high);
    for (const auto& [module, wasEnabled] : before) system->SetModule(module, wasEnabled);
    system->Play();
}
