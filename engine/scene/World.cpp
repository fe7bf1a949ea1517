#include "engine/scene/World.h"

#include <algorithm>
#include <unordered_map>

#include "engine/base/Random.h"
#include "engine/scene/Content.h"
#include "engine/scene/ContentReader.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/RoutineTask.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/WorldState.h"

namespace engine {

WorldState& WorldState::Get() {
    static WorldState state;
    if (!state.current) state.StartNew();
    return state;
}

void WorldState::StartNew() {
    scenes.clear();
    scenes.push_back(std::make_unique<Scene>());
    scenes.back()->name = "(kept)";
    scenes.push_back(std::make_unique<Scene>());
    current = scenes.back().get();
}

// --- Frame hooks

void HookList::Add(Component* component) {
    if (component->listed_ & bit_) return;
    component->listed_ |= bit_;
    added_.push_back(component);
}

void HookList::Admit() {
    if (added_.empty()) return;
    auto lower = [](const Component* a, const Component* b) { return a->Type().FrameOrder() < b->Type().FrameOrder(); };
    std::stable_sort(added_.begin(), added_.end(), lower);
    auto middle = static_cast<std::ptrdiff_t>(components_.size());
    components_.insert(components_.end(), added_.begin(), added_.end());
    std::inplace_merge(components_.begin(), components_.begin() + middle, components_.end(), lower);
    added_.clear();
}

void HookList::Run(void (Component::*hook)()) {
    Admit();
    size_t next = 0;
    while (next < components_.size()) {
        try {
            for (; next < components_.size(); ++next)
                if (Component* component = components_[next]; component->live_) (component->*hook)();
        } catch (const std::exception& e) {
            Log::Error(Str(components_[next++]->Description(), ", in its frame: ", e.what()));
        }
    }
}

void HookList::DropQuiet() {
    Admit();
    std::erase_if(components_, [this](Component* component) {
        if (component->live_) return false;
        component->listed_ = static_cast<unsigned char>(component->listed_ & ~bit_);
        return true;
    });
}

static void StartNewOnes() {
    auto& starting = WorldState::Get().starting;
    for (size_t i = 0; i < starting.size(); ++i) {
        Component* component = starting[i];
        if (!component) continue;
        World::StartIfLive(*component);
    }
    starting.clear();
}

void World::StartIfLive(Component& component) {
    if (!component.live_ || component.started_) return;
    component.started_ = true;
    Guarded(component, "OnStart", [&] { component.OnStart(); });
}

// --- The frame

struct Step {
    Phase phase;
    int order;
    void (*run)();
};
static std::vector<Step>& Steps() {
    static std::vector<Step> steps;
    return steps;
}

void World::AddStep(Phase phase, int order, void (*step)()) {
    auto& steps = Steps();
    auto at = std::find_if(steps.begin(), steps.end(), [&](const Step& other) {
        return std::pair(other.phase, other.order) > std::pair(phase, order);
    });
    steps.insert(at, {phase, order, step});
}

static void RunSteps(Phase phase) {
    for (const Step& step : Steps()) {
        if (step.phase != phase) continue;
        try {
            step.run();
        } catch (const std::exception& e) {
            Log::Error(Str("a part of the frame failed: ", e.what()));
        }
    }
}

static std::vector<std::pair<std::shared_ptr<SceneLoad>, bool>> loads;
static std::vector<std::function<void(const std::string&)>> loadHandlers;
static bool quitting = false;

static void BringInScenes() {
    auto arriving = std::move(loads);
    loads.clear();
    for (auto& [load, additive] : arriving) {
        if (!additive) {
            std::vector<std::string> others;
            for (const auto& scene : WorldState::Get().scenes)
                if (scene != WorldState::Get().scenes.front()) others.push_back(scene->name);
            for (const std::string& other : others) World::UnloadScene(other);
        }
        load->failed = !ContentReader::LoadScene(load->name);
        load->progress = 1;
        load->done = true;
        if (load->failed) continue;
        auto handlers = loadHandlers;
        for (const auto& handler : handlers) handler(load->name);
    }
}

static void FreeDestroyed() {
    WorldState& world = WorldState::Get();
    for (size_t i = 0; i < world.toDestroy.size(); ++i) {
        Entity* entity = world.toDestroy[i];
        if (auto* object = dynamic_cast<SceneObject*>(entity))
            object->DestroyNow();
        else if (auto* component = dynamic_cast<Component*>(entity))
            component->DestroyNow();
    }
    world.toDestroy.clear();
    if (world.quiet) {
        world.fixedSteps.DropQuiet();
        world.frames.DropQuiet();
        world.lateFrames.DropQuiet();
        world.quiet = false;
    }
    auto dead = std::move(world.dead);  // destructors may destroy more
    world.dead.clear();
}

void World::RunFrame() {
    WorldState& world = WorldState::Get();
    Time::BeginFrame();
    BringInScenes();
    RunSteps(Phase::Input);
    RunSteps(Phase::Clocks);
    StartNewOnes();
    while (Time::TakeFixedStep()) {
        world.fixedSteps.Run(&Component::OnFixedStep);
        RunSteps(Phase::Physics);
        StartNewOnes();
    }
    Time::EndFixedSteps();
    world.frames.Run(&Component::OnFrame);
    RoutineTask::RunDue();
    RunSteps(Phase::Animation);
    StartNewOnes();
    world.lateFrames.Run(&Component::OnLateFrame);
    RunSteps(Phase::Layout);
    RunSteps(Phase::Draw);
    RoutineTask::RunEndOfFrame();
    RunSteps(Phase::End);
    FreeDestroyed();
}

// --- Objects

SceneObject* World::Create(std::string_view name, SceneObject* parent) {
    auto* object = new SceneObject;
    object->name_ = name;
    object->parent_ = parent;
    if (parent)
        parent->children_.push_back(object);
    else
        (object->scene_ = WorldState::Get().current)->roots.push_back(object);
    object->active_ = !parent || parent->active_;
    return object;
}

void World::Awaken(const std::vector<SceneObject*>& roots) {
    std::vector<Ref<Component>> components;
    auto collect = [&](auto& self, SceneObject* object) -> void {
        object->active_ =
            object->activeSelf_ && (object->parent_ ? object->parent_->active_ : object->scene_ != nullptr);
        if (!object->active_) return;
        for (Component* component : object->components_)
            if (component) components.emplace_back(component);
        for (SceneObject* child : object->children_) self(self, child);
    };
    for (SceneObject* root : roots) collect(collect, root);
    std::stable_sort(components.begin(), components.end(), [](const Ref<Component>& a, const Ref<Component>& b) {
        return a->Type().CreateOrder() < b->Type().CreateOrder();
    });
    for (const Ref<Component>& component : components)
        if (component) component->GoLive();
}

namespace {

class Copies final : public CloneMap {
public:
    Entity* Find(Entity* original) const override {
        auto found = copies.find(original);
        return found == copies.end() ? nullptr : found->second;
    }
    std::unordered_map<Entity*, Entity*> copies;
};

}  // namespace

SceneObject* World::CopyBare(const SceneObject& original, SceneObject* parent,
                             std::vector<std::pair<Entity*, Entity*>>& pairs) {
    auto* copy = new SceneObject;
    copy->name_ = original.name_;
    copy->tag_ = original.tag_;
    copy->layer_ = original.layer_;
    copy->activeSelf_ = original.activeSelf_;
    copy->localPosition_ = original.localPosition_;
    copy->localRotation_ = original.localRotation_;
    copy->localScale_ = original.localScale_;
    copy->parent_ = parent;
    if (parent) parent->children_.push_back(copy);
    pairs.emplace_back(const_cast<SceneObject*>(&original), copy);
    for (Component* component : original.components_) {
        if (!component) continue;
        Component* twin = copy->Attach(component->Type());
        twin->enabled_ = component->enabled_;
        pairs.emplace_back(component, twin);
    }
    for (const SceneObject* child : original.children_) CopyBare(*child, copy, pairs);
    return copy;
}

SceneObject* World::Clone(const SceneObject& original, SceneObject* parent) {
    std::vector<std::pair<Entity*, Entity*>> pairs;
    SceneObject* copy = CopyBare(original, parent, pairs);
    if (!parent) (copy->scene_ = WorldState::Get().current)->roots.push_back(copy);
    Copies map;
    map.copies.insert(pairs.begin(), pairs.end());
    for (auto [from, to] : pairs) {
        auto* source = dynamic_cast<Component*>(from);
        if (!source) continue;
        auto* target = static_cast<Component*>(to);
        for (const FieldInfo* field : source->Type().AllFields()) field->Copy(source, target, map);
        target->OnFieldsChanged();
    }
    Awaken({copy});
    return copy;
}

SceneObject* World::Clone(std::string_view templateName, SceneObject* parent) {
    SceneObject* original = Content::Template(templateName);
    return original ? Clone(*original, parent) : nullptr;
}

std::vector<SceneObject*> World::Roots() {
    std::vector<SceneObject*> roots;
    for (const auto& scene : WorldState::Get().scenes)
        roots.insert(roots.end(), scene->roots.begin(), scene->roots.end());
    return roots;
}

template <class Test>
static void FindActive(SceneObject* object, const Test& test, std::vector<SceneObject*>& found, size_t most) {
    if (!object->IsActive() || found.size() >= most) return;
    if (test(*object)) found.push_back(object);
    for (SceneObject* child : object->Children()) FindActive(child, test, found, most);
}

template <class Test>
static std::vector<SceneObject*> FindActive(const Test& test, size_t most) {
    std::vector<SceneObject*> found;
    for (SceneObject* root : World::Roots()) FindActive(root, test, found, most);
    return found;
}

SceneObject* World::Find(std::string_view path) {
    size_t slash = path.rfind('/');
    std::string_view name = slash == path.npos ? path : path.substr(slash + 1);
    auto fits = [&](const SceneObject& object) {
        if (object.Name() != name) return false;
        std::string whole = "/" + object.Path();
        return whole.size() > path.size() && whole.ends_with(path) && whole[whole.size() - path.size() - 1] == '/';
    };
    auto found = FindActive(fits, 1);
    return found.empty() ? nullptr : found[0];
}

std::vector<SceneObject*> World::FindAllWithTag(std::string_view tag) {
    return FindActive([&](const SceneObject& object) { return object.Tag() == tag; }, ~size_t{0});
}

SceneObject* World::FindWithTag(std::string_view tag) {
    auto found = FindActive([&](const SceneObject& object) { return object.Tag() == tag; }, 1);
    return found.empty() ? nullptr : found[0];
}

// --- Scenes

std::shared_ptr<SceneLoad> World::LoadScene(std::string_view name, bool additive) {
    auto load = std::make_shared<SceneLoad>(SceneLoad{std::string(name)});
    loads.emplace_back(load, additive);
    return load;
}

bool World::LoadSceneNow(std::string_view name) {
    auto waiting = std::move(loads);
    loads.clear();
    auto load = LoadScene(name);
    BringInScenes();
    loads.insert(loads.begin(), waiting.begin(), waiting.end());
    return !load->failed;
}

void World::UnloadScene(std::string_view name) {
    auto& scenes = WorldState::Get().scenes;
    for (size_t i = 1; i < scenes.size(); ++i) {
        if (scenes[i]->name != name) continue;
        Scene* scene = scenes[i].get();
        while (!scene->roots.empty()) scene->roots.back()->DestroyNow();
        if (scenes.size() == 2) scenes.push_back(std::make_unique<Scene>());  // somewhere for new objects
        scenes.erase(scenes.begin() + static_cast<std::ptrdiff_t>(i));
        if (WorldState::Get().current == scene) WorldState::Get().current = scenes[1].get();
        return;
    }
}

bool World::IsSceneLoaded(std::string_view name) {
    const auto& scenes = WorldState::Get().scenes;
    return std::any_of(scenes.begin(), scenes.end(), [&](const auto& scene) { return scene->name == name; });
}

void World::Keep(SceneObject& object) {
    SceneObject* root = object.Root();
    Scene* kept = WorldState::Get().scenes.front().get();
    if (!root->scene_ || root->scene_ == kept) return;
    std::erase(root->scene_->roots, root);
    root->scene_ = kept;
    kept->roots.push_back(root);
}

void World::OnSceneLoaded(std::function<void(const std::string&)> handler) {
    loadHandlers.push_back(std::move(handler));
}

// --- Pause, focus and quit

template <class Call>
static void TellAll(const char* hook, const Call& call) {
    std::vector<Ref<Component>> all;
    for (Component* component : World::FindAll<Component>()) all.emplace_back(component);
    for (const Ref<Component>& component : all)
        if (component) Guarded(*component, hook, [&] { call(*component); });
}

void World::NotifyPause(bool paused) {
    if (!paused) Time::SkipAbsence();
    TellAll("OnApplicationPause", [&](Component& component) { component.OnApplicationPause(paused); });
}

void World::NotifyFocus(bool focused) {
    TellAll("OnApplicationFocus", [&](Component& component) { component.OnApplicationFocus(focused); });
}

void World::Quit() {
    if (quitting) return;
    quitting = true;
    TellAll("OnApplicationQuit", [](Component& component) { component.OnApplicationQuit(); });
}

bool World::IsQuitting() {
    return quitting;
}

void World::Clear() {
    for (SceneObject* root : Roots())
        if (root->IsAlive()) root->DestroyNow();
    ContentReader::DropTemplates();
    RoutineTask::Clear();
    loads.clear();
    loadHandlers.clear();
    WorldState::Get().starting.clear();
    FreeDestroyed();
    WorldState::Get().StartNew();
    quitting = false;
    ++runNumber;
    Time::Reset();
}

TestWorld::TestWorld() : clock_(std::make_unique<ManualClock>()) {
    World::Clear();
    Time::UseClock(clock_.get());
    Random::Shared().Seed(1);  // the same whichever tests ran before
}

TestWorld::~TestWorld() {
    World::Clear();
    Time::UseClock(nullptr);
}

void TestWorld::Run(double seconds, double frame) {
    int frames = std::max(1, RoundToInt(seconds / frame));
    for (int i = 0; i < frames; ++i) {
        clock_->Advance(frame);
        World::RunFrame();
    }
}

}  // namespace engine
