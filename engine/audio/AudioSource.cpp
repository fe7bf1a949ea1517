#include "engine/audio/AudioSource.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/Audio.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/Mixer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(AudioSource) {
    // sounds may be started while a scene is created
    type.CreateOrder(-90);
    PROPERTIES(Clip);
    FIELDS(playOnEnable, loop, mute);
    PROPERTIES(Volume, Pitch, Pan);
    FIELDS(spatialBlend, minDistance, maxDistance, linearRolloff);
    METHODS(Play, Pause, Stop);
}

// Sounds advance before the frame's other code reads them. Their volume and direction are set at the end of the frame,
// when all objects have moved.
static const AtPhase advance(Phase::Clocks, 10, &AudioSource::AdvanceAll);
static const AtPhase hear(Phase::End, 0, &AudioSource::HearAll);

static std::vector<AudioSource*> sources;  // the enabled ones

void AudioSource::SetClip(const Sound* clip) {
    if (clip == clip_) return;
    Stop();
    clip_ = clip;
}

void AudioSource::SetVolume(float volume) {
    volume_ = Clamp01(volume);
}
void AudioSource::SetPitch(float pitch) {
    pitch_ = std::clamp(pitch, 0.0f, 3.0f);
}
void AudioSource::SetPan(float pan) {
    pan_ = std::clamp(pan, -1.0f, 1.0f);
}

void AudioSource::Play() {
    if (!clip_ || !IsLive()) return;
    if (state_ == State::Playing) offset_ = 0;
    state_ = State::Playing;
    delay_ = 0;
    jumped_ = true;
}

void AudioSource::PlayDelayed(float seconds) {
    Play();
    if (IsPlaying()) delay_ = std::max(seconds, 0.0f);
}

void AudioSource::Pause() {
    if (state_ == State::Playing) state_ = State::Paused;
}

void AudioSource::Stop() {
    state_ = State::Idle;
    offset_ = 0;
    Mixer::Silence(voice_);
}

void AudioSource::SetOffset(float seconds) {
    offset_ = std::clamp(seconds, 0.0f, clip_ ? clip_->Length() : 0.0f);
    jumped_ = true;
}

void AudioSource::OnEnable() {
    sources.push_back(this);
    if (playOnEnable) Play();
}

void AudioSource::OnDisable() {
    std::erase(sources, this);
    Stop();
}

void AudioSource::AdvanceAll() {
    if (Audio::IsPaused()) return;
    for (AudioSource* source : sources) source->Advance(Time::UnscaledDelta());
}

void AudioSource::HearAll() {
    Mixer::NextFrame();
    for (AudioSource* source : sources) source->Hear();
}

void AudioSource::SilenceAll() {
    for (AudioSource* source : sources) Mixer::Silence(source->voice_);
}

void AudioSource::Advance(double seconds) {
    if (state_ != State::Playing) return;
    if (jumped_ && delay_ <= 0) return;  // not on the device yet: starts in this frame, from its offset
    const double waited = std::min(delay_, seconds);
    delay_ -= waited;
    offset_ += (seconds - waited) * pitch_;
    if (offset_ < clip_->Length()) return;
    if (loop && clip_->Length() > 0) {
        offset_ = std::fmod(offset_, clip_->Length());
        return;
    }
    state_ = State::Idle;
    offset_ = 0;
    Mixer::RingOut(voice_);
}

void AudioSource::Hear() {
    if (state_ != State::Playing || delay_ > 0) {
        Mixer::Silence(voice_);
        return;
    }
    Voice voice;
    voice.sound = clip_;
    voice.volume = mute ? 0 : volume_;
    voice.pan = pan_;
    voice.pitch = pitch_;
    voice.loop = loop;
    voice.offset = offset_;
    voice.jumped = jumped_;
    if (spatialBlend > 0) {
        const AudioListener* ear = AudioListener::Current();
        Vector3 way = Owner().Position();
        if (ear) way = ear->Owner().Rotation().Inverse() * (way - ear->Owner().Position());
        const float distance = way.Length();
        const float farthest = std::max(maxDistance, minDistance + 0.001f);
        const float share = linearRolloff ? InverseLerp(farthest, minDistance, distance)
                                          : minDistance / Clamp(distance, minDistance, farthest);
        const float blend = Clamp01(spatialBlend);
        voice.volume *= Lerp(1, share, blend);
        voice.pan = Lerp(pan_, distance > 0.001f ? way.x / distance : 0, blend);
    }
    Mixer::Play(voice_, voice);
    jumped_ = false;
}

}  // namespace engine
