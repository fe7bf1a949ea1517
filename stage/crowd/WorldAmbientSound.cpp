#include "stage/crowd/WorldAmbientSound.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/base/Random.h"
#include "match/SceneNames.h"

DESCRIBE(WorldAmbientSound) {
    type.Needs<engine::AudioSource>();
}

void WorldAmbientSound::OnStart() {
    myAudioSource_ = Get<engine::AudioSource>();
    myListener_ = engine::World::FindWithTag(tags::kMainCamera);
    maxDistance_ = myAudioSource_->maxDistance;
    nextUpdateTime_ = TimeManager::Instance()->MasterSource()->TotalTime();
}

void WorldAmbientSound::OnFrame() {
    const TimeSource& clock = *TimeManager::Instance()->MasterSource();
    myAudioSource_->mute = !GameAudioManager::Instance()->SoundsEnabled() || clock.IsPaused();
    if (clock.TotalTime() <= nextUpdateTime_) return;
    // After a random time, so that many of these components don't check in the same frame.
    nextUpdateTime_ = clock.TotalTime() + 0.1f + static_cast<float>(engine::Random::Shared().Range(0, 4)) * 0.016f;
    const bool near = myListener_ && Distance(myListener_->Position(), Owner().Position()) <= maxDistance_;
    if (near == myAudioSource_->IsPlaying()) return;
    if (near)
        myAudioSource_->Play();
    else
        myAudioSource_->Stop();
}
