#pragma once
// Reusable instances of one template, for things that appear and disappear often: they are shown and hidden instead of
// created and destroyed. An element is a component that is in the pool's lists and gets its callbacks:
//
//     class Flyer : public Vosk::Core::IntrusiveListNode<Flyer>, public Vosk::Pool::IPoolObject<Flyer> { … };
#include <cmath>
#include <cstdint>
#include <memory>

#include "core/collections/IntrusiveList.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace Vosk::Pool {

// A handle: copies refer to the same pool, and each instance of the pool holds one.
template <class T>
class Pool {
public:
    Pool() = default;  // refers to no pool
    // With `isAPrefab`, `source` is a template outside the scene. Otherwise it becomes the first free instance.
    explicit Pool(T& source, bool isAPrefab, int startCapacity = 0) : state_(std::make_shared<State>()) {
        state_->original = &source;
        if (!isAPrefab) Adopt(source);
        if (startCapacity > Capacity()) SetCapacity(startCapacity);
    }

    bool IsNull() const { return !state_ || !state_->original; }
    T* Original() const { return state_ ? state_->original.Get() : nullptr; }
    Core::IntrusiveList<T>* FreeList() const { return state_ ? &state_->freeList : nullptr; }
    Core::IntrusiveList<T>* UsedList() const { return state_ ? &state_->usedList : nullptr; }

    // Shows a free instance, the one freed last, and moves it to the used ones. nullptr, with a warning, if there is
    // none and the pool can't grow.
    T* Get() const {
        if (IsNull()) return nullptr;
        if (!state_->freeList.Tail()) Grow();
        T* instance = state_->freeList.Tail();
        if (!instance) {
            engine::Log::Warning("Pool Tail Is Null");
            return nullptr;
        }
        state_->freeList.Remove(instance);
        state_->usedList.Add(instance);
        instance->Owner().SetActive(true);
        instance->OnRequested();
        instance->isUsed = true;
        return instance;
    }

    void Free(T& instance) const {
        if (IsNull() || !instance.isUsed) return;
        instance.isUsed = false;
        instance.OnFreed();
        instance.Owner().SetActive(false);
        state_->usedList.Remove(&instance);
        state_->freeList.Add(&instance);
    }

    // For an instance that is destroyed from outside the pool, for example with its scene.
    void OnDestroyed(T& instance) const {
        if (!IsNull()) (instance.isUsed ? state_->usedList : state_->freeList).Remove(&instance);
    }

    int Capacity() const { return state_ ? state_->freeList.Count() + state_->usedList.Count() : 0; }
    void SetCapacity(int value) const {  // used instances are never destroyed
        if (IsNull()) return;
        while (Capacity() < value) NewInstance();
        for (int tooMany = Capacity() - value; tooMany > 0 && state_->freeList.Tail(); --tooMany) {
            T* instance = state_->freeList.Tail();
            state_->freeList.Remove(instance);
            instance->Owner().Destroy();
        }
    }

    // Free instances are destroyed; used ones stay in the scene, on their own.
    void Destroy() {
        if (IsNull()) return;
        SetCapacity(0);
        state_->original = nullptr;
        state_->freeList.Clear();
        state_->usedList.Clear();
        state_.reset();
    }

    // If no instance is free, the capacity is multiplied by the factor, plus the minimum. Shared by all pools of T.
    static int MinimumGrowth() { return minimumGrowth; }
    static void SetMinimumGrowth(int value) { minimumGrowth = std::max(value, growFactor <= 1 ? 1 : 0); }
    static float GrowFactor() { return growFactor; }
    static void SetGrowFactor(float value) { growFactor = std::max(value, 1.0f); }

private:
    struct State {
        engine::Ref<T> original;
        uint32_t nextInstanceID = 0;
        Core::IntrusiveList<T> freeList, usedList;
    };

    void Adopt(T& instance) const {
        state_->freeList.Add(&instance);
        instance.pool = *this;
        instance.instanceID = state_->nextInstanceID++;
        instance.isUsed = false;
        instance.OnInstantiation();
        instance.Owner().SetActive(false);
    }
    void NewInstance() const { Adopt(*engine::World::Clone(state_->original->Owner())->template Get<T>()); }
    void Grow() const {
        float grown = growFactor * static_cast<float>(Capacity());
        if (std::isfinite(grown)) SetCapacity(engine::RoundToInt(grown) + minimumGrowth);
    }

    std::shared_ptr<State> state_;
    static inline int minimumGrowth = 8;
    static inline float growFactor = 2;
};

// What an instance knows of its pool, and the callbacks that it gets from the pool.
template <class T>
class IPoolObject {
public:
    Pool<T> pool;
    uint32_t instanceID = 0;
    bool isUsed = false;

    virtual void OnInstantiation() {}  // once, before it is hidden for the first time
    virtual void OnRequested() {}      // each time it is taken; it is shown already
    virtual void OnFreed() {}          // each time it is given back; it is still shown

protected:
    ~IPoolObject() = default;
};

}  // namespace Vosk::Pool
