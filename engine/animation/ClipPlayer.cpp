#include "engine/animation/ClipPlayer.h"

#include <algorithm>

#include "engine/animation/LiveList.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(ClipPlayer) {
    type.Field("clips", &Self::ClipNames, &Self::SetClipNames);
    type.Field("clip", &Self::DefaultClip, &Self::SetDefaultClip);
    FIELDS(automatic, unscaled);
}

static LiveList<ClipPlayer> live;
static const AtPhase animate(Phase::Animation, 1, &ClipPlayer::UpdateAll);

// --- One clip

void ClipState::SetTime(float seconds) {
    time_ = seconds;
    told_ = time_ - (speed < 0 ? -Clip::kMoment : Clip::kMoment);
    ended_ = false;
    player_.poseIsOld_ = true;
}

bool ClipState::IsOver() const {
    return wrap != Wrap::Loop && (speed < 0 ? time_ <= 0 : time_ >= Length()) && speed != 0;
}

// --- The clips of a player

ClipState& ClipPlayer::AddClip(const std::shared_ptr<Clip>& clip) {
    for (const auto& state : states_)
        if (state->clip_ == clip) return *state;
    states_.emplace_back(new ClipState(clip, *this));
    return *states_.back();
}

void ClipPlayer::SetClipNames(const std::vector<std::string>& names) {
    clipNames_ = names;
    states_.clear();  // a template may have set some
    for (const std::string& name : names)
        for (const auto& clip : Clip::FindAll(name)) AddClip(clip);
}

void ClipPlayer::SetDefaultClip(const std::string& name) {
    defaultClip_ = name.substr(name.rfind('/') + 1);
    if (name.empty() || Find(defaultClip_)) return;
    if (auto clip = Clip::Find(name)) AddClip(clip);
}

ClipState* ClipPlayer::Find(std::string_view name) const {
    if (name.empty()) name = defaultClip_;
    for (const auto& state : states_)
        if (name.empty() || state->Name() == name) return state.get();
    return nullptr;
}

// --- Playing

bool ClipPlayer::Play(std::string_view name) {
    return Start(name, 0);
}
bool ClipPlayer::CrossFade(std::string_view name, float seconds) {
    return Start(name, seconds);
}

bool ClipPlayer::Start(std::string_view name, float fadeSeconds) {
    ClipState* started = Find(name);
    if (!started || !Owner().IsActive()) return false;
    for (const auto& state : states_) {
        if (state.get() == started || !state->playing_) continue;
        if (fadeSeconds > 0)
            state->fading_ = -1 / fadeSeconds;
        else
            Stop(*state);
    }
    bool backwards = started->speed < 0;
    if (started->ended_ || (backwards && started->time_ <= 0))
        started->SetTime(backwards ? started->Length() : 0);
    else if (!started->playing_)
        started->SetTime(started->Time());  // so that events at this time are called
    if (!started->playing_) started->weight_ = 0;
    started->playing_ = true;
    started->fading_ = fadeSeconds > 0 ? 1 / fadeSeconds : 0;
    if (fadeSeconds <= 0) started->weight_ = 1;
    poseIsOld_ = true;
    return true;
}

bool ClipPlayer::IsPlaying() const {
    return std::any_of(states_.begin(), states_.end(), [](const auto& state) { return state->playing_; });
}

bool ClipPlayer::IsPlaying(std::string_view name) const {
    ClipState* state = Find(name);
    return state && state->playing_;
}

void ClipPlayer::Stop(ClipState& state) {
    state.SetTime(0);
    state.playing_ = false;
}

void ClipPlayer::Stop() {
    for (const auto& state : states_) Stop(*state);
}

void ClipPlayer::Stop(std::string_view name) {
    if (ClipState* state = Find(name)) Stop(*state);
}

void ClipPlayer::Rewind() {
    for (const auto& state : states_) state->SetTime(0);
}

void ClipPlayer::Rewind(std::string_view name) {
    if (ClipState* state = Find(name)) state->SetTime(0);
}

void ClipPlayer::Sample() {
    ApplyPose();
}

void ClipPlayer::Sample(std::string_view name, float normalizedTime) {
    ClipState* state = Find(name);
    if (!state) return;
    pose_.Bind(state->clip_, Owner(), nullptr);
    pose_.Begin();
    pose_.Blend(state->clip_.get(), state->clip_->PoseTime(normalizedTime * state->Length(), false), 1);
    pose_.Apply();
}

void ClipPlayer::ApplyPose() {
    poseIsOld_ = false;
    for (const auto& state : states_)
        if (state->playing_) pose_.Bind(state->clip_, Owner(), nullptr);
    pose_.Begin();
    float weights = 0;
    for (const auto& state : states_) {
        if (!state->playing_) continue;
        weights += state->weight_;
        float time = state->clip_->PoseTime(state->time_, state->wrap == Wrap::Loop);
        pose_.Blend(state->clip_.get(), time, weights > 0 ? state->weight_ / weights : 1);
    }
    pose_.Apply();
}

// --- The frame

void ClipPlayer::OnEnable() {
    live.Add(this);
    if (!isShown_ && automatic && Play()) ApplyPose();
    isShown_ = true;
}

void ClipPlayer::OnDisable() {
    live.Remove(this);
    if (Owner().IsActive()) return;
    for (const auto& state : states_) {
        if (!state->playing_) continue;
        if (state->fading_ < 0)
            Stop(*state);
        else if (state->speed != 0 && !state->IsOver())
            state->SetTime(state->speed < 0 ? 0 : state->Length());
    }
    if (poseIsOld_) ApplyPose();  // otherwise keeps what other code may have set since
    Stop();
    isShown_ = false;
}

void ClipPlayer::UpdateAll() {
    double game = Time::Delta(), unscaled = Time::UnscaledStep();
    live.ForEach([&](ClipPlayer& player) { player.Advance(player.unscaled ? unscaled : game); });
}

void ClipPlayer::Advance(double seconds) {
    std::vector<ClipEvent> events;
    std::vector<ClipState*> over;
    for (size_t i = 0; i < states_.size(); ++i) {
        ClipState& state = *states_[i];
        if (!state.playing_) continue;
        bool loops = state.wrap == Wrap::Loop;
        poseIsOld_ |= state.speed != 0 && !state.clip_->StandsStill(state.time_, loops, state.speed < 0);
        poseIsOld_ |= state.fading_ != 0;
        state.weight_ = Clamp01(state.weight_ + state.fading_ * static_cast<float>(seconds));
        if (state.weight_ <= 0 && state.fading_ < 0) over.push_back(&state);
        if (state.weight_ >= 1) state.fading_ = 0;
        if (seconds * state.speed == 0) continue;
        state.time_ += seconds * state.speed;
        for (ClipEvent& event : state.clip_->EventsBetween(state.told_, state.time_, loops))
            events.push_back(std::move(event));
        state.told_ = state.time_;
        state.ended_ = state.IsOver();
        if (state.ended_ && state.wrap == Wrap::Once) over.push_back(&state);
    }
    if (poseIsOld_) ApplyPose();
    for (ClipState* state : over) Stop(*state);
    for (const ClipEvent& event : events)
        if (Owner().IsActive()) Owner().Send(event.method, event.argument, true);
}

}  // namespace engine
