#include "ui/motion/UIPlayAnimWithFrequence.h"

#include "core/TimeManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Random.h"

using engine::ClipState;

DESCRIBE(UIPlayAnimWithFrequence) {
    FIELDS(firstTimeFreqMin, firstTimeFreqMax, timeFreqMin, timeFreqMax, animSpeed);
    METHODS(OnSetTimeFreqValues);
}

void UIPlayAnimWithFrequence::OnSetTimeFreqValues() {
    engine::Random& random = engine::Random::Shared();
    timeFreq_ = animating_ ? random.Range(timeFreqMin, timeFreqMax) : random.Range(firstTimeFreqMin, firstTimeFreqMax);
}

void UIPlayAnimWithFrequence::OnEnable() {
    anim_ = Get<engine::ClipPlayer>();
    lastTime_ = TimeManager::time();
    animating_ = false;
    OnSetTimeFreqValues();
    if (!anim_) return;
    anim_->Stop();
    anim_->Sample({}, 0);
}

void UIPlayAnimWithFrequence::OnFrame() {
    ClipState* clip = anim_ ? anim_->Find() : nullptr;
    if (!clip) return;
    const double now = TimeManager::time();
    if (animating_) {
        if (anim_->IsPlaying() && clip->NormalizedTime() < 1) return;
        anim_->Stop();
        OnSetTimeFreqValues();
        animating_ = false;
        lastTime_ = now;
    } else if (now - lastTime_ > timeFreq_) {
        clip->speed = animSpeed;
        anim_->Stop();
        anim_->Play();
        animating_ = true;
    }
}
