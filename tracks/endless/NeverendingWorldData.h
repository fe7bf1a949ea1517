#pragma once
// A world, and an environment, which is a kind of scenery in worlds. Both have pools of objects while they are in use.
#include <algorithm>
#include <utility>
#include <vector>

#include "tracks/endless/NeverendingPoolObject.h"

namespace Vosk::Neverending {

template <class ObjectID>
class ObjectPools {
public:
    using Object = NeverendingPoolObject<ObjectID>;

    std::vector<engine::Ref<engine::SceneObject>> objects;  // templates; each has an Object and a unique name

    virtual ~ObjectPools() = default;

    virtual void Setup() {
        poolCollection_.Initialize();
        ids_.clear();
        for (engine::SceneObject* object : objects) {
            Object& original = *object->Get<Object>();
            ids_.emplace_back(original.id, poolCollection_.RegisterPrefab(original, original.poolSize));
        }
    }
    virtual void Destroy() {
        DestroyWithInstances(poolCollection_);
        ids_.clear();
    }
    bool IsInitialized() const { return !poolCollection_.IsNull(); }

    Object* Instantiate(ObjectID objectId) const {  // nullptr if no template has this id
        uint32_t poolId;
        return GetPoolID(objectId, poolId) ? poolCollection_.Instantiate(poolId) : nullptr;
    }

protected:
    bool GetPoolID(ObjectID id, uint32_t& poolId) const {
        const auto found = std::ranges::find(ids_, id, &Entry::first);
        poolId = found == ids_.end() ? 0 : found->second;
        return found != ids_.end();
    }

    void SetOrAddPoolObject(Object& newObject) {
        auto found = std::ranges::find(ids_, newObject.id, &Entry::first);
        if (found == ids_.end())
            found = ids_.emplace(found, newObject.id, 0);
        else
            poolCollection_.Unregister(found->second);
        found->second = poolCollection_.RegisterPrefab(newObject, newObject.poolSize);
    }

private:
    using Entry = std::pair<ObjectID, uint32_t>;  // an object's id, and its pool's id
    std::vector<Entry> ids_;
    Pool::PoolCollection<Object> poolCollection_;
};

template <class EnvID, class ObjectID>
class NeverendingEnvData : public ObjectPools<ObjectID> {
public:
    EnvID id{};
};

template <class WorldID, class EnvID, class ObjectID>
class NeverendingWorldData : public ObjectPools<ObjectID> {
public:
    WorldID id{};
    std::vector<EnvID> environments;
    int poolMinimumGrowth = 1;  // this and the next also apply to the pools of its environments
    float poolGrowFactor = 1.25f;

    void Setup() override {
        Pool::Pool<NeverendingPoolObject<ObjectID>>::SetMinimumGrowth(poolMinimumGrowth);
        Pool::Pool<NeverendingPoolObject<ObjectID>>::SetGrowFactor(poolGrowFactor);
        ObjectPools<ObjectID>::Setup();
    }
    bool EnvironmentIsValid(EnvID environment) const { return std::ranges::count(environments, environment) > 0; }
};

}  // namespace Vosk::Neverending
