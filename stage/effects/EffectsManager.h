#pragma once
// Effects by name, each shown at a place for its lifetime.
#include <map>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

namespace engine {
struct RayHit;
}

struct Effect {
    engine::Ref<engine::SceneObject> EffectPrefab;  // its name is the effect's
    bool IsCached = false;                          // finished copies are used again
    float Lifetime = 0;                             // seconds
};

class EffectsManager : public engine::Component {
public:
    std::vector<Effect> Effects;

    static EffectsManager* Instance();  // or nullptr

    engine::SceneObject* AddEffect(const std::string& name, const engine::Vector3& position);  // nullptr if unknown
    void AddStealFX(const engine::Vector3& position) { Play("FX_Steal", position); }
    void AddBlockFX(const engine::Vector3& position) { Play("FX_Block", position); }
    void OnTableHit(const engine::Vector3& point, const engine::Vector3& normal) {
        Play("Fx_dustImpact", point - normal * 0.05f);
    }
    void OnRingHit(const engine::RayHit& contact);
    void OnBounceTargetHit(const engine::Vector3& point) { Play("Fx_goalWave", point); }

    int GetTotalEffectsCount() const { return static_cast<int>(effectsMap_.size()); }
    int GetTotalCachedEffectsCount() const;
    const std::vector<Effect>& GetEffectsEditor() const { return Effects; }

    void OnCreate() override;

private:
    void Play(const std::string& name, const engine::Vector3& position);
    engine::SceneObject* Spawn(const Effect& effect);
    engine::SceneObject* FromCache(const std::string& name, const Effect& effect);

    std::map<std::string, Effect> effectsMap_;
    std::map<std::string, std::vector<engine::Ref<engine::SceneObject>>> effectsCache_;
    engine::Ref<engine::SceneObject> parent_;
};
