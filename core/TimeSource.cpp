#include "core/TimeSource.h"

#include <algorithm>
#include <cmath>

#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Time.h"

using engine::Time;

DESCRIBE(TimeSource) {
    FIELDS(maxDeltaTime, fixedDeltaTime, onPause, onResume);
    METHODS(IsPaused, Pause, Resume);
}

void TimeSource::OnEnable() {
    if (TimeManager* manager = TimeManager::Instance()) manager->AddSource(*this);
}

void TimeSource::OnDisable() {
    if (TimeManager* manager = TimeManager::Get()) manager->RemoveSource(*this);
}

bool TimeSource::IsMaster() const {
    TimeManager* manager = TimeManager::Get();
    return manager && manager->MasterSource() == this;
}

void TimeSource::UpdateTime() {
    if (IsPaused()) return;
    double previous = realTime_;
    realTime_ = Time::UnscaledNow() - totalPauseTime_;
    double step = std::min<double>(realTime_ - previous, maxDeltaTime) * timeMultiplier_;
    totalTime_ += step;
    deltaTime_ = static_cast<float>(step);
    if (timeMultiplier_ > engine::kSmallestFloat) UpdateSloMo();
}

// --- Pauses

void TimeSource::Pause() {
    bool begins = pauseCounter_ == 0 && !lockPause_;
    if (begins) {
        lockPause_ = true;
        lastPauseTime_ = Time::UnscaledNow();
        ScaleEngine();
        if (IsMaster()) TimeManager::Get()->onGamePaused.Invoke();
        onPause.Invoke();
        lockPause_ = false;
    }
    ++pauseCounter_;
    if (begins && pauseCounter_ == 0) EndPause();  // a handler has called Resume()
}

void TimeSource::Resume() {
    --pauseCounter_;
    if (lockPause_) return;  // Pause() checks the count after its handlers
    if (pauseCounter_ == 0)
        EndPause();
    else if (pauseCounter_ < 0)
        engine::Log::Warning(engine::Str(Description(), ": Resume() without a pause"));
}

void TimeSource::EndPause() {
    totalPauseTime_ += Time::UnscaledNow() - lastPauseTime_;
    ScaleEngine();
    if (IsMaster()) TimeManager::Get()->onGameResumed.Invoke();
    onResume.Invoke();
}

// --- Speed

void TimeSource::SetTimeMultiplier(float value) {
    if (std::isnan(value)) return;
    timeMultiplier_ = std::max(value, 0.0f);
    ScaleEngine();
    if (IsMaster()) Time::SetFixedDelta(fixedDeltaTime * timeMultiplier_);  // as many steps in a real second as before
}

void TimeSource::ScaleEngine() const {
    if (IsMaster()) Time::SetScale(IsPaused() || lockPause_ ? 0 : timeMultiplier_);
}

void TimeSource::ResetTime() {
    lastPauseTime_ = realTime_ = Time::UnscaledNow();
    totalPauseTime_ = totalTime_ = 0;
    deltaTime_ = 0;
    timeMultiplier_ = 1;
}

void TimeSource::PlaySloMo(float start, float end, float duration, const EaseFunction& ease) {
    sloMoEffects_.clear();
    QueueSloMo(start, end, duration, ease);
}

void TimeSource::PlaySloMo(float end, float duration, const EaseFunction& ease) {
    PlaySloMo(timeMultiplier_, end, duration, ease);
}

void TimeSource::QueueSloMo(float start, float end, float duration, const EaseFunction& ease) {
    if (!IsPlayingSloMo()) {
        sloMoBeginTimeMult_ = timeMultiplier_;
        sloMoEndTime_ = realTime_;
    }
    sloMoEffects_.push_back({sloMoEndTime_, duration, start, end - start, ease});
    sloMoEndTime_ += duration;
    sloMoEndTimeMult_ = end;
}

void TimeSource::QueueSloMo(float end, float duration, const EaseFunction& ease) {
    QueueSloMo(IsPlayingSloMo() ? sloMoEndTimeMult_ : timeMultiplier_, end, duration, ease);
}

void TimeSource::UpdateSloMo() {
    if (!IsPlayingSloMo()) return;
    const SloMoEffect& effect = sloMoEffects_.front();
    float time = static_cast<float>(std::max(realTime_ - effect.startTime, 0.0));
    bool over = time >= effect.duration;
    float end = effect.begin + effect.delta;
    SetTimeMultiplier(over && effect.duration <= 0 ? end
                                                   : effect.easeFunc(std::min(time, effect.duration), effect.begin,
                                                                     effect.delta, effect.duration));
    if (!over) return;
    sloMoEffects_.pop_front();
    if (!IsPlayingSloMo()) SetTimeMultiplier(sloMoEndTimeMult_);
}

void TimeSource::StopSloMo() {
    sloMoEffects_.clear();
    if (realTime_ < sloMoEndTime_) SetTimeMultiplier(sloMoBeginTimeMult_);
}
