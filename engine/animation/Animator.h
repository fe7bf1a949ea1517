#pragma once
// Brings an object to life by a state machine of content/animations: popups, panels, characters. Runs the same without
// a window.
//
//     <Animator machine="Popup" content="Window"/>
//
// While a transition blends, the current state is still the one that it leaves. An object that is activated again
// starts from the machine's first state, with the parameters' initial values.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/Pose.h"
#include "engine/animation/StateMachine.h"

namespace engine {

class Animator : public Component {
public:
    Ref<SceneObject> content;  // the object that clips call "content", where it has another name
    Ref<SceneObject> head;     // turned by LookAt(); its front is +z

    const std::shared_ptr<const StateMachine>& Machine() const { return machine_; }
    void SetMachine(const std::shared_ptr<const StateMachine>& machine);  // starts anew
    void Rebind();  // after objects that clips drive were replaced

    static constexpr int Hash(std::string_view text) { return StateMachine::Hash(text); }

    // What a layer plays. States are known by name ("PopupStart"), by path ("Base Layer.PopupStart") and their hashes.
    struct State {
        int name = 0, path = 0, tag = 0;
        float time = 0;    // in lengths of the state: runs on past 1
        float length = 0;  // seconds at speed 1
        float speed = 1;   // of the state itself
        bool loops = false;

        bool Exists() const { return path != 0; }
        bool Is(int hash) const { return Exists() && (hash == name || hash == path); }
        bool Is(std::string_view nameOrPath) const { return Is(Hash(nameOrPath)); }
        bool HasTag(std::string_view text) const { return Exists() && tag == Hash(text); }
    };
    State Current(int layer = 0) const;
    State Next(int layer = 0) const;  // where a running transition leads, else none

    // Starts at `time`, in lengths of the state; without it at the start, or goes on if the state plays already.
    // Current() changes at once, the pose in the next frame or with Advance(0). Ignored on inactive objects.
    static constexpr float kGoOn = -1e30f;
    void Play(int state, int layer = 0, float time = kGoOn);
    void Play(std::string_view state, int layer = 0, float time = kGoOn) { Play(Hash(state), layer, time); }
    // Blends over a share of the current state's length, or over seconds.
    void CrossFade(int state, float share, int layer = 0, float time = kGoOn);
    void CrossFade(std::string_view state, float share, int layer = 0, float time = kGoOn) {
        CrossFade(Hash(state), share, layer, time);
    }
    void CrossFadeIn(std::string_view state, float seconds, int layer = 0, float time = kGoOn);
    bool HasState(int state, int layer = 0) const;

    float Speed() const { return speed_; }  // 0 holds the pose, below 0 it goes backwards
    void SetSpeed(float speed);

    void SetBool(std::string_view parameter, bool value) { Set(parameter, value ? 1.0f : 0.0f); }
    void SetFloat(std::string_view parameter, float value) { Set(parameter, value); }
    void SetInt(std::string_view parameter, int value) { Set(parameter, static_cast<float>(value)); }
    void SetTrigger(std::string_view parameter) { Set(parameter, 1); }  // stays set until a transition has used it
    bool GetBool(std::string_view parameter) const { return ValueOf(parameter) != 0; }
    float GetFloat(std::string_view parameter) const { return ValueOf(parameter); }
    int GetInt(std::string_view parameter) const { return static_cast<int>(ValueOf(parameter)); }

    void Advance(float seconds);  // moves on at once, at its speed; 0 only takes due transitions and sets the pose
    std::vector<std::shared_ptr<Clip>> Clips() const;

    // With a `head`, each frame calls OnLook on the object after the pose is set, also on disabled components. Call
    // LookAt from there: the head then turns to the point by the weight from 0 to 1, but by no more than 75 degrees.
    void LookAt(const Vector3& point, float weight);

    void OnEnable() override;
    void OnDisable() override;
    static void UpdateAll();

private:
    struct Playing {
        int state = -1;
        double time = 0;  // seconds into its clip
        double told = 0;  // events up to here have been called
    };
    struct Fade {
        Playing to;
        double passed = 0, length = 0;  // seconds
    };
    struct LayerState {
        Playing current;
        std::vector<Fade> fades;  // the last one leads to the next state, and has interrupted the others
    };
    void Reset();
    void Set(std::string_view parameter, float value);
    float ValueOf(std::string_view parameter) const;
    const StateMachine::State& StateOf(const Playing& playing, int layer) const;
    State InfoOf(const Playing& playing, int layer) const;
    Playing StartOf(int state, int layer, float time) const;
    int Wanted(int state, int layer, float time) const;  // index of the state; -1: it plays already, or can't be played
    void FadeTo(int state, int layer, float seconds, float time);
    float SpeedOf(const StateMachine::State& state) const;

    void Frame(double seconds);
    void Move(Playing& playing, int layer, double seconds);
    bool FollowTransitions(int layer);
    bool Allows(const StateMachine::Transition& way, int layer) const;
    void Take(const StateMachine::Transition& way, int layer);
    bool IsAtRest(int layer) const;
    void ApplyPose();
    void Look();

    std::shared_ptr<const StateMachine> machine_;
    std::vector<LayerState> layers_;
    std::vector<float> parameters_;
    std::vector<ClipEvent> events_;  // reached in this step
    Pose pose_{Pose::Rest::AsAuthored};
    float speed_ = 1;
    bool bound_ = false;
    bool atRest_ = false;  // only the time changes, until a parameter, the speed or the state is set
    bool complained_ = false;
    Vector3 lookPoint_;
    float lookWeight_ = 0;
    Quaternion headBefore_;  // its local rotation before Look() turned it
    bool looked_ = false, looking_ = false;
};

}  // namespace engine
