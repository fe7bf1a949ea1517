#pragma once
// A part of a scene object: everything that lives in a scene derives from this. A class overrides the hooks that it
// needs, and describes its fields and methods in its source file (Type.h).
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {

class Routine;
class RoutineHandle;
class RoutineTask;
class SceneObject;
class TypeInfo;

class Component : public Entity {
public:
    Component();
    ~Component() override;

    virtual void OnAttach() {}     // as soon as it is on its object, before any field is set
    virtual void OnCreate() {}     // once, when the object is first active; its authored fields are set by then
    virtual void OnEnable() {}     // each time when it becomes active and enabled
    virtual void OnStart() {}      // once, before its first step or frame
    virtual void OnFixedStep() {}  // every fixed step of game time
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}  // after routines and animations
    virtual void OnDisable() {}
    virtual void OnEnd() {}  // once, and only if it was created
    virtual void OnApplicationPause(bool /*paused*/) {}
    virtual void OnApplicationFocus(bool /*focused*/) {}
    virtual void OnApplicationQuit() {}
    virtual void OnFieldsChanged() {}  // after content, cloning or an animation set fields; may come before OnCreate

    SceneObject& Owner() const { return *owner_; }
    const TypeInfo& Type() const { return *type_; }
    std::string Description() const override;  // "Type on path/of/the/object"

    bool IsEnabled() const { return enabled_; }  // its own flag; its object may still be inactive
    void SetEnabled(bool enabled);
    bool IsLive() const { return live_; }  // enabled, and its object is active in the hierarchy

    template <class T>
    T* Get() const;  // the first T on the same object, or nullptr; include SceneObject.h

    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines();  // also from inside one of them

    void Destroy();  // at the end of the frame; until then it counts as alive
    void DestroyNow();

private:
    friend class SceneObject;
    friend class World;
    friend class RoutineTask;
    friend class HookList;
    friend class ContentReader;
    // For base classes: called before OnCreate and before OnEnd, even where a subclass overrides those two.
    virtual void BeforeCreate() {}
    virtual void BeforeEnd() {}

    void GoLive();
    void GoQuiet();
    void End();

    SceneObject* owner_ = nullptr;
    const TypeInfo* type_ = nullptr;
    std::vector<std::shared_ptr<RoutineTask>> routines_;
    bool enabled_ = true;
    bool created_ = false;
    bool started_ = false;
    bool live_ = false;
    unsigned char listed_ = 0;  // one bit for each HookList that holds it
};

}  // namespace engine
