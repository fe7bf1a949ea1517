#pragma once
#include "engine/audio/Sound.h"
#include "engine/scene/Component.h"

namespace engine {

// Plays one sound at a time; without one, Play() does nothing. The sound runs and ends by the audio clock, also when
// muted or without a device. That clock is unscaled time, but stops while Audio is paused. Disabling the source stops
// its sound.
class AudioSource : public Component {
public:
    bool playOnEnable = false;
    bool loop = false;
    bool mute = false;           // silent, but runs on
    float spatialBlend = 0;      // 0: heard the same everywhere, 1: from where the object is
    float minDistance = 1;       // up to here at full volume, at twice that half as loud, and so on
    float maxDistance = 500;     // from here on no softer
    bool linearRolloff = false;  // instead: falls evenly from minDistance to 0 at maxDistance

    const Sound* Clip() const { return clip_; }
    void SetClip(const Sound* clip);  // another sound than before stops the source
    float Volume() const { return volume_; }
    void SetVolume(float volume);  // 0 to 1
    float Pitch() const { return pitch_; }
    void SetPitch(float pitch);  // the speed: 0 to 3
    float Pan() const { return pan_; }
    void SetPan(float pan);  // -1 is left, 1 is right

    void Play();                      // goes on after a pause, starts anew while playing
    void PlayDelayed(float seconds);  // of the audio clock; meanwhile it counts as playing
    void Pause();
    void Stop();  // also goes back to the beginning
    bool IsPlaying() const { return state_ == State::Playing; }

    float Offset() const { return static_cast<float>(offset_); }  // seconds into the sound
    void SetOffset(float seconds);                                // also before playing

    void OnEnable() override;
    void OnDisable() override;

    // For the engine only: all enabled sources, once a frame.
    static void AdvanceAll();
    static void HearAll();
    static void SilenceAll();  // before the device is closed

private:
    enum class State { Idle, Playing, Paused };
    void Advance(double seconds);
    void Hear();

    const Sound* clip_ = nullptr;
    float volume_ = 1, pitch_ = 1, pan_ = 0;
    State state_ = State::Idle;
    double offset_ = 0, delay_ = 0;
    bool jumped_ = false;  // the device must start, or go on, at `offset_`
    unsigned voice_ = 0;   // of the mixer; 0: none
};

}  // namespace engine
