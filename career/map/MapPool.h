#pragma once
// An object pool of the map. It is created when it is first needed, and can be warmed up over several frames.
#include <functional>
#include <optional>

#include "app/resources/FrameDelayer.h"
#include "core/pool/QueuePool.h"

template <class T>
class MapPool {
public:
    void Create(T& prefab, engine::SceneObject& parent, int size) {  // unless it exists
        if (!pool_) pool_.emplace(prefab, &parent, size);
    }
    bool Exists() const { return pool_.has_value(); }

    T* Take() { return pool_->GetItemFromPool(); }  // the item is then active
    void Release(engine::Ref<T>& slot) {            // also empties the slot
        if (slot) pool_->ReleaseItem(slot);
        slot = nullptr;
    }
    void Clear() {  // what is in use stays
        if (pool_) pool_->Clear();
    }

    // Shows `count` instances one after another, each for one step, and then releases them all.
    void WarmUp(FrameDelayer& delayer, int count, std::function<void(T&)> prepare = {}) {
        delayer.AddRequest(std::make_shared<FrameDelayedCallbackInvocationRequest>([this, count, prepare](int step) {
            if (!generated_.empty() && generated_.back()) generated_.back()->Owner().SetActive(false);
            if (step < count) {
                generated_.emplace_back(Take());
                if (prepare) prepare(*generated_.back());
                return false;
            }
            for (engine::Ref<T>& item : std::exchange(generated_, {})) Release(item);
            return true;
        }));
    }

private:
    std::optional<QueuePool<T>> pool_;
    std::vector<engine::Ref<T>> generated_;
};
