#include "stage/effects/EffectsManager.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/physics/Solid.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/DisableAfterTimeout.h"

using engine::SceneObject;

DESCRIBE_RECORD(Effect) {
    FIELDS(EffectPrefab, IsCached, Lifetime);
}

DESCRIBE(EffectsManager) {
    FIELDS(Effects);
}

static engine::Routine DestroyEffectAfter(engine::Ref<SceneObject> effect, float seconds) {
    co_await engine::Seconds(seconds);
    if (effect) effect->Destroy();
}

EffectsManager* EffectsManager::Instance() {
    return *engine::instanceOf<EffectsManager>;
}

void EffectsManager::OnCreate() {
    *engine::instanceOf<EffectsManager> = this;
    for (const Effect& effect : Effects)
        if (effect.EffectPrefab) effectsMap_.emplace(effect.EffectPrefab->Name(), effect);
}

SceneObject* EffectsManager::Spawn(const Effect& effect) {
    if (!parent_) parent_ = engine::World::Find("DontDestroyOnLoad");
    SceneObject* object = engine::World::Clone(*effect.EffectPrefab, parent_);
    object->SetName(effect.EffectPrefab->Name());
    object->SetRotation({});
    return object;
}

SceneObject* EffectsManager::FromCache(const std::string& name, const Effect& effect) {
    auto& cache = effectsCache_[name];
    for (SceneObject* object : cache)
        if (object && !object->IsActiveSelf()) return object;
    return cache.emplace_back(Spawn(effect));
}

SceneObject* EffectsManager::AddEffect(const std::string& name, const engine::Vector3& position) {
    const auto found = effectsMap_.find(name);
    if (found == effectsMap_.end()) return nullptr;
    const Effect& effect = found->second;
    SceneObject* object = effect.IsCached ? FromCache(name, effect) : Spawn(effect);
    object->SetPosition(position);
    object->SetActive(true);
    if (effect.IsCached) {
        auto* timer = object->Get<DisableAfterTimeout>();
        (timer ? timer : object->AddComponent<DisableAfterTimeout>())->Init(effect.Lifetime);
    } else {
        StartRoutine(DestroyEffectAfter(object, effect.Lifetime));
    }
    return object;
}

void EffectsManager::Play(const std::string& name, const engine::Vector3& position) {
    const SceneObject* object = AddEffect(name, position);
    if (auto* particles = object ? object->Get<engine::ParticleSystem>() : nullptr) particles->Play();
}

void EffectsManager::OnRingHit(const engine::RayHit& contact) {
    OnTableHit(contact.point, contact.normal);
}

int EffectsManager::GetTotalCachedEffectsCount() const {
    size_t count = 0;
    for (const auto& [name, cache] : effectsCache_) count += cache.size();
    return static_cast<int>(count);
}
