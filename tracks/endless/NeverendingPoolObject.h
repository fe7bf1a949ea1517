#pragma once
// An object that placeholders put beside the road, from a pool of the world or an environment.
#include "core/pool/PoolCollection.h"
#include "engine/base/EnumNames.h"

namespace Vosk::Neverending {

enum class PoolSource { FromWorldPool, FromEnvironmentPool };

template <class ObjectID>
class NeverendingPoolObject : public Core::IntrusiveListNode<NeverendingPoolObject<ObjectID>>,
                              public Pool::IPoolCollectionObject<NeverendingPoolObject<ObjectID>> {
public:
    ObjectID id{};
    int poolSize = 0;  // number created in advance
    PoolSource source = PoolSource::FromWorldPool;
    engine::Ref<engine::SceneObject> placeholder;  // the placeholder that shows it now

    static void Describe(auto& type) {
        using Self = NeverendingPoolObject;
        type.Field("id", &Self::id).Field("poolSize", &Self::poolSize).Field("source", &Self::source);
    }

    void OnEnd() override { this->pool.OnDestroyed(*this); }
};

// Destroys all instances, even those in use.
template <class T>
void DestroyWithInstances(Pool::PoolCollection<T>& pools) {
    pools.ForEach([&](T* instance) { pools.Free(*instance); });
    pools.Destroy();
}

}  // namespace Vosk::Neverending

template <>
struct engine::EnumNames<Vosk::Neverending::PoolSource> {
    using T = Vosk::Neverending::PoolSource;
    static constexpr EnumName<T> names[] = {{"FromWorldPool", T::FromWorldPool},
                                            {"FromEnvironmentPool", T::FromEnvironmentPool}};
};
