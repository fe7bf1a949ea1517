#include "core/sessions/SessionsManager.h"

#include <algorithm>

#include "core/sessions/DateTimeManager.h"
#include "core/storage/PersistentData.h"
#include "engine/base/Log.h"

using Vosk::Core::IPersistentData;
using Vosk::Core::PersistentData;

DESCRIBE(SessionsManager) {
    FIELDS(onSessionBegin, onSessionEnd, onTimerExpired);
}

static constexpr const char *kFirstLaunchKey = "fl", *kFirstLaunchDateKey = "fld", *kFirstLaunchDateValidKey = "fldv",
                            *kLastSessionBeginDateKey = "lsbd", *kLastSessionBeginDateValidKey = "lsbdv",
                            *kLastSessionEndDateKey = "lsed", *kLastSessionEndDateValidKey = "lsedv",
                            *kTimersCountKey = "tc", *kTimerIdPrefixKey = "tid", *kTimerExpDatePrefixKey = "ted",
                            *kTimerElapsedTimePrefixKey = "tet", *kTimerRemainingTimePrefixKey = "trt";

// --- Engine hooks

void SessionsManager::OnCreate() {
    engine::World::Keep(Owner());
    firstSession_ = Load(kFirstLaunchDateKey, kFirstLaunchDateValidKey);
    lastSessionEnd_ = Load(kLastSessionEndDateKey, kLastSessionEndDateValidKey);
    LoadTimers();
}

void SessionsManager::OnStart() {
    if (!sessionGuard_) BeginSession();  // the engine may have reported a resume before
}

void SessionsManager::OnFrame() {
    if (firstUnpause_) return;
    double now = DateTimeManager::GetRealTimeSinceStartup();
    TimeSpan passed = TimeSpan::FromSeconds(now - timersTimestamp_);
    timersTimestamp_ = now;
    UpdateTimersOnFrame(passed);
}

void SessionsManager::OnApplicationPause(bool paused) {
    if (paused)
        EndSession();
    else
        BeginSession();
}

void SessionsManager::OnApplicationQuit() {
    if (sessionGuard_) EndSession();
}

// --- Sessions

SessionsManager::Moment SessionsManager::Load(const char* key, const char* validKey) {
    const IPersistentData& store = PersistentData::Implementation();
    return {store.GetUtcDate(key), store.GetBool(validKey)};
}
void SessionsManager::Store(const Moment& moment, const char* key, const char* validKey) {
    IPersistentData& store = PersistentData::Implementation();
    store.SetUtcDate(key, moment.date);
    store.SetBool(validKey, moment.isValid);
}

SessionsManager::Moment SessionsManager::Now() {
    Moment now{DateTime::UtcNow()};
    if (DateTimeManager* clock = DateTimeManager::Instance()) clock->GetDate(now.date, now.isValid);
    return now;
}

static int64_t Seconds(engine::TimeSpan span) {
    return engine::ToInt64(span.TotalSeconds());
}

void SessionsManager::BeginSession() {
    DateTimeManager* clock = DateTimeManager::Instance();
    if (!clock) {
        engine::Log::Error(Description() + " can't begin a session: there is no DateTimeManager");
        return;
    }
    sessionGuard_ = true;
    firstLaunch_ = PersistentData::Implementation().GetInt(kFirstLaunchKey, 1) == 1;
    if (!firstLaunch_) currentSession_.date = lastSessionEnd_.date;  // the time between the sessions counts from there
    engine::Ref<SessionsManager> self = this;
    if (firstUnpause_) {
        clock->GetDeltaSecondsAsync(
            currentSession_.date, currentSession_.isValid, [self](DateTime date, bool isValid, int64_t) {
                if (!self || !self->firstUnpause_) return;  // a pause in between has made a second request
                self->currentSession_ = {date, isValid};
                self->secsPassedSinceLastSessionEnd_ = Seconds(date - self->lastSessionEnd_.date);
                self->StartSessionOnBegin();
            });
    } else {
        clock->GetDeltaSecondsWithValidation(currentSession_.date, currentSession_.isValid,
                                             secsPassedSinceLastSessionEnd_, 30, [self](bool isValid) {
                                                 if (self) self->SetSessionIsValidFlagsOnBegin(isValid);
                                             });
        StartSessionOnBegin();
    }
}

void SessionsManager::StartSessionOnBegin() {
    if (firstLaunch_) {
        secsPassedSinceLastSessionEnd_ = 0;
        firstSession_ = currentSession_;
        Store(firstSession_, kFirstLaunchDateKey, kFirstLaunchDateValidKey);
    }
    Store(currentSession_, kLastSessionBeginDateKey, kLastSessionBeginDateValidKey);
    firstUnpause_ = false;
    PersistentData::Implementation().Save();
    UpdateTimersOnResume();
    Tell("OnSessionBegin", onSessionBegin);
}

// Marks the date of the session's begin as valid when the time service confirms it later.
void SessionsManager::SetSessionIsValidFlagsOnBegin(bool currentDateIsValid) {
    if (currentSession_.isValid || !currentDateIsValid) return;
    IPersistentData& store = PersistentData::Implementation();
    currentSession_.isValid = true;
    store.SetBool(kLastSessionBeginDateValidKey, true);
    if (firstLaunch_) {
        firstSession_.isValid = true;
        store.SetBool(kFirstLaunchDateValidKey, true);
    }
    store.Save();
}

void SessionsManager::EndSession() {
    IPersistentData& store = PersistentData::Implementation();
    if (firstLaunch_ && firstSession_.date.ticks > 0) store.SetInt(kFirstLaunchKey, 0);
    if (Moment now = Now(); now.date >= lastSessionEnd_.date) lastSessionEnd_ = now;  // never backwards
    Store(lastSessionEnd_, kLastSessionEndDateKey, kLastSessionEndDateValidKey);
    Tell("OnSessionEnd", onSessionEnd);
    SaveTimers();
    store.Save();
    sessionGuard_ = false;
}

void SessionsManager::Tell(const char* message, const Vosk::Core::Signal& signal, const engine::Value& value) {
    Owner().Send(message, value);
    signal.Invoke(value);
}

bool SessionsManager::GetDaysPassedSinceFirstSession(int& daysPassed) const {
    Moment now = Now();
    daysPassed = engine::FloorToInt((now.date - firstSession_.date).TotalDays());
    return now.isValid || firstSession_.isValid;
}

bool SessionsManager::GetSessionTimeSpan(TimeSpan& timeSpan) const {
    Moment now = Now();
    timeSpan = now.date - currentSession_.date;
    return now.isValid || currentSession_.isValid;
}

// --- Timers

template <class Timers>
static auto Find(Timers& timers, const std::string& id) {
    return std::find_if(timers.begin(), timers.end(), [&](const auto& timer) { return timer.id == id; });
}

void SessionsManager::SetTimer(const std::string& id, TimeSpan duration, bool resetTime) {
    auto found = Find(timers_, id);
    Timer& timer = found == timers_.end() ? timers_.emplace_back() : *found;
    timer.id = id;
    timer.expireDate = Now().date + duration;
    if (resetTime) timer.elapsedTime = {};
    timer.remainingTime = duration - timer.elapsedTime;
}

bool SessionsManager::TryGetTimer(const std::string& id, Timer& timer) const {
    auto found = Find(timers_, id);
    timer = found == timers_.end() ? Timer{} : *found;
    return found != timers_.end();
}
bool SessionsManager::HasTimer(const std::string& id) const {
    return Find(timers_, id) != timers_.end();
}

bool SessionsManager::RemoveTimer(const std::string& id) {
    auto found = Find(timers_, id);
    if (found == timers_.end()) return false;
    std::swap(*found, timers_.back());
    timers_.pop_back();
    return true;
}

void SessionsManager::SetAllTimers(std::vector<Timer> newTimers) {
    timers_ = std::move(newTimers);
    UpdateTimersOnFrame({});
}

// Updates all timers, and removes the expired ones before their listeners are called: listeners may change the timers.
template <class IsOver>
void SessionsManager::Advance(TimeSpan time, const IsOver& isOver) {
    std::vector<Timer> expired;
    for (size_t i = timers_.size(); i-- > 0;) {
        Timer& timer = timers_[i];
        timer.elapsedTime = timer.elapsedTime + time;
        timer.remainingTime = timer.remainingTime - time;
        if (!isOver(timer)) continue;
        timer.remainingTime = {};
        std::swap(timer, timers_.back());
        expired.push_back(std::move(timers_.back()));
        timers_.pop_back();
    }
    for (const Timer& timer : expired) Tell("OnTimerExpired", onTimerExpired, timer);
}

void SessionsManager::UpdateTimersOnFrame(TimeSpan dt) {
    Advance(dt, [](const Timer& timer) { return timer.remainingTime <= TimeSpan{}; });
}

void SessionsManager::UpdateTimersOnResume() {
    timersTimestamp_ = DateTimeManager::GetRealTimeSinceStartup();
    int64_t gap = std::max<int64_t>(secsPassedSinceLastSessionEnd_, 0);
    Advance(TimeSpan::FromMilliseconds(gap * 1000),
            [&](const Timer& timer) { return currentSession_.date >= timer.expireDate; });
}

void SessionsManager::SaveTimers() const {
    IPersistentData& store = PersistentData::Implementation();
    store.SetInt(kTimersCountKey, static_cast<int>(timers_.size()));
    for (size_t i = 0; i < timers_.size(); ++i) {
        const Timer& timer = timers_[i];
        const std::string index = engine::ToText(i);
        store.SetString(kTimerIdPrefixKey + index, timer.id);
        store.SetUtcDate(kTimerExpDatePrefixKey + index, timer.expireDate);
        store.SetLong(kTimerElapsedTimePrefixKey + index, timer.elapsedTime.ticks / TimeSpan::kPerMillisecond);
        store.SetLong(kTimerRemainingTimePrefixKey + index, timer.remainingTime.ticks / TimeSpan::kPerMillisecond);
    }
}

void SessionsManager::LoadTimers() {
    const IPersistentData& store = PersistentData::Implementation();
    int count = store.GetInt(kTimersCountKey);
    for (int i = 0; i < count; ++i) {
        const std::string index = engine::ToText(i);
        if (!store.HasKey(kTimerIdPrefixKey + index)) break;  // the count is wrong
        timers_.push_back({store.GetString(kTimerIdPrefixKey + index), store.GetUtcDate(kTimerExpDatePrefixKey + index),
                           TimeSpan::FromMilliseconds(store.GetLong(kTimerElapsedTimePrefixKey + index)),
                           TimeSpan::FromMilliseconds(store.GetLong(kTimerRemainingTimePrefixKey + index))});
    }
    timersTimestamp_ = DateTimeManager::GetRealTimeSinceStartup();
}
