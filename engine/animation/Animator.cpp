#include "engine/animation/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/LiveList.h"
#include "engine/base/Log.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(Animator) {
    PROPERTIES(Machine, Speed);
    FIELDS(content, head);
}

static LiveList<Animator> live;
static const AtPhase animate(Phase::Animation, 0, &Animator::UpdateAll);

constexpr float kFarthestLook = 75;  // degrees that a head turns at most

// --- The state machine

void Animator::SetMachine(const std::shared_ptr<const StateMachine>& machine) {
    if (machine == machine_) return;
    machine_ = machine;
    Reset();
    Rebind();
}

void Animator::Rebind() {
    pose_.Clear();
    bound_ = atRest_ = false;
}

void Animator::Reset() {
    layers_.clear();
    parameters_.clear();
    atRest_ = false;
    if (!machine_) return;
    for (const auto& parameter : machine_->Parameters()) parameters_.push_back(parameter.value);
    layers_.resize(machine_->Layers().size());
    for (size_t i = 0; i < layers_.size(); ++i) layers_[i].current = StartOf(0, static_cast<int>(i), 0);
}

void Animator::OnEnable() {
    live.Add(this);
    Advance(0);
}

void Animator::OnDisable() {
    live.Remove(this);
    if (!Owner().IsActive()) Reset();
}

std::vector<std::shared_ptr<Clip>> Animator::Clips() const {
    return machine_ ? machine_->Clips() : std::vector<std::shared_ptr<Clip>>();
}

// --- Parameters

void Animator::Set(std::string_view parameter, float value) {
    int index = machine_ ? machine_->FindParameter(parameter) : -1;
    if (index < 0) {
        if (!complained_) Log::Warning(Str(Description(), " has no parameter '", parameter, "'"));
        complained_ = true;
        return;
    }
    float& known = parameters_[static_cast<size_t>(index)];
    if (known != value) atRest_ = false;
    known = value;
}

float Animator::ValueOf(std::string_view parameter) const {
    int index = machine_ ? machine_->FindParameter(parameter) : -1;
    return index < 0 ? 0 : parameters_[static_cast<size_t>(index)];
}

void Animator::SetSpeed(float speed) {
    speed_ = speed;
    atRest_ = false;
}

// --- States

const StateMachine::State& Animator::StateOf(const Playing& playing, int layer) const {
    return machine_->Layers()[static_cast<size_t>(layer)].states[static_cast<size_t>(playing.state)];
}

float Animator::SpeedOf(const StateMachine::State& state) const {
    return state.speedParameter < 0 ? state.speed
                                    : state.speed * parameters_[static_cast<size_t>(state.speedParameter)];
}

Animator::State Animator::InfoOf(const Playing& playing, int layer) const {
    const StateMachine::State& state = StateOf(playing, layer);
    return {state.nameHash, state.pathHash, state.tagHash, static_cast<float>(playing.time / state.Length()),
            state.Length(), SpeedOf(state), state.loops};
}

Animator::State Animator::Current(int layer) const {
    if (layer < 0 || layer >= static_cast<int>(layers_.size())) return {};
    return InfoOf(layers_[static_cast<size_t>(layer)].current, layer);
}

Animator::State Animator::Next(int layer) const {
    if (layer < 0 || layer >= static_cast<int>(layers_.size())) return {};
    const auto& fades = layers_[static_cast<size_t>(layer)].fades;
    return fades.empty() ? State{} : InfoOf(fades.back().to, layer);
}

bool Animator::HasState(int state, int layer) const {
    return layer >= 0 && layer < static_cast<int>(layers_.size()) &&
           machine_->Layers()[static_cast<size_t>(layer)].Find(state) >= 0;
}

Animator::Playing Animator::StartOf(int index, int layer, float time) const {
    Playing playing{.state = index};
    const StateMachine::State& state = StateOf(playing, layer);
    playing.time = static_cast<double>(time) * state.Length();
    playing.told = playing.time - (speed_ * SpeedOf(state) < 0 ? -Clip::kMoment : Clip::kMoment);
    return playing;
}

int Animator::Wanted(int state, int layer, float time) const {
    if (!Owner().IsActive() || !machine_) return -1;
    if (!HasState(state, layer)) {
        Log::Warning(Str(Description(), " was asked for a state that ", machine_->Name(), " doesn't have"));
        return -1;
    }
    int index = machine_->Layers()[static_cast<size_t>(layer)].Find(state);
    const LayerState& now = layers_[static_cast<size_t>(layer)];
    bool goesOn = time == kGoOn && (now.fades.empty() ? now.current : now.fades.back().to).state == index;
    return goesOn ? -1 : index;
}

void Animator::Play(int state, int layer, float time) {
    int index = Wanted(state, layer, time);
    if (index < 0) return;
    layers_[static_cast<size_t>(layer)] = {StartOf(index, layer, time == kGoOn ? 0 : time), {}};
    atRest_ = false;
}

void Animator::CrossFade(int state, float share, int layer, float time) {
    FadeTo(state, layer, share * Current(layer).length, time);
}

void Animator::CrossFadeIn(std::string_view state, float seconds, int layer, float time) {
    FadeTo(Hash(state), layer, seconds, time);
}

void Animator::FadeTo(int state, int layer, float seconds, float time) {
    if (seconds <= 0) return Play(state, layer, time);
    int index = Wanted(state, layer, time);
    if (index < 0) return;
    layers_[static_cast<size_t>(layer)].fades.push_back({StartOf(index, layer, time == kGoOn ? 0 : time), 0, seconds});
    atRest_ = false;
}

// --- The frame

void Animator::UpdateAll() {
    double game = Time::Delta(), unscaled = Time::UnscaledStep();
    live.ForEach([&](Animator& animator) {
        if (animator.machine_) animator.Frame(animator.machine_->IsUnscaled() ? unscaled : game);
    });
}

void Animator::Frame(double seconds) {
    if (!atRest_ || head) return Advance(static_cast<float>(seconds));
    for (size_t i = 0; i < layers_.size(); ++i) {
        Playing& playing = layers_[i].current;
        playing.time += seconds * speed_ * SpeedOf(StateOf(playing, static_cast<int>(i)));
        playing.told = playing.time;
    }
}

void Animator::Advance(float seconds) {
    if (!machine_) return;
    double passed = static_cast<double>(seconds) * speed_;
    events_.clear();
    atRest_ = true;
    for (int i = 0; i < static_cast<int>(layers_.size()); ++i) {
        LayerState& layer = layers_[static_cast<size_t>(i)];
        Move(layer.current, i, passed);
        for (Fade& fade : layer.fades) {
            Move(fade.to, i, passed);
            fade.passed += std::abs(passed);
        }
        if (!layer.fades.empty() && layer.fades.back().passed >= layer.fades.back().length)
            layer = {layer.fades.back().to, {}};
        bool moves = layer.fades.empty() && FollowTransitions(i);
        atRest_ = atRest_ && !moves && IsAtRest(i);
    }
    auto events = std::move(events_);
    ApplyPose();
    for (const ClipEvent& event : events)
        if (Owner().IsActive()) Owner().Send(event.method, event.argument, true);
}

void Animator::Move(Playing& playing, int layer, double seconds) {
    const StateMachine::State& state = StateOf(playing, layer);
    double step = seconds * SpeedOf(state);
    playing.time += step;
    if (step == 0 || !state.clip) return;
    for (ClipEvent& event : state.clip->EventsBetween(playing.told, playing.time, state.loops))
        events_.push_back(std::move(event));
    playing.told = playing.time;
}

bool Animator::Allows(const StateMachine::Transition& way, int layer) const {
    const Playing& playing = layers_[static_cast<size_t>(layer)].current;
    if (way.after >= 0 && playing.time < static_cast<double>(way.after) * StateOf(playing, layer).Length())
        return false;
    return std::all_of(way.conditions.begin(), way.conditions.end(), [&](const StateMachine::Condition& condition) {
        float value = parameters_[static_cast<size_t>(condition.parameter)];
        bool holds = condition.comparison == '>'   ? value > condition.value
                     : condition.comparison == '=' ? value == condition.value
                                                   : value != 0;
        return holds != condition.negated;
    });
}

bool Animator::FollowTransitions(int layer) {
    const StateMachine::Layer& known = machine_->Layers()[static_cast<size_t>(layer)];
    const Playing& current = layers_[static_cast<size_t>(layer)].current;
    for (const auto& way : known.fromAny)
        if ((way.to != current.state || way.usesTrigger) && Allows(way, layer)) return Take(way, layer), true;
    for (const auto& way : StateOf(current, layer).transitions)
        if (Allows(way, layer)) return Take(way, layer), true;
    return false;
}

void Animator::Take(const StateMachine::Transition& way, int layer) {
    for (const auto& condition : way.conditions) {
        auto parameter = static_cast<size_t>(condition.parameter);
        if (machine_->Parameters()[parameter].kind == StateMachine::Parameter::Kind::Trigger)
            parameters_[parameter] = 0;
    }
    LayerState& state = layers_[static_cast<size_t>(layer)];
    Playing next = StartOf(way.to, layer, 0);
    if (way.fade > 0)
        state.fades.push_back({next, 0, way.fade});
    else
        state.current = next;
}

// True if only the time will change by itself: no value, event or timed transition is to come.
bool Animator::IsAtRest(int layer) const {
    const LayerState& now = layers_[static_cast<size_t>(layer)];
    const StateMachine::State& state = StateOf(now.current, layer);
    float rate = speed_ * SpeedOf(state);
    if (!now.fades.empty()) return false;
    if (rate == 0) return true;
    if (state.clip && !state.clip->StandsStill(now.current.time, state.loops, rate < 0)) return false;
    auto isToCome = [&](const StateMachine::Transition& way) {
        return way.after >= 0 && now.current.time < static_cast<double>(way.after) * state.Length();
    };
    const auto& fromAny = machine_->Layers()[static_cast<size_t>(layer)].fromAny;
    return std::none_of(fromAny.begin(), fromAny.end(), isToCome) &&
           std::none_of(state.transitions.begin(), state.transitions.end(), isToCome);
}

// --- The pose

void Animator::ApplyPose() {
    if (!bound_)
        for (const auto& clip : machine_->Clips()) pose_.Bind(clip, Owner(), content);
    bound_ = true;
    if (looked_ && head) head->SetLocalRotation(headBefore_);
    looked_ = false;
    pose_.Begin();
    for (int i = 0; i < static_cast<int>(layers_.size()); ++i) {
        auto blend = [&](const Playing& playing, float weight) {
            const StateMachine::State& state = StateOf(playing, i);
            pose_.Blend(state.clip.get(), state.clip ? state.clip->PoseTime(playing.time, state.loops) : 0, weight);
        };
        const LayerState& layer = layers_[static_cast<size_t>(i)];
        pose_.BeginLayer();
        blend(layer.current, 1);
        for (const Fade& fade : layer.fades)
            blend(fade.to, Ease(Easing::Smooth, static_cast<float>(fade.passed / fade.length)));
    }
    pose_.Apply();
    if (head && !looking_) Look();
}

void Animator::LookAt(const Vector3& point, float weight) {
    lookPoint_ = point;
    lookWeight_ = weight;
}

void Animator::Look() {
    lookWeight_ = 0;
    looking_ = true;
    Owner().Send("OnLook");
    looking_ = false;
    if (!head || lookWeight_ <= 0) return;
    headBefore_ = head->LocalRotation();
    looked_ = true;
    Vector3 front = head->Forward(), way = lookPoint_ - head->Position();
    float angle = Angle(front, way);
    float share = lookWeight_ * (angle > kFarthestLook ? kFarthestLook / angle : 1);
    head->SetRotation(Slerp({}, Quaternion::FromTo(front, way), share) * head->Rotation());
}

}  // namespace engine
