#include "match/SStopwatch.h"

#include "app/PlayerData.h"
#include "core/TimeManager.h"
#include "engine/scene/Time.h"

double SStopwatch::Now() const {
    switch (type_) {
        case SType::EngineTime:
            return static_cast<double>(TimeManager::time()) * 1000;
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

void SStopwatch::Stop() {
    if (!IsRunning()) return;
    stopped_ = true;
    pauseStart_ = Now();
}

void SStopwatch::Reset() {
    *this = SStopwatch(type_);
}

double SStopwatch::ElapsedMilliseconds() const {
    return started_ ? (stopped_ ? pauseStart_ : Now()) - start_ - pauses_ : 0;
}
