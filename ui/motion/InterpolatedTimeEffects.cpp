#include "ui/motion/InterpolatedTimeEffects.h"

#include <algorithm>

#include "core/TimeManager.h"
#include "engine/scene/Time.h"

DESCRIBE(InterpolatedTimeEffects) {
    METHODS(OnPause, OnResume);
}

InterpolatedTimeEffects::InterpEffect::InterpEffect(float duration, float timeFactorStart, float timeFactorEnd,
                                                    ::TimeSource& timesource)
    : duration_(duration),
      timeFactorStart_(timeFactorStart),
      timeFactorEnd_(timeFactorEnd),
      startTime_(timesource.TotalTime()),
      timesource_(&timesource),
      prevFixedDeltaTime_(engine::Time::FixedDelta()) {}

bool InterpolatedTimeEffects::InterpEffect::Update(::TimeSource& master) const {
    const float elapsed = timesource_->TotalTime() - startTime_;
    const bool isOver = elapsed >= duration_;
    const float way = duration_ > 0 ? elapsed / duration_ : 1;
    const float factor = std::max(engine::LerpUnclamped(timeFactorStart_, timeFactorEnd_, way), 0.0f);
    master.SetTimeMultiplier(isOver ? timeFactorEnd_ : factor);
    engine::Time::SetFixedDelta(factor * prevFixedDeltaTime_);
    return isOver;
}

void InterpolatedTimeEffects::AddInterpEffect(float duration, float timeFactorStart, float timeFactorEnd) {
    if (!myTimeSource_) OnStart();
    interpEffects_.emplace_back(duration, timeFactorStart, timeFactorEnd, *myTimeSource_);
}

void InterpolatedTimeEffects::OnStart() {
    if (!myTimeSource_) myTimeSource_ = Owner().AddComponent<::TimeSource>();
}

void InterpolatedTimeEffects::OnPause() {
    if (myTimeSource_) myTimeSource_->Pause();
}

void InterpolatedTimeEffects::OnResume() {
    if (myTimeSource_) myTimeSource_->Resume();
}

void InterpolatedTimeEffects::OnFrame() {
    TimeManager* time = TimeManager::Instance();
    if (interpEffects_.empty() || !time || time->MasterSource()->IsPaused()) return;
    if (interpEffects_.front().Update(*time->MasterSource())) interpEffects_.erase(interpEffects_.begin());
}
