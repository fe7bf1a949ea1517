#pragma once
// The game's clocks. TimeManager::time() and TimeManager::deltaTime() are game time: the master clock's, which also
// scales the engine's time and stops it while the game is paused. Made at its first use; it outlives all scenes.
#include "core/Manager.h"
#include "core/TimeSource.h"

class TimeManager : public Manager<TimeManager> {
public:
    bool avoidApplicationPause = false;
    bool avoidApplicationFocus = false;
    Vosk::Core::Signal onGamePaused;
    Vosk::Core::Signal onGameResumed;

    static TimeManager* Instance() { return GetOrCreate(true); }  // nullptr at the end of the run
    static double time();
    static float deltaTime();  // 0 while the game is paused

    TimeSource* MasterSource() const { return masterSource_; }
    void SetMasterSource(TimeSource* source);
    void AddSource(TimeSource& source) { sources_.Add(&source); }
    void RemoveSource(TimeSource& source) { sources_.Remove(&source); }

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationFocus(bool focused) override;

private:
    Vosk::Core::IntrusiveList<TimeSource> sources_;
    engine::Ref<TimeSource> masterSource_;
    bool appIsPaused_ = false;
    bool appIsFocused_ = true;
};
