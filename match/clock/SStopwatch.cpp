#include "match/clock/SStopwatch.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "core/TimeManager.h"
#include "engine/scene/Time.h"

double SStopwatch::Now() const {
    switch (type_) {
        case SType::EngineTime:
            return TimeManager::time() * 1000;
        case SType::SystemTime:
            return static_cast<double>(engine::Time::LocalTicks()) / 10'000;
        case SType::ServerTime:
            return PlayerData::currentServerUnixTimestamp();
    }
    return 0;
}

void SStopwatch::Start(uint64_t timeDisplacement) {
    if (started_ && stopped_) {
        pauses_ += Now() - pauseStart_;
    } else {
        started_ = true;
        start_ = Now() + static_cast<double>(timeDisplacement);
    }
    stopped_ = false;
}

void SStopwatch::StartIn(double milliseconds) {
    Start(static_cast<uint64_t>(std::max(0.0, milliseconds)));
}

void SStopwatch::StartFromServerTime(double fromServerUnixTime) {
    StartIn(fromServerUnixTime - PlayerData::currentServerUnixTimestamp());
}

void SStopwatch::StartFromDate(engine::DateTime fromDate) {
    StartIn((fromDate - PlayerData::currentServerDateTime()).TotalSeconds() * 1000);
}

void SStopwatch::StartFromGameTime(double fromGameTime) {
    StartIn((fromGameTime - TimeManager::time()) * 1000);
}

void SStopwatch::Stop() {
    if (!IsRunning()) return;
    stopped_ = true;
    pauseStart_ = Now();
}

void SStopwatch::Reset() {
    *this = SStopwatch(type_);
}

double SStopwatch::TotalStoppedAmount() const {
    return pauses_ + (stopped_ ? Now() - pauseStart_ : 0);
}

double SStopwatch::ElapsedMilliseconds() const {
    return started_ ? (stopped_ ? pauseStart_ : Now()) - start_ - pauses_ : 0;
}
