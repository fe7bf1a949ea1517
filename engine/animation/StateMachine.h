#pragma once
// The states of an Animator, and the transitions between them.
//
//     <machine time="unscaled">                                     content/animations/NAME.xml
//         <bool name="entering"/>                                   also float, int (with a value) and trigger
//         <state name="PopupStart" clip="Hidden">                   the first one is where it starts
//             <go to="PopupEnter" if="entering"/>
//         </state>
//         <state name="PopupEnter" clip="Enter" tag="Open" speed="1.5">
//             <go to="PopupStart" if="!entering" fade="0.2"/>
//         </state>
//         <go to="PopupStart" if="ForceIdle"/>                      from any state
//         <clip name="Hidden"> … </clip>                            a clip of this machine only; others are files
//     </machine>
//
// `if` lists conditions that must all hold: "entering, !isTop, mood = 2, !strength > 0.5". `after` is the share of the
// state that must have passed, `fade` the seconds of blending. A state's speed may be the name of a float parameter;
// `loop` overrides its clip's `wrap`, `mirrored` swaps left and right. The states of a <layer name="Arms"> play at the
// same time as the others, and override the values that they drive.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Clip.h"
#include "engine/base/Hash.h"

namespace engine {

class StateMachine {
public:
    struct Parameter {
        enum class Kind : char { Bool, Float, Int, Trigger };
        std::string name;
        Kind kind = Kind::Bool;
        float value = 0;  // at the start
    };
    struct Condition {
        int parameter = 0;
        char comparison = 0;  // '>', '=', or 0: is set
        bool negated = false;
        float value = 0;
    };
    struct Transition {
        int to = 0;
        float after = -1;  // in lengths of the state; below 0: at any time
        float fade = 0;    // seconds
        std::vector<Condition> conditions;
        bool usesTrigger = false;
    };
    struct State {
        std::string name, tag;
        int nameHash = 0, pathHash = 0, tagHash = 0;  // the path is "Layer.State"
        std::shared_ptr<Clip> clip;                   // may be nullptr
        float speed = 1;
        int speedParameter = -1;  // multiplies the speed
        bool loops = false;
        std::vector<Transition> transitions;

        float Length() const { return clip && clip->Length() > 0 ? clip->Length() : 1; }  // in seconds
    };
    struct Layer {
        std::string name;
        std::vector<State> states;
        std::vector<Transition> fromAny;
        int Find(int hash) const;  // by the hash of name or path; -1: there is none
    };

    static bool Exists(std::string_view name);
    static std::shared_ptr<const StateMachine> Find(std::string_view name);  // nullptr, and a line in the log, if none

    const std::string& Name() const { return name_; }
    bool IsUnscaled() const { return unscaled_; }
    const std::vector<Layer>& Layers() const { return layers_; }
    const std::vector<Parameter>& Parameters() const { return parameters_; }
    int FindParameter(std::string_view name) const;                             // -1: there is none
    const std::vector<std::shared_ptr<Clip>>& Clips() const { return clips_; }  // each once, in the order of the states

    static constexpr int Hash(std::string_view text) { return Hash32(text); }  // by which states and tags are known

private:
    friend class StateMachineReader;
    std::string name_;
    bool unscaled_ = false;
    std::vector<Layer> layers_;
    std::vector<Parameter> parameters_;
    std::vector<std::shared_ptr<Clip>> clips_;
};

}  // namespace engine
