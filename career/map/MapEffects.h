#pragma once
// Functions for the map's particle effects.
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/SceneObject.h"

namespace MapEffects {

inline void SetLooping(const engine::SceneObject& effect, bool looping) {
    for (engine::ParticleSystem* system : effect.GetAllBelow<engine::ParticleSystem>(true)) system->looping = looping;
}

inline void PlayAt(engine::ParticleSystem& effect, const engine::Vector3& position) {  // from its start
    effect.Owner().SetPosition(position);
    effect.Stop();
    effect.Owner().SetActive(true);
    effect.Play();
}

}  // namespace MapEffects
