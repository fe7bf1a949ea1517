#include "ui/effects/RevealEffectsElement.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "match/ShakeDispatcher.h"
#include "ui/effects/RandomCardEquipTokenAnim.h"

using Effect = RevealEffectsElement::EffectStruct;

DESCRIBE_RECORD(Effect) {
    FIELDS(effectType, parent, particleSystem, shakeDispatcher, toDisableWhenTurned);
}

DESCRIBE(RevealEffectsElement) {
    FIELDS(effectList);
}

const Effect* RevealEffectsElement::Find(RevealEffectsTypes effectType) const {
    for (const Effect& effect : effectList)
        if (effect.effectType == effectType) return &effect;
    return nullptr;
}

void RevealEffectsElement::SetActiveEffectByType(RevealEffectsTypes effectType, bool val) {
    const Effect* found = Find(effectType);
    if (!found) return;
    found->parent->SetActive(val);
    if (val || effectType != RevealEffectsTypes::Random) return;
    if (auto* glow = found->parent->Get<RandomCardEquipTokenAnim>()) glow->StopAnimating();
}

RevealEffectsElement::Particles RevealEffectsElement::GetParticleSystems(RevealEffectsTypes effectType) const {
    const Effect* found = Find(effectType);
    return found ? found->particleSystem : Particles();
}

ShakeDispatcher* RevealEffectsElement::GetShakeDispatcher(RevealEffectsTypes effectType) const {
    const Effect* found = Find(effectType);
    return found ? found->shakeDispatcher.Get() : nullptr;
}

void RevealEffectsElement::SetShakeDispatcherEnable(RevealEffectsTypes effectType, bool val) {
    if (ShakeDispatcher* shake = GetShakeDispatcher(effectType)) shake->isEnabled = val;
}

void RevealEffectsElement::SetBackOverEnable(RevealEffectsTypes effectType, bool val) {
    if (const Effect* found = Find(effectType))
        for (const auto& object : found->toDisableWhenTurned) object->SetActive(val);
}
