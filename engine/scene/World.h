#pragma once
// All scenes, and the frame that updates them. Main thread only.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// A scene that is being loaded. It is added at the start of a frame.
struct SceneLoad {
    std::string name;
    float progress = 0;  // 0 to 1
    bool done = false;
    bool failed = false;  // there is no such scene, or it can't be read; `done` is true as well
};

// Parts of the frame where the engine's other systems do their work, in this order. Physics comes after each fixed
// step, and before frame hooks and due routines. Late frame hooks come between Animation and Layout.
enum class Phase { Input, Clocks, Physics, Animation, Layout, Draw, End };

class World {
public:
    static SceneObject* Create(std::string_view name, SceneObject* parent = nullptr);
    // A copy with everything below it: authored fields are copied, and references inside point into the copy.
    static SceneObject* Clone(const SceneObject& original, SceneObject* parent = nullptr);
    static SceneObject* Clone(std::string_view templateName, SceneObject* parent = nullptr);  // from content/templates

    // Active objects only, in the order of scenes and hierarchy. `path` may be a name or "Parent/Child".
    static SceneObject* Find(std::string_view path);
    static SceneObject* FindWithTag(std::string_view tag);
    static std::vector<SceneObject*> FindAllWithTag(std::string_view tag);
    template <class T>
    static T* FindFirst(bool alsoInactive = false) {
        for (SceneObject* root : Roots())
            if (T* found = root->GetBelow<T>(alsoInactive)) return found;
        return nullptr;
    }
    template <class T>
    static std::vector<T*> FindAll(bool alsoInactive = false) {
        std::vector<T*> all;
        for (SceneObject* root : Roots())
            for (T* found : root->GetAllBelow<T>(alsoInactive)) all.push_back(found);
        return all;
    }
    static std::vector<SceneObject*> Roots();  // of all scenes, kept objects first

    // Scenes are content/scenes/NAME.xml. Without `additive`, all others are unloaded first, but not kept objects.
    static std::shared_ptr<SceneLoad> LoadScene(std::string_view name, bool additive = true);
    static bool LoadSceneNow(std::string_view name);  // additively, before this returns; for tests
    static void UnloadScene(std::string_view name);
    static bool IsSceneLoaded(std::string_view name);
    static void Keep(SceneObject& root);  // it outlives the scene that it came with
    static void OnSceneLoaded(std::function<void(const std::string& name)> handler);

    static void RunFrame();
    // Calls `step` in this phase of every frame, for the engine's other systems. Lower orders come first.
    static void AddStep(Phase phase, int order, void (*step)());

    static void NotifyPause(bool paused);
    static void NotifyFocus(bool focused);
    static void Quit();  // the program ends after this frame; quit hooks have run when it returns
    static bool IsQuitting();

    static void Clear();  // destroys all objects; the world is empty and new afterwards

    // For the engine's own sources.
    static void Awaken(const std::vector<SceneObject*>& roots);  // creates and enables active components in CreateOrder
    static void StartIfLive(Component& component);

private:
    static SceneObject* CopyBare(const SceneObject& original, SceneObject* parent,
                                 std::vector<std::pair<Entity*, Entity*>>& pairs);
};

// `static const AtPhase animate(Phase::Animation, 0, &Animator::UpdateAll);` in the source of a system.
class [[maybe_unused]] AtPhase {
public:
    AtPhase(Phase phase, int order, void (*step)()) { World::AddStep(phase, order, step); }
};

// Makes a world for a test with a clock of its own, and clears it at the end.
class TestWorld {
public:
    TestWorld();
    ~TestWorld();
    void Run(double seconds, double frame = 1.0 / 60);  // at least one frame

private:
    std::unique_ptr<class ManualClock> clock_;
};

}  // namespace engine
