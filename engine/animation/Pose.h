#pragma once
// The values that clips drive on an object and below it, where several clips meet before anything is set.
//
//     pose.Begin();
//     pose.Blend(walk, 0.3f, 1);
//     pose.Blend(run, 0.1f, 0.4f);     over the first, by its weight
//     pose.BeginLayer();               what the next clips don't drive stays as it is here
//     pose.Blend(wave, 0.2f, 1);
//     pose.Apply();
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/animation/Clip.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Pose {
public:
    // What no clip of the moment drives goes back to what it was when it was bound, or stays as it is.
    enum class Rest { AsAuthored, AsItIs };
    explicit Pose(Rest rest) : rest_(rest) {}

    // Finds what the clip drives below the object. `content` stands for objects that clips call "content".
    void Bind(const std::shared_ptr<Clip>& clip, SceneObject& root, SceneObject* content);
    void Clear();

    void Begin();
    void BeginLayer();
    void Blend(const Clip* clip, float time, float weight);  // none: a clip that drives nothing
    void Apply();

private:
    struct Slot {
        Ref<SceneObject> object;
        Ref<Component> component;
        Track::Target target;
        const FieldInfo* field;
        int size;              // of the value, in numbers
        unsigned driven = 0;   // the numbers that some clip drives, as bits
        unsigned touched = 0;  // those that are to be set
        unsigned sampled = 0;  // those that the clip at hand drives
        float authored[4], below[4], value[4], sample[4];

        bool IsThere() const { return object && (component || !component.WasSet()); }
    };
    int SlotOf(const Track& track, SceneObject& root, SceneObject* content, std::string& missing);
    void Sample(const Clip& clip, float time);
    static int Read(const Slot& slot, float* numbers);  // gives how many they are
    static void Write(const Slot& slot, const float* numbers);

    Rest rest_;
    std::vector<Slot> slots_;
    std::unordered_map<const Clip*, std::vector<int>> bound_;  // the slot of each track, -1 for what isn't there
    std::vector<std::shared_ptr<Clip>> clips_;                 // keeps the keys of `bound_` alive
};

}  // namespace engine
