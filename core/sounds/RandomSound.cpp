#include "core/sounds/RandomSound.h"

#include "core/sounds/SoundsManager.h"
#include "engine/base/Random.h"

DESCRIBE(RandomSound) {
    FIELDS(soundClips, playOnAwake, volume, minDistance, maxDistance);
}

void RandomSound::OnCreate() {
    if (soundClips.empty()) return;
    soundSource_ = Owner().AddComponent<engine::AudioSource>();
    soundSource_->SetClip(soundClips[0]);
    soundSource_->SetVolume(volume);
    soundSource_->spatialBlend = 1;
    soundSource_->minDistance = minDistance;
    soundSource_->maxDistance = maxDistance;
    soundSource_->linearRolloff = true;
    if (!playOnAwake) return;
    soundSource_->SetClip(soundClips[engine::Random::Shared().Range(0, static_cast<int>(soundClips.size()))]);
    if (SoundsManager* manager = SoundsManager::Instance()) manager->PlaySource(*soundSource_);
}
