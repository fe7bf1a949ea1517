#include "core/TimeManager.h"

#include "core/Order.h"
#include "engine/device/DeviceProfile.h"
#include "engine/scene/Time.h"

using engine::Time;

DESCRIBE(TimeManager) {
    type.CreateOrder(CreateRank::Clocks);
    type.FrameOrder(FrameRank::Clocks);
    FIELDS(avoidApplicationPause, avoidApplicationFocus, onGamePaused, onGameResumed);
}

static TimeSource* Master() {
    TimeManager* manager = TimeManager::Instance();
    return manager ? manager->MasterSource() : nullptr;
}

double TimeManager::time() {
    TimeSource* master = Master();
    return master ? master->TotalTime() : 0;
}

float TimeManager::deltaTime() {
    TimeSource* master = Master();
    return master ? master->DeltaTime() : 0;
}

void TimeManager::OnCreate() {
    masterSource_ = Owner().AddComponent<TimeSource>();
}

void TimeManager::OnStart() {
    if (!masterSource_) return;
    masterSource_->fixedDeltaTime = Time::FixedDelta();
    masterSource_->maxDeltaTime = Time::MaxDelta();
}

void TimeManager::OnFrame() {
    for (TimeSource* source : sources_) source->UpdateTime();
}

void TimeManager::SetMasterSource(TimeSource* source) {
    if (masterSource_ && source && masterSource_->IsPaused() != source->IsPaused())
        (source->IsPaused() ? onGamePaused : onGameResumed).Invoke();
    masterSource_ = source;
    if (!source) return;
    Time::SetFixedDelta(source->fixedDeltaTime);
    Time::SetMaxDelta(source->maxDeltaTime);
}

static void Follow(bool& state, bool now, TimeSource* master, bool pauses) {
    if (state == now) return;
    state = now;
    if (master) pauses ? master->Pause() : master->Resume();
}

void TimeManager::OnApplicationPause(bool paused) {
    if (!avoidApplicationPause) Follow(appIsPaused_, paused, masterSource_, paused);
}

void TimeManager::OnApplicationFocus(bool focused) {
    const engine::DeviceProfile& device = engine::DeviceProfile::Current();
    if (avoidApplicationFocus || device.runsInBackground || device.platform == engine::Platform::Android) return;
    Follow(appIsFocused_, focused, masterSource_, !focused);
}
