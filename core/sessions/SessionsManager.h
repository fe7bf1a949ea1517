#pragma once
// The player's sessions: when they began and ended, and timers that run on while the game is closed. A session begins
// with the game or its return from a pause. The other components of its object are called, too: OnSessionBegin(),
// OnSessionEnd(), OnTimerExpired(Timer). Needs a DateTimeManager in the scene.
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/Signal.h"
#include "engine/scene/DateTime.h"

class SessionsManager : public Manager<SessionsManager> {
public:
    using DateTime = engine::DateTime;
    using TimeSpan = engine::TimeSpan;

    struct Timer {
        std::string id;
        DateTime expireDate;
        TimeSpan elapsedTime, remainingTime;
    };

    Vosk::Core::Signal onSessionBegin;
    Vosk::Core::Signal onSessionEnd;
    Vosk::Core::Signal onTimerExpired = Vosk::Core::Signal::Create<Timer>();

    static SessionsManager* Instance() { return Get(); }

    bool IsFirstSession() const { return firstLaunch_; }
    DateTime GetCurrentSessionBegin() const { return currentSession_.date; }
    bool IsCurrentSessionBeginValid() const { return currentSession_.isValid; }  // confirmed by the time service
    DateTime GetFirstSessionBegin() const { return firstSession_.date; }
    int64_t GetSecondsPassedSinceLastSessionEnd() const { return secsPassedSinceLastSessionEnd_; }
    // False if neither end of the time span has a valid date.
    bool GetDaysPassedSinceFirstSession(int& daysPassed) const;
    bool GetSessionTimeSpan(TimeSpan& timeSpan) const;

    // Without `resetTime`, a timer that is running already keeps its elapsed time.
    void SetTimer(const std::string& id, TimeSpan duration, bool resetTime);
    bool TryGetTimer(const std::string& id, Timer& timer) const;
    bool HasTimer(const std::string& id) const;
    bool RemoveTimer(const std::string& id);
    void RemoveAllTimers() { timers_.clear(); }
    const std::vector<Timer>& GetAllTimers() const { return timers_; }
    void SetAllTimers(std::vector<Timer> newTimers);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

private:
    struct Moment {
        DateTime date;
        bool isValid = false;
    };
    static Moment Now();
    static Moment Load(const char* key, const char* validKey);
    static void Store(const Moment& moment, const char* key, const char* validKey);

    void BeginSession();
    void StartSessionOnBegin();
    void SetSessionIsValidFlagsOnBegin(bool currentDateIsValid);
    void EndSession();
    void Tell(const char* message, const Vosk::Core::Signal& signal, const engine::Value& value = {});

    void UpdateTimersOnFrame(TimeSpan dt);
    void UpdateTimersOnResume();
    template <class IsOver>
    void Advance(TimeSpan time, const IsOver& isOver);
    void LoadTimers();
    void SaveTimers() const;

    Moment currentSession_;  // when it began
    Moment firstSession_;
    Moment lastSessionEnd_;
    int64_t secsPassedSinceLastSessionEnd_ = 0;
    bool firstLaunch_ = false;    // of the game on this device
    bool firstUnpause_ = true;    // until the run's first session has begun
    bool sessionGuard_ = false;   // a session is open
    double timersTimestamp_ = 0;  // when the timers were last updated
    std::vector<Timer> timers_;
};
