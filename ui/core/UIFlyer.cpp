#include "ui/core/UIFlyer.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/Type.h"

DESCRIBE(UIFlyer) {
    FIELDS(onPlay, onEnd);
}

engine::ClipState* UIFlyer::Clip() {
    if (!flyerAnimation_) flyerAnimation_ = Owner().GetBelow<engine::ClipPlayer>(true);
    engine::ClipState* clip = flyerAnimation_ ? flyerAnimation_->Find() : nullptr;
    if (clip) clip->wrap = engine::Wrap::Hold;
    return clip;
}

void UIFlyer::SetSpeed(float speed) {
    if (engine::ClipState* clip = Clip()) clip->speed = speed;
}

void UIFlyer::OnInstantiation() {
    SetSpeed(0);
}

void UIFlyer::OnRequested() {
    isPlaying_ = isPaused_ = false;
    engine::ClipState* clip = Clip();
    if (!clip) return;
    flyerAnimation_->Play();
    clip->SetTime(0);
    clip->speed = 0;
    flyerAnimation_->Sample();
}

void UIFlyer::OnFreed() {
    onEnd.Invoke(this);
    isPlaying_ = isPaused_ = false;
}

void UIFlyer::Play() {
    SetSpeed(1);
    isPaused_ = false;
    if (std::exchange(isPlaying_, true)) return;
    onPlay.Invoke(this);
}

void UIFlyer::Pause() {
    if (!isPlaying_) return;
    isPaused_ = true;
    SetSpeed(0);
}

void UIFlyer::Stop() {
    if (!isPlaying_) return;
    isPlaying_ = false;
    if (engine::ClipState* clip = Clip()) clip->SetTime(0);
    SetSpeed(0);
    poolCollection.Free(*this);
}

void UIFlyer::UpdateFlyer() {
    engine::ClipState* clip = Clip();
    if (isPlaying_ && (!clip || clip->NormalizedTime() >= 1)) poolCollection.Free(*this);
}

void UIFlyer::OnEnd() {
    pool.OnDestroyed(*this);
}
