#pragma once
// Pools for several templates of one type, each known by a small number and by its object's name.
#include <string>
#include <string_view>
#include <vector>

#include "core/pool/Pool.h"
#include "engine/base/OrderedMap.h"

namespace Vosk::Pool {

template <class T>
class PoolCollection;

template <class T>
class IPoolCollectionObject : public IPoolObject<T> {
public:
    PoolCollection<T> poolCollection;  // the one that it was taken from
    uint32_t originalID = 0;           // the number of its template

protected:
    ~IPoolCollectionObject() = default;
};

// A handle: copies refer to the same collection.
template <class T>
class PoolCollection {
public:
    static constexpr uint32_t kNoID = ~0u;

    bool IsNull() const { return !state_; }
    void Initialize() { state_ = std::make_shared<State>(); }

    // Returns the number of the new pool, or kNoID if there is a template with this name already.
    uint32_t RegisterPrefab(T& original, int poolSize = 0) { return Register(original, true, poolSize); }
    uint32_t RegisterInstance(T& original, int poolSize = 0) { return Register(original, false, poolSize); }

    void Unregister(uint32_t originalID) {
        Pool<T>* pool = FindPool(originalID);
        if (!pool) return;
        pool->Destroy();
        state_->freeIDs.push_back(originalID);
        for (const auto& [name, id] : state_->idsByName) {
            if (id != originalID) continue;
            state_->idsByName.erase(std::string(name));
            break;
        }
    }

    void Destroy() {
        if (!state_) return;
        for (Pool<T>& pool : state_->poolsByID) pool.Destroy();
        *state_ = {};
        state_.reset();
    }

    uint32_t GetOriginalID(std::string_view originalName) const {
        const uint32_t* id = state_ ? state_->idsByName.Find(originalName) : nullptr;
        return id ? *id : kNoID;
    }
    uint32_t GetOriginalID(const T& original) const { return original.originalID; }

    // `original` is a number, a name or the template itself. nullptr where there is no such pool.
    template <class Original>
    T* Instantiate(const Original& original) const {
        uint32_t id = IDOf(original);
        Pool<T>* pool = FindPool(id);
        T* instance = pool ? pool->Get() : nullptr;
        if (!instance) return nullptr;
        instance->originalID = id;
        instance->poolCollection = *this;
        return instance;
    }
    template <class Original>
    Core::IntrusiveList<T>* GetActiveList(const Original& original) const {
        Pool<T>* pool = FindPool(IDOf(original));
        return pool ? pool->UsedList() : nullptr;
    }
    template <class Original>
    Core::IntrusiveList<T>* GetInactiveList(const Original& original) const {
        Pool<T>* pool = FindPool(IDOf(original));
        return pool ? pool->FreeList() : nullptr;
    }

    bool Free(T& instance) const {  // false when its pool is gone
        if (instance.pool.IsNull()) return false;
        instance.pool.Free(instance);
        return true;
    }

    // For each used instance, by template and in the order of taking. The action may free the instance that it gets.
    template <class Action>
    void ForEach(const Action& action) const {
        for (size_t id = 0; state_ && id < state_->poolsByID.size(); ++id)
            if (Pool<T>* pool = FindPool(static_cast<uint32_t>(id))) pool->UsedList()->ForEach(action);
    }

private:
    struct State {
        engine::OrderedMap<std::string, uint32_t> idsByName;
        std::vector<Pool<T>> poolsByID;
        std::vector<uint32_t> freeIDs;  // the last one is taken next
    };

    uint32_t Register(T& original, bool isAPrefab, int poolSize) {
        if (!state_) Initialize();
        const std::string& name = original.Owner().Name();
        if (state_->idsByName.contains(name)) {
            engine::Log::Error(engine::Str("a pool for ", name, " is registered already"));
            return kNoID;
        }
        uint32_t id = static_cast<uint32_t>(state_->poolsByID.size());
        if (state_->freeIDs.empty()) {
            state_->poolsByID.emplace_back();
        } else {
            id = state_->freeIDs.back();
            state_->freeIDs.pop_back();
        }
        original.originalID = id;
        state_->idsByName.Set(name, id);
        state_->poolsByID[id] = Pool<T>(original, isAPrefab, poolSize);
        return id;
    }

    uint32_t IDOf(const T& original) const { return GetOriginalID(original); }
    uint32_t IDOf(std::string_view originalName) const { return GetOriginalID(originalName); }
    uint32_t IDOf(uint32_t id) const { return id; }
    Pool<T>* FindPool(uint32_t id) const {
        return state_ && id < state_->poolsByID.size() && !state_->poolsByID[id].IsNull() ? &state_->poolsByID[id]
                                                                                          : nullptr;
    }

    std::shared_ptr<State> state_;
};

}  // namespace Vosk::Pool
