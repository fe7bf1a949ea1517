#pragma once
// The effects around a card that is turned over, by the type of the card.
#include <vector>

#include "engine/base/EnumNames.h"
#include "engine/scene/Component.h"

class ShakeDispatcher;
namespace engine {
class ParticleSystem;
}

enum class RevealEffectsTypes { Premium, Vip, Random };
template <>
struct engine::EnumNames<RevealEffectsTypes> {
    using T = RevealEffectsTypes;
    static constexpr EnumName<T> names[] = {{"Premium", T::Premium}, {"Vip", T::Vip}, {"Random", T::Random}};
};

// For a type that isn't in effectList, setters do nothing and getters return nothing.
class RevealEffectsElement : public engine::Component {
public:
    using Particles = std::vector<engine::Ref<engine::ParticleSystem>>;
    struct EffectStruct {
        RevealEffectsTypes effectType = RevealEffectsTypes::Premium;
        engine::Ref<engine::SceneObject> parent;
        Particles particleSystem;
        engine::Ref<ShakeDispatcher> shakeDispatcher;
        std::vector<engine::Ref<engine::SceneObject>> toDisableWhenTurned;
    };
    std::vector<EffectStruct> effectList;

    void SetActiveEffectByType(RevealEffectsTypes effectType, bool val);
    Particles GetParticleSystems(RevealEffectsTypes effectType) const;
    ShakeDispatcher* GetShakeDispatcher(RevealEffectsTypes effectType) const;
    void SetShakeDispatcherEnable(RevealEffectsTypes effectType, bool val);
    void SetBackOverEnable(RevealEffectsTypes effectType, bool val);

private:
    const EffectStruct* Find(RevealEffectsTypes effectType) const;
};
