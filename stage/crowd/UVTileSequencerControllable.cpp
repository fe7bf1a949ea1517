#include "stage/crowd/UVTileSequencerControllable.h"

#include <algorithm>

#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "stage/effects/ShadersProperties.h"

using Sequencer = UVTileSequencerControllable;

DESCRIBE_RECORD(Sequencer::UvAnimationData) {
    FIELDS(animationName, startingFrame, endingFrame, frameDuration, doReverse, internalLoops);
}

DESCRIBE_AS("UVTileSequencerControllable", Sequencer) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(AllUVAnimations, autoStartAnimation, useSharedMaterial, logFrames);
}

void UVTileSequencerControllable::OnCreate() {
    auto* renderer = Get<engine::MeshRenderer>();
    material_ = useSharedMaterial ? renderer->SharedMaterial() : renderer->OwnMaterial();
}

void UVTileSequencerControllable::OnEnable() {
    if (!autoStartAnimation.empty()) Play(autoStartAnimation, FillBehaviour::Loop);
}

void UVTileSequencerControllable::SetActualAnimation(std::string_view name) {
    const auto found = std::ranges::find(AllUVAnimations, name, &UvAnimationData::animationName);
    SetActualAnimation(name.empty() ? -1 : static_cast<int>(found - AllUVAnimations.begin()));
}

void UVTileSequencerControllable::SetActualAnimation(int index) {
    currentAnimation_ = index;
}

const Sequencer::UvAnimationData* UVTileSequencerControllable::Current() const {
    const bool exists = currentAnimation_ >= 0 && currentAnimation_ < std::ssize(AllUVAnimations);
    return exists ? &AllUVAnimations[static_cast<size_t>(currentAnimation_)] : nullptr;
}

void UVTileSequencerControllable::Play(std::string_view name, FillBehaviour fillBehaviour, bool reverseAll) {
    SetActualAnimation(name);
    Start(fillBehaviour, reverseAll);
}

void UVTileSequencerControllable::Play(int index, FillBehaviour fillBehaviour, bool reverseAll) {
    SetActualAnimation(index);
    Start(fillBehaviour, reverseAll);
}

void UVTileSequencerControllable::Play() {
    if (Current())
        isPlaying_ = true;
    else
        Play(0, currentRequestedFillBehaviour_);
}

void UVTileSequencerControllable::Start(FillBehaviour fillBehaviour, bool reverseAll) {
    isPlaying_ = Current() != nullptr;
    if (!isPlaying_) return;
    currentRequestedFillBehaviour_ = fillBehaviour;
    externalReverse_ = reverseAll;
    forward_ = true;
    Rewind();
    currentInternalLoopsToDo_ = Current()->internalLoops;
    nextFrameTime_ = engine::Time::Now();
}

// Goes to just before the first picture; or onto it, if the animation has played backwards and shows it already.
void UVTileSequencerControllable::Rewind() {
    const float before = forward_ ? 1 : 0;
    currentFramePosition_ = externalReverse_ ? Current()->endingFrame + before : Current()->startingFrame - before;
    forward_ = true;
}

void UVTileSequencerControllable::OnFrame() {
    if (!material_ || !Current() || !isPlaying_ || engine::Time::Now() < nextFrameTime_) return;
    if (!Advance()) {
        // The next animation advances at once, because the picture before its first one belongs to another animation.
        EndAnimation();
        if (!isPlaying_ || !Current() || !Advance()) return;
    }
    material_->Set(ShadersProperties::Ids().frameId, currentFramePosition_);
    nextFrameTime_ = engine::Time::Now() + Current()->frameDuration;
}

bool UVTileSequencerControllable::Advance() {
    const UvAnimationData& animation = *Current();
    const auto step = [&](bool up) {
        if (up ? currentFramePosition_ + 1 > animation.endingFrame : currentFramePosition_ <= animation.startingFrame)
            return false;
        currentFramePosition_ += up ? 1 : -1;
        return true;
    };
    if (forward_ && step(!externalReverse_)) return true;
    if (!animation.doReverse || !step(externalReverse_)) return false;
    forward_ = false;
    return true;
}

void UVTileSequencerControllable::EndAnimation() {
    if (--currentInternalLoopsToDo_ >= 1) return Rewind();
    OnAnimationCompleted.Invoke({Current()->animationName, currentRequestedFillBehaviour_});
    if (!Current()) return;

    const int count = static_cast<int>(AllUVAnimations.size());
    const int next = (currentAnimation_ + 1) % count, previous = (currentAnimation_ + count - 1) % count;
    switch (currentRequestedFillBehaviour_) {
        using enum FillBehaviour;
        case HoldEnd:
            isPlaying_ = externalReverse_ = false;
            forward_ = true;
            return;
        case Loop:
            externalReverse_ = false;
            currentInternalLoopsToDo_ = Current()->internalLoops;
            return Rewind();
        case GoToNext:
            return Play(next, GoToNext);
        case GoToPrevious:
            return Play(previous, GoToPrevious);
        case GoToNextAndLoop:
            return Play(next, Loop);
        case GoToPreviousAndLoop:
            return Play(previous, Loop);
        case ReversePreviousAndLoop:
            return Play(previous, GoToPreviousAndLoop, true);
        case ForthAndBack:
            return Play(next, ReversePreviousAndLoop);
    }
}
