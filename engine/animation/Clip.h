#pragma once
// An animation clip: how values of an object and its descendants change, and which methods are called on the way.
//
//     <clip length="0.5" wrap="hold">                                  content/animations/NAME.xml
//         <CanvasGroup alpha="0: 0; 0.15: 1"/>                         a component of the animated object
//         <object name="content" scale="0: 0.7; 0.3: 1 backOut">       an object below it, as in a scene
//             <object name="Title" rotation.z="0: -8; 0.4: 0 elastic"/>
//         </object>
//         <event at="0.1" call="PlayWhoosh" argument="0.5"/>           on the animated object
//     </clip>
//
// A key is a time in seconds, the value, and how it is reached from the key before (see Easing.h; smooth by default). A
// value without a time is constant. Objects have position, rotation, scale and active, components all fields made of
// numbers, and "enabled"; "position.y" drives one number. "rotation.z" alone sets the other two angles to 0. Any other
// attribute of an object belongs to its RectTransform.
//
// The angles of many bones can be written in rows, one for each time; `moves` does the same for positions:
//
//         <turns objects="Hips Spine Head">
//             0: 0 0 0  5 0 0  0 0 0
//             0.1: 0 12.5 0  7 0 0  0 -10 0
//         </turns>
//
// A file may also hold <clips> with several of them, each with a name.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Easing.h"
#include "engine/scene/Value.h"

namespace engine {

class FieldInfo;
class TypeInfo;

// What happens at a clip's end: it stops, holds the last pose, or starts again.
enum class Wrap : char { Once, Hold, Loop };
template <>
struct EnumNames<Wrap> {
    static constexpr EnumName<Wrap> names[] = {{"once", Wrap::Once}, {"hold", Wrap::Hold}, {"loop", Wrap::Loop}};
};

struct ClipEvent {
    float time = 0;
    std::string method;
    Value argument;
};

// One value that changes.
class Track {
public:
    enum class Target : char { Position, Rotation, Scale, Active, Enabled, Field };

    std::string object;  // path or name below the animated object; empty for itself
    Target target = Target::Field;
    const TypeInfo* type = nullptr;  // of the component, for Field and Enabled
    const FieldInfo* field = nullptr;
    int part = -1;       // index of the one number of the value that it drives; -1: all of them
    bool turns = false;  // a rotation that was given in rows: it takes the shortest way between two keys

    std::shared_ptr<const std::vector<float>> times;  // tracks of the same rows share them
    std::vector<float> values;                        // `width` for each key
    std::vector<Easing> easings;                      // for each key; empty: linear
    int width = 1;                                    // numbers in a key; a single one may set all numbers of a value

    // Where a time lies between the keys; found once for all tracks that share them.
    struct Place {
        const void* times = nullptr;
        size_t key = 0;  // index of the key before it
        float share = 0;
    };
    void Sample(float time, Place& place, float* numbers) const;  // `width` of them
};

class Clip {
public:
    // From content; nullptr, and a line in the log, if there is none. "ToastItem/Show" may be a file of its own or
    // stand in ToastItem.xml.
    static std::shared_ptr<Clip> Find(std::string_view name);
    static bool Exists(std::string_view name);
    static std::vector<std::shared_ptr<Clip>> FindAll(std::string_view file);

    const std::string& Name() const { return name_; }  // without folders
    const std::string& File() const { return file_; }  // where it is written, and the line there
    int Line() const { return line_; }
    float Length() const { return length_; }  // in seconds
    Wrap WrapMode() const { return wrap_; }
    const std::vector<Track>& Tracks() const { return tracks_; }

    const std::vector<ClipEvent>& Events() const { return events_; }
    void AddEvent(ClipEvent event);  // for everything that plays this clip
    // Events between two times, including `to` but not `from`. If `to` is earlier, they come in reverse order.
    std::vector<ClipEvent> EventsBetween(double from, double to, bool loops) const;
    static constexpr double kMoment = 1e-6;  // seconds; starting this much earlier includes events at the start

    // A time beyond the clip's ends as a time within it: wrapped around if it loops, else clamped.
    float PoseTime(double time, bool loops) const;
    bool StandsStill(double time, bool loops, bool backwards) const;  // from `time` on no value changes, no event comes

    // The same motion seen in a mirror: left and right change places, in the names of objects as well.
    std::shared_ptr<Clip> Mirrored() const;

private:
    friend class ClipReader;
    std::string name_, file_;
    int line_ = 0;
    float length_ = 0;
    float lastKey_ = 0;
    Wrap wrap_ = Wrap::Once;
    std::vector<Track> tracks_;
    std::vector<ClipEvent> events_;  // sorted by time
};

}  // namespace engine
