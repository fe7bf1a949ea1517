#pragma once
// A clock of the game: real time without its pauses, scaled by a multiplier. All game time is read from such clocks,
// and the master (TimeManager.h) also sets the pace of the engine. Enabled clocks go on once a frame, before everything
// else.
#include <deque>

#include "core/collections/IntrusiveList.h"
#include "core/math/VoskEasing.h"
#include "core/Signal.h"

class TimeSource : public Vosk::Core::IntrusiveListNode<TimeSource> {
public:
    using EaseFunction = Vosk::Math::VoskEasing::EaseFunction;

    float maxDeltaTime = 1.0f / 12;  // no frame counts as longer, before scaling
    float fixedDeltaTime = 0.02f;    // length of the master's fixed steps at multiplier 1
    Vosk::Core::Signal onPause;      // IsPaused() is still false in it
    Vosk::Core::Signal onResume;

    double TotalTime() const { return totalTime_; }                  // seconds
    float DeltaTime() const { return IsPaused() ? 0 : deltaTime_; }  // the last frame's
    bool IsMaster() const;

    // Pauses are counted: as many Resume() as Pause() calls, or the next pause is lost.
    void Pause();
    void Resume();
    bool IsPaused() const { return pauseCounter_ > 0; }

    float TimeMultiplier() const { return IsPaused() ? 0 : timeMultiplier_; }
    void SetTimeMultiplier(float value);  // at least 0; a paused game stands still until it is resumed
    void ResetTime();                     // to 0, at multiplier 1; pauses and slow motion go on

    // Slow motion eases the multiplier over real time, from its present value where no start is given. Play drops what
    // was playing, Queue waits for it.
    void PlaySloMo(float startTimeMultiplier, float endTimeMultiplier, float duration,
                   const EaseFunction& easeFunction);
    void PlaySloMo(float endTimeMultiplier, float duration,
                   const EaseFunction& easeFunction = Vosk::Math::VoskEasing::EaseNone);
    void QueueSloMo(float startTimeMultiplier, float endTimeMultiplier, float duration,
                    const EaseFunction& easeFunction);
    void QueueSloMo(float endTimeMultiplier, float duration,
                    const EaseFunction& easeFunction = Vosk::Math::VoskEasing::EaseNone);
    void StopSloMo();  // back to the multiplier from before, unless it was over
    bool IsPlayingSloMo() const { return !sloMoEffects_.empty(); }

    void UpdateTime();  // by one frame; the manager's call

    void OnEnable() override;
    void OnDisable() override;

private:
    struct SloMoEffect {
        double startTime;  // in realTime_
        float duration, begin, delta;
        EaseFunction easeFunc;
    };
    void UpdateSloMo();
    void EndPause();
    void ScaleEngine() const;  // as fast as the master goes

    double lastPauseTime_ = 0;
    double totalPauseTime_ = 0;
    double realTime_ = 0;  // without pauses
    double totalTime_ = 0;
    float deltaTime_ = 0;
    float timeMultiplier_ = 1;
    int pauseCounter_ = 0;
    bool lockPause_ = false;  // a pause is being told to others

    std::deque<SloMoEffect> sloMoEffects_;  // the first one plays
    float sloMoBeginTimeMult_ = 1;
    double sloMoEndTime_ = 0;  // of the last one
    float sloMoEndTimeMult_ = 1;
};
