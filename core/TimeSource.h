#pragma once
// A clock of the game: real time without its pauses, scaled by a multiplier. All game time is read from such clocks,
// and the master (TimeManager.h) also sets the pace of the engine. Enabled clocks are updated once a frame, before
// everything else.
#include <deque>

#include "core/collections/IntrusiveList.h"
#include "core/math/VoskEasing.h"
#include "core/Signal.h"

class TimeSource : public Vosk::Core::IntrusiveListNode<TimeSource> {
public:
    using EaseFunction = Vosk::Math::VoskEasing::EaseFunction;

    float maxDeltaTime = 1.0f / 12;  // longer frames count as this long, before scaling
    float fixedDeltaTime = 0.02f;    // length of the master's fixed steps at multiplier 1
    Vosk::Core::Signal onPause;      // IsPaused() is still false in it
    Vosk::Core::Signal onResume;

    double TotalTime() const { return totalTime_; }                  // seconds
    float DeltaTime() const { return IsPaused() ? 0 : deltaTime_; }  // the last frame's
    bool IsMaster() const;

    // Pauses are counted: each Pause() needs one Resume(). After one Resume() too many, the next Pause() has no effect.
    void Pause();
    void Resume();
    bool IsPaused() const { return pauseCounter_ > 0; }

    float TimeMultiplier() const { return IsPaused() ? 0 : timeMultiplier_; }
    void SetTimeMultiplier(float value);  // at least 0; a paused game stands still until it is resumed
    void ResetTime();                     // to 0, at multiplier 1; pauses and slow motion go on

    // Slow motion eases the multiplier over real time, from its present value if no start is given. PlaySloMo replaces
    // effects that are playing, QueueSloMo waits for their end.
    void PlaySloMo(float startTimeMultiplier, float endTimeMultiplier, float duration,
                   const EaseFunction& easeFunction);
    void PlaySloMo(float endTimeMultiplier, float duration,
                   const EaseFunction& easeFunction = Vosk::Math::VoskEasing::EaseNone);
    void QueueSloMo(float startTimeMultiplier, float endTimeMultiplier, float duration,
                    const EaseFunction& easeFunction);
    void QueueSloMo(float endTimeMultiplier, float duration,
                    const EaseFunction& easeFunction = Vosk::Math::VoskEasing::EaseNone);
    void StopSloMo();  // restores the earlier multiplier, unless all effects have ended already
    bool IsPlayingSloMo() const { return !sloMoEffects_.empty(); }

    void UpdateTime();  // by one frame; called by TimeManager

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
    void ScaleEngine() const;  // sets the engine's time scale, if this is the master

    double lastPauseTime_ = 0;
    double totalPauseTime_ = 0;
    double realTime_ = 0;  // without pauses
    double totalTime_ = 0;
    float deltaTime_ = 0;
    float timeMultiplier_ = 1;
    int pauseCounter_ = 0;
    bool lockPause_ = false;  // while the handlers of a pause run

    std::deque<SloMoEffect> sloMoEffects_;  // the first one plays
    float sloMoBeginTimeMult_ = 1;
    double sloMoEndTime_ = 0;  // end of the last one in the queue
    float sloMoEndTimeMult_ = 1;
};
