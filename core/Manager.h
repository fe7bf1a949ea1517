#pragma once
// Base of every singleton manager: `class UIManager : public Manager<UIManager>`. Most are placed in scenes and found
// with Get(); GetOrCreate() is for the few that may be needed before any scene holds them. A base class that several
// managers share is the second parameter. Main thread only.
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

template <class T, class Base = engine::Component>
class Manager : public Base {
public:
    // The one created last, else the first active one of the loaded scenes; nullptr when there is none.
    static T* Get() {
        engine::Ref<T>& registered = *instance;
        if (!registered) registered = engine::World::FindFirst<T>();
        return registered;
    }

    // Also makes one, on an object named after the class, unless one has already been destroyed in this run: calls
    // while the game ends must not create it again.
    static T* GetOrCreate(bool dontDestroyOnLoad = false) {
        if (T* found = Get()) return found;
        if (*isDestroyed) return nullptr;
        engine::SceneObject* object = engine::World::Create(engine::TypeOf<T>().Name());
        *instance = object->AddComponent<T>();
        if (dontDestroyOnLoad) engine::World::Keep(*object);
        return *instance;
    }

private:
    void BeforeCreate() final {
        *instance = static_cast<T*>(this);
        *isDestroyed = false;
    }
    void BeforeEnd() final {
        *instance = nullptr;
        *isDestroyed = true;
    }

    static inline engine::PerRun<engine::Ref<T>> instance;
    static inline engine::PerRun<bool> isDestroyed;
};
