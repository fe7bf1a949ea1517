#include "engine/animation/Pose.h"

#include <algorithm>
#include <array>
#include <numeric>

#include "engine/scene/Content.h"
#include "engine/scene/Type.h"

namespace engine {

using Target = Track::Target;

// --- Binding

static SceneObject* ObjectOf(std::string_view path, SceneObject& root, SceneObject* content) {
    if (path.empty()) return &root;
    std::string_view first = path.substr(0, path.find('/'));
    if (content && first == "content")
        return first.size() == path.size() ? content : content->FindChild(path.substr(first.size() + 1));
    SceneObject* found = root.FindChild(path);
    return found || path != first ? found : root.FindBelow(path);
}

int Pose::Read(const Slot& slot, float* numbers) {
    auto store = [&](auto value) {
        static_assert(sizeof value <= 4 * sizeof(float));
        std::memcpy(numbers, &value, sizeof value);
        return static_cast<int>(sizeof value / sizeof(float));
    };
    switch (slot.target) {
        case Target::Position:
            return store(slot.object->LocalPosition());
        case Target::Rotation:
            return store(slot.object->LocalRotation());
        case Target::Scale:
            return store(slot.object->LocalScale());
        case Target::Active:
            return store(slot.object->IsActiveSelf() ? 1.0f : 0.0f);
        case Target::Enabled:
            return store(slot.component->IsEnabled() ? 1.0f : 0.0f);
        case Target::Field:
            return slot.field->Numbers(slot.component.Get(), numbers);
    }
    return 0;
}

int Pose::SlotOf(const Track& track, SceneObject& root, SceneObject* content, std::string& missing) {
    SceneObject* object = ObjectOf(track.object, root, content);
    if (!object) {
        missing += Str(" ", track.object);
        return -1;
    }
    Component* component = nullptr;
    for (Component* own : object->Components())
        if (track.type && !component && own && own->Type().IsA(*track.type)) component = own;
    if (track.type && !component) {
        missing += Str(" ", track.object, track.object.empty() ? "" : "/", track.type->Name());
        return -1;
    }
    auto known = std::find_if(slots_.begin(), slots_.end(), [&](const Slot& slot) {
        return slot.object.Get() == object && slot.component.Get() == component && slot.target == track.target &&
               slot.field == track.field;
    });
    if (known == slots_.end()) {
        Slot slot{.object = object, .component = component, .target = track.target, .field = track.field};
        slot.size = Read(slot, slot.authored);
        known = slots_.insert(slots_.end(), slot);
    }
    int needed = track.part >= 0                                        ? track.part + 1
                 : track.target == Target::Rotation || track.width == 1 ? 1
                                                                        : track.width;
    if (known->size < needed || (track.width > 1 && track.target == Target::Field && track.width != known->size)) {
        missing += Str(" ", track.object, " (not the numbers of ", track.field ? track.field->name : "it", ")");
        return -1;
    }
    known->driven |= track.part >= 0 && track.target != Target::Rotation ? 1u << track.part : (1u << known->size) - 1;
    return static_cast<int>(known - slots_.begin());
}

void Pose::Bind(const std::shared_ptr<Clip>& clip, SceneObject& root, SceneObject* content) {
    auto [entry, isNew] = bound_.try_emplace(clip.get());
    if (!isNew) return;
    clips_.push_back(clip);
    std::string missing;
    for (const Track& track : clip->Tracks()) entry->second.push_back(SlotOf(track, root, content, missing));
    if (!missing.empty())
        Content::Report(clip->File(), clip->Line(), Str(clip->Name(), " misses on ", root.Path(), ":", missing));
}

void Pose::Clear() {
    slots_.clear();
    bound_.clear();
    clips_.clear();
}

// --- Mixing

void Pose::Begin() {
    for (Slot& slot : slots_) {
        std::copy_n(slot.authored, 4, slot.value);
        slot.touched = rest_ == Rest::AsAuthored ? slot.driven : 0;
    }
    BeginLayer();
}

void Pose::BeginLayer() {
    for (Slot& slot : slots_) std::copy_n(slot.value, 4, slot.below);
}

void Pose::Sample(const Clip& clip, float time) {
    const std::vector<int>& bound = bound_.at(&clip);
    Track::Place place;
    for (size_t i = 0; i < bound.size(); ++i) {
        if (bound[i] < 0) continue;
        const Track& track = clip.Tracks()[i];
        Slot& slot = slots_[static_cast<size_t>(bound[i])];
        float numbers[4];
        track.Sample(time, place, numbers);
        int first = std::max(track.part, 0), end = track.part < 0 && track.width == 1 ? slot.size : first + track.width;
        for (int k = first; k < end; ++k) {
            slot.sample[k] = numbers[track.width == 1 ? 0 : k];
            slot.sampled |= 1u << k;
        }
    }
    // Angles, which may come from several tracks, become a rotation.
    constexpr unsigned kAllFour = 0b1111;
    for (Slot& slot : slots_) {
        if (slot.target != Target::Rotation || !slot.sampled || slot.sampled == kAllFour) continue;
        auto angle = [&](int k) { return slot.sampled >> k & 1 ? slot.sample[k] : 0; };
        const Quaternion turn = Quaternion::Euler(angle(0), angle(1), angle(2));
        std::ranges::copy(std::array{turn.x, turn.y, turn.z, turn.w}, slot.sample);
        slot.sampled = kAllFour;
    }
}

void Pose::Blend(const Clip* clip, float time, float weight) {
    if (clip) Sample(*clip, time);
    for (Slot& slot : slots_) {
        const float* target = slot.sampled ? slot.sample : slot.below;
        float nearer = 1;  // or -1: q and -q are the same rotation, and the nearer one is blended
        if (slot.target == Target::Rotation && std::inner_product(target, target + 4, slot.value, 0.0f) < 0)
            nearer = -1;
        for (int k = 0; k < slot.size; ++k) {
            bool sampled = slot.sampled >> k & 1, first = !(slot.touched >> k & 1);
            if (!sampled && rest_ == Rest::AsItIs) continue;
            float to = sampled ? slot.sample[k] : slot.below[k];
            slot.value[k] = first || weight >= 1 ? to : slot.value[k] + (to * nearer - slot.value[k]) * weight;
            slot.touched |= 1u << k;
        }
        slot.sampled = 0;
    }
}

void Pose::Write(const Slot& slot, const float* numbers) {
    switch (slot.target) {
        case Target::Position:
            return slot.object->SetLocalPosition({numbers[0], numbers[1], numbers[2]});
        case Target::Rotation:
            return slot.object->SetLocalRotation({numbers[0], numbers[1], numbers[2], numbers[3]});
        case Target::Scale:
            return slot.object->SetLocalScale({numbers[0], numbers[1], numbers[2]});
        case Target::Active:
            return slot.object->SetActive(numbers[0] == 1);
        case Target::Enabled:
            return slot.component->SetEnabled(numbers[0] == 1);
        case Target::Field:
            return slot.field->SetNumbers(slot.component.Get(), numbers);
    }
}

static bool IsSwitch(Target target) {
    return target == Target::Active || target == Target::Enabled;
}

// After blending, a rotation must be normalized, and a flag be 0 or 1.
static void MakeWhole(Target target, float* numbers) {
    if (IsSwitch(target)) numbers[0] = numbers[0] > 0.5f ? 1 : 0;
    if (target != Target::Rotation) return;
    const Quaternion turn = Quaternion{numbers[0], numbers[1], numbers[2], numbers[3]}.Normalized();
    std::ranges::copy(std::array{turn.x, turn.y, turn.z, turn.w}, numbers);
}

void Pose::Apply() {
    std::vector<Slot> switches;  // their hooks may do anything, so they come last
    std::vector<Ref<Component>> changed;
    for (const Slot& slot : slots_) {
        if (!slot.touched || !slot.IsThere()) continue;
        float now[4], next[4];
        Read(slot, now);
        for (int k = 0; k < slot.size; ++k) next[k] = slot.touched >> k & 1 ? slot.value[k] : now[k];
        MakeWhole(slot.target, next);
        if (std::equal(now, now + slot.size, next)) continue;
        if (IsSwitch(slot.target)) {
            switches.emplace_back(slot).value[0] = next[0];
            continue;
        }
        Write(slot, next);
        if (slot.target == Target::Field && !std::ranges::count(changed, slot.component))
            changed.push_back(slot.component);
    }
    for (const auto& component : changed)
        if (component) component->OnFieldsChanged();
    for (const Slot& slot : switches)
        if (slot.IsThere()) Write(slot, slot.value);
}

}  // namespace engine
