#pragma once
// Blends what several clips drive on an object and its descendants, and then sets it.
//
//     pose.Begin();
//     pose.Blend(walk, 0.3f, 1);
//     pose.Blend(run, 0.1f, 0.4f);     over the first, with a weight of 0.4
//     pose.BeginLayer();               what the next clips don't drive keeps the value that it has now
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
    // What no current clip drives goes back to its value at Bind(), or stays as it is.
    enum class Rest { AsAuthored, AsItIs };
    explicit Pose(Rest rest) : rest_(rest) {}

    // Finds what the clip drives on and below `root`. `content` is the object that clips call "content", or nullptr.
    void Bind(const std::shared_ptr<Clip>& clip, SceneObject& root, SceneObject* content);
    void Clear();

    void Begin();
    void BeginLayer();
    void Blend(const Clip* clip, float time, float weight);  // nullptr: a clip that drives nothing
    void Apply();

private:
    struct Slot {
        Ref<SceneObject> object;
        Ref<Component> component;
        Track::Target target;
        const FieldInfo* field;
        int size;              // how many numbers the value has
        unsigned driven = 0;   // bit mask: the numbers that any bound clip drives
        unsigned touched = 0;  // bit mask: those that Apply() sets
        unsigned sampled = 0;  // bit mask: those that the clip being blended drives
        float authored[4], below[4], value[4], sample[4];

        bool IsThere() const { return object && (component || !component.WasSet()); }
    };
    int SlotOf(const Track& track, SceneObject& root, SceneObject* content, std::string& missing);
    void Sample(const Clip& clip, float time);
    static int Read(const Slot& slot, float* numbers);  // returns how many there are
    static void Write(const Slot& slot, const float* numbers);

    Rest rest_;
    std::vector<Slot> slots_;
    std::unordered_map<const Clip*, std::vector<int>> bound_;  // the slot of each track; -1: its target is missing
    std::vector<std::shared_ptr<Clip>> clips_;                 // keeps the keys of `bound_` alive
};

}  // namespace engine
