#include "engine/animation/Clip.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Math.h"

namespace engine {

// --- Tracks

static Track::Place Locate(const std::vector<float>& times, float time) {
    auto after = std::upper_bound(times.begin(), times.end(), time);
    if (after == times.begin()) return {&times, 0, 0};
    size_t key = static_cast<size_t>(after - times.begin()) - 1;
    if (after == times.end()) return {&times, key, 0};
    return {&times, key, (time - times[key]) / (*after - times[key])};
}

static void Store(const Quaternion& rotation, float* numbers) {
    numbers[0] = rotation.x, numbers[1] = rotation.y, numbers[2] = rotation.z, numbers[3] = rotation.w;
}

void Track::Sample(float time, Place& place, float* numbers) const {
    if (place.times != times.get()) place = Locate(*times, time);
    const float* from = &values[place.key * width];
    const float* to = place.share > 0 ? from + width : from;
    float share = place.share;
    if (share > 0 && !easings.empty()) share = Ease(easings[place.key + 1], share);
    if (turns) {
        Store(Lerp(Quaternion{from[0], from[1], from[2], from[3]}, Quaternion{to[0], to[1], to[2], to[3]}, share),
              numbers);
        return;
    }
    for (int i = 0; i < width; ++i) numbers[i] = LerpUnclamped(from[i], to[i], share);
}

// --- Time

float Clip::PoseTime(double time, bool loops) const {
    if (!loops || length_ <= 0) return static_cast<float>(std::clamp<double>(time, 0, length_));
    double within = std::fmod(time, length_);
    return static_cast<float>(within < 0 ? within + length_ : within);
}

bool Clip::StandsStill(double time, bool loops, bool backwards) const {
    if (lastKey_ <= 0 && events_.empty()) return true;
    return !loops && (backwards ? time < 0 : time > length_);
}

// --- Events

void Clip::AddEvent(ClipEvent event) {
    auto after = std::find_if(events_.begin(), events_.end(), [&](const ClipEvent& e) { return e.time > event.time; });
    events_.insert(after, std::move(event));
}

std::vector<ClipEvent> Clip::EventsBetween(double from, double to, bool loops) const {
    std::vector<std::pair<double, const ClipEvent*>> met;
    double low = std::min(from, to), high = std::max(from, to);
    bool onwards = from <= to;
    for (const ClipEvent& event : events_) {
        double time = event.time;
        if (loops && length_ > 0) time += std::floor((low - time) / length_) * length_;
        do {
            if (onwards ? time > low && time <= high : time >= low && time < high) met.emplace_back(time, &event);
            time += length_;
        } while (loops && length_ > 0 && time <= high);
    }
    std::stable_sort(met.begin(), met.end(),
                     [&](const auto& a, const auto& b) { return onwards ? a.first < b.first : a.first > b.first; });
    std::vector<ClipEvent> events;
    for (const auto& [time, event] : met) events.push_back(*event);
    return events;
}

// --- Mirrored clips

static std::string OtherSide(const std::string& object) {
    std::string other;
    for (size_t i = 0; i < object.size();) {
        std::string_view rest = std::string_view(object).substr(i);
        bool left = rest.starts_with("Left"), right = rest.starts_with("Right");
        other += left ? "Right" : right ? "Left" : std::string(1, object[i]);
        i += left ? 4 : right ? 5 : 1;
    }
    return other;
}

std::shared_ptr<Clip> Clip::Mirrored() const {
    auto mirrored = std::make_shared<Clip>(*this);
    for (Track& track : mirrored->tracks_) {
        track.object = OtherSide(track.object);
        bool moves = track.target == Track::Target::Position, rotates = track.target == Track::Target::Rotation;
        for (size_t i = 0; i < track.values.size(); ++i) {
            int axis = track.part >= 0 ? track.part : static_cast<int>(i) % track.width;
            if (axis == 0 ? moves : rotates && axis < 3) track.values[i] = -track.values[i];
        }
    }
    return mirrored;
}

}  // namespace engine
