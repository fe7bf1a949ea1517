#include "ui/text/AnimatedTextUpdater.h"

#include "app/sound/GameAudioManager.h"
#include "core/TimeManager.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "ui/text/RtlTextEx.h"

using namespace engine;

DESCRIBE(AnimatedTextUpdater) {
    FIELDS(TextBox, AnimationDuration, XScaleFactor, YScaleFactor, IncrementParticlePrefab, ParticleSystemParent,
           IncrementSoundName);
    METHODS(SetIntegerCounter, AnimateIntegerCounter);
}

void AnimatedTextUpdater::Initialize() {
    currentCounter_ = requestedValue_ = 0;
    baseScale_ = TextBox->Owner().LocalScale();
    bigScale_ = {baseScale_.x * XScaleFactor, baseScale_.y * YScaleFactor, baseScale_.z};
    isAnimatingDown_ = false;
}

void AnimatedTextUpdater::Rest() {
    isAnimatingDown_ = false;
    TextBox->Owner().SetLocalScale(baseScale_);
}

void AnimatedTextUpdater::SetText(const std::string& value) {
    currentCounter_ = requestedValue_ = 0;
    TextBox->SetText(value);
    Rest();
}
void AnimatedTextUpdater::SetIntegerCounter(int value) {
    currentCounter_ = requestedValue_ = value;
    TextBox->SetText(ToText(value));
    Rest();
}

void AnimatedTextUpdater::AnimateIntegerCounter(int value, float delay) {
    if (value == requestedValue_) return;
    requestedValue_ = value;
    animationTime_ = TimeManager::time() + delay;
    if (burst_ || IncrementParticlePrefab.empty() || !ParticleSystemParent) return;
    burst_ = World::Clone(IncrementParticlePrefab, ParticleSystemParent)->Get<ParticleSystem>();
    if (burst_) burst_->Stop();
}

void AnimatedTextUpdater::OnFrame() {
    bool isCounting = currentCounter_ != requestedValue_ && TimeManager::time() > animationTime_;
    if (!isAnimatingDown_ && !isCounting) return;
    SceneObject& text = TextBox->Owner();
    Vector3 growth = (bigScale_ - baseScale_) * (Time::Delta() / std::max(AnimationDuration, 0.001f));
    Vector3 scale = isAnimatingDown_ ? text.LocalScale() - growth : text.LocalScale() + growth;
    if (isAnimatingDown_) {
        text.SetLocalScale(scale);
        if (scale.x <= baseScale_.x || scale.y <= baseScale_.y) Rest();
    } else if (scale.x >= bigScale_.x || scale.y >= bigScale_.y) {
        text.SetLocalScale(bigScale_);
        Step();
    } else {
        text.SetLocalScale(scale);
    }
}

void AnimatedTextUpdater::Step() {
    isAnimatingDown_ = true;
    bool isGrowing = currentCounter_ < requestedValue_;
    currentCounter_ += isGrowing ? 1 : -1;
    TextBox->SetText(ToText(currentCounter_));
    if (!isGrowing || !burst_) return;
    burst_->Play();
    GameAudioManager* audio = GameAudioManager::Instance();
    if (audio && !IncrementSoundName.empty()) audio->PlaySound(IncrementSoundName);
}

// A pop that is hidden halfway ends here, so that its size is never taken for the text's own.
void AnimatedTextUpdater::OnDisable() {
    if (TextBox) Rest();
    if (burst_) burst_->Owner().Destroy();
    burst_ = nullptr;
}
