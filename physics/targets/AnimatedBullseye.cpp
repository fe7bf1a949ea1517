#include "physics/targets/AnimatedBullseye.h"

#include "engine/draw/effects/LineRenderer.h"
#include "match/GameplayManager.h"

using engine::Vector3;

DESCRIBE(AnimatedBullseye, TargetBase) {
    FIELDS(anim, shakeAnim, railLine, railResolution);
}

void AnimatedBullseye::Setup(const TargetSetup& setup) {
    TargetBase::Setup(setup);
    speed_ = setup.speed;
    lifes_ = setup.lifes;
    animState_ = anim->Find(setup.animName);
    if (!animState_ && !anim->Clips().empty()) animState_ = anim->Clips().front().get();
    if (shakeAnim) shakeAnim->Stop();
    if (!animState_) return;
    SetupRail();
    Play();
}

void AnimatedBullseye::Play() {
    if (!animState_) return;
    anim->Play(animState_->Name());
    Resume();
    animState_->SetNormalizedTime(LastSetup().startOffset);
    anim->Sample();
}

void AnimatedBullseye::Pause() {
    if (animState_) animState_->speed = 0;
}

void AnimatedBullseye::Resume() {
    if (animState_) animState_->speed = speed_;
}

void AnimatedBullseye::CreateInspectorTrail(const std::string& animName) {
    animState_ = anim->Find(animName);
    if (animState_) SetupRail();
}

void AnimatedBullseye::Sample(float normalizedTime) const {
    bool loops = animState_->wrap == engine::Wrap::Loop;
    anim->Sample(animState_->Name(), loops ? engine::Repeat(normalizedTime, 1) : normalizedTime);
}

Vector3 AnimatedBullseye::GetFutureWorldPosition(double matchTime) const {
    GameplayManager* match = GameplayManager::Get();
    if (!animState_ || !match) return Owner().Position();
    float now = animState_->NormalizedTime();
    Sample(now + (matchTime - match->GetStateData().MotionTime()) / animState_->Length() * animState_->speed);
    Vector3 place = Owner().Position();
    Sample(now);
    return place;
}

// --- Hits

bool AnimatedBullseye::OnHit() {
    if (shakeAnim) shakeAnim->Play("Shake");
    pause_.Stop();
    pause_ = StartRoutine(PauseForAMoment());
    return --lifes_ < 1;
}

engine::Routine AnimatedBullseye::PauseForAMoment() {
    Pause();
    co_await engine::Seconds(0.55);
    Resume();
}

// --- The line along its path

void AnimatedBullseye::ShowRail(bool shown) {
    if (rail_) rail_->Owner().SetActive(shown);
}

void AnimatedBullseye::SetupRail() {
    if (!rail_ && railLine) {
        rail_ = engine::World::Clone(railLine->Owner())->Get<engine::LineRenderer>();
        engine::World::Keep(rail_->Owner());
    }
    if (!rail_) return;
    ShowRail(true);
    rail_->SetPointCount(railResolution);
    rail_->closed = animState_->wrap == engine::Wrap::Loop;
    for (int i = 0; i < railResolution; ++i) {
        Sample(static_cast<float>(i) / static_cast<float>(railResolution));
        rail_->SetPoint(i, Owner().Position() - Vector3::Forward() * 0.05f);
    }
}
