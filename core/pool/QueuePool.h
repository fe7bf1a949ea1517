#pragma once
// Instances of one template under one parent, taken in the order in which they were given back. T can be any component.
#include <deque>
#include <utility>
#include <vector>

#include "engine/scene/World.h"

template <class T>
class QueuePool {
public:
    QueuePool(T& prefab, engine::SceneObject* parent, int count) : myPrefab_(&prefab), myParent_(parent) {
        for (int i = 0; i < count; ++i) CreateNewItemInstance();
    }

    T* GetItemFromPool() {                                                          // shown
        while (!poolQueue_.empty() && !poolQueue_.front()) poolQueue_.pop_front();  // destroyed from outside
        if (poolQueue_.empty()) CreateNewItemInstance();
        T* item = poolQueue_.front();
        poolQueue_.pop_front();
        item->Owner().SetActive(true);
        return item;
    }

    void ReleaseItem(T* item) {
        item->Owner().SetActive(false);
        poolQueue_.push_back(item);
    }

    void ReleaseAllItems() {
        poolQueue_.clear();
        for (T* item : poolList_)
            if (item) ReleaseItem(item);
    }

    void Clear() {  // destroys the instances that aren't in use
        for (T* item : std::exchange(poolQueue_, {})) {
            std::erase(poolList_, engine::Ref<T>(item));
            if (!item) continue;
            while (engine::SceneObject* child = item->Owner().Child(0)) child->DestroyNow();
            item->Owner().Destroy();
        }
    }

    const std::vector<engine::Ref<T>>& PoolList() const { return poolList_; }  // all instances

private:
    void CreateNewItemInstance() {
        engine::SceneObject* copy = engine::World::Clone(myPrefab_->Owner());
        copy->SetActive(false);
        copy->SetParent(myParent_, false);
        poolList_.emplace_back(copy->template Get<T>());
        poolQueue_.push_back(poolList_.back());
    }

    std::vector<engine::Ref<T>> poolList_;
    std::deque<engine::Ref<T>> poolQueue_;
    engine::Ref<T> myPrefab_;
    engine::Ref<engine::SceneObject> myParent_;
};
