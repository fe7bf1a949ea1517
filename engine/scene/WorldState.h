#pragma once
// What the sources of World, SceneObject and Component share; private to them.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Scene {
public:
    std::string name;
    std::vector<SceneObject*> roots;
};

// The components that override one of the frame hooks, sorted by FrameOrder.
class HookList {
public:
    explicit HookList(unsigned char bit) : bit_(bit) {}
    void Add(Component* component);
    void Run(void (Component::*hook)());
    void DropQuiet();  // removes disabled and destroyed components; before their memory is freed

private:
    void Admit();  // sorts in those added since the last run

    unsigned char bit_;
    std::vector<Component*> components_, added_;
};

struct WorldState {
    std::vector<std::unique_ptr<Scene>> scenes;  // the first holds what is kept across loads
    Scene* current = nullptr;                    // where new roots go
    HookList fixedSteps{1}, frames{2}, lateFrames{4};
    std::vector<Ref<Component>> starting;
    std::vector<Ref<Entity>> toDestroy;
    std::vector<std::unique_ptr<Entity>> dead;  // freed between frames
    bool quiet = false;                         // a component was disabled since the last DropQuiet()

    static WorldState& Get();
    void StartNew();
};

}  // namespace engine
