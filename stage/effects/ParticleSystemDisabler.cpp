#include "stage/effects/ParticleSystemDisabler.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"

using engine::ParticleSystem;

DESCRIBE(ParticleSystemDisabler) {
    type.Needs<ParticleSystem>();
    METHODS(OnBecameVisible, OnBecameInvisible);
}

void ParticleSystemDisabler::OnCreate() {
    Get<ParticleSystem>()->SetEmission(true);
    Get<ParticleSystem>()->Stop();
}

void ParticleSystemDisabler::OnBecameVisible() {
    Get<ParticleSystem>()->SetEmission(true);
    Get<ParticleSystem>()->Play();
}

void ParticleSystemDisabler::OnBecameInvisible() {
    Get<ParticleSystem>()->SetEmission(false);
    Get<ParticleSystem>()->Stop();
}
