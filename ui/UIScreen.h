#pragma once
// Refers to a page, popup or panel of the menus by its name among the children of the pages' root. Scenes may lack it,
// so test it before use, like any reference. UIRoot has most of them as fields.
#include "engine/scene/SceneObject.h"

class UIScreen {
public:
    explicit constexpr UIScreen(const char* name) : name_(name) {}

    const char* Name() const { return name_; }
    engine::SceneObject* Object() const;
    bool IsActive() const;  // it shows now

private:
    const char* name_;
    mutable engine::Ref<engine::SceneObject> object_;
};

// The same with the class of the screen. Only code that uses the screen needs the header of that class.
template <class T>
class UIScreenOf : public UIScreen {
public:
    using UIScreen::UIScreen;
    T* Get() const { return Object() ? Object()->template Get<T>() : nullptr; }
    operator T*() const { return Get(); }
    T* operator->() const { return engine::Ref<T>(Get()).operator->(); }
};
