#include "stage/animation/AnimatorHandler.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Random.h"
#include "engine/scene/Type.h"
#include "ui/OnEnableEvent.h"

using engine::Animator;

DESCRIBE_RECORD(AnimatorHandler::LayerToLayer) {
    FIELDS(slave, masterLayer, slaveLayer, slaveDefaultAnimation);
}

DESCRIBE(AnimatorHandler) {
    type.Needs<Animator>();
    FIELDS(masterToSlaveLayersList);
    type.Method("PlayAnimation",
                static_cast<void (AnimatorHandler::*)(std::string_view, int, float)>(&Self::PlayAnimation));
}

static bool IsShown(const Animator* animator) {
    return animator && animator->IsLive();
}

Animator* AnimatorHandler::MasterAnimator() const {
    return Get<Animator>();
}

void AnimatorHandler::OnCreate() {
    std::vector<OnEnableEvent*> heard;
    for (const LayerToLayer& layer : masterToSlaveLayersList) {
        auto* event = layer.slave ? layer.slave->Get<OnEnableEvent>() : nullptr;
        if (!event || std::find(heard.begin(), heard.end(), event) != heard.end()) continue;
        event->OnObjectEnable.Add(this, &AnimatorHandler::OnSlaveEnabled);
        heard.push_back(event);
    }
}

void AnimatorHandler::ForAll(const std::function<void(Animator&)>& action) const {
    std::vector<Animator*> done = {MasterAnimator()};
    action(*done[0]);
    for (const LayerToLayer& layer : masterToSlaveLayersList) {
        if (!IsShown(layer.slave) || std::find(done.begin(), done.end(), layer.slave) != done.end()) continue;
        action(*layer.slave);
        done.push_back(layer.slave);
    }
}

// --- States

void AnimatorHandler::PlayAnimation(std::string_view state, int layer, float normalizedTime) {
    PlayAnimation(Animator::Hash(state), layer, normalizedTime);
}

void AnimatorHandler::PlayAnimation(int stateHash, int layer, float normalizedTime) {
    Animator* master = MasterAnimator();
    master->Play(stateHash, layer, normalizedTime);
    master->Advance(0);
    for (const LayerToLayer& follower : masterToSlaveLayersList)
        if (follower.masterLayer == layer && IsShown(follower.slave)) Sync(follower, normalizedTime);
}

void AnimatorHandler::Sync(const LayerToLayer& layer, float normalizedTime) const {
    int state = MasterAnimator()->Current(layer.masterLayer).name;
    if (layer.slave->HasState(state, layer.slaveLayer))
        layer.slave->Play(state, layer.slaveLayer, normalizedTime);
    else if (!layer.slaveDefaultAnimation.empty())
        layer.slave->Play(layer.slaveDefaultAnimation, layer.slaveLayer, 0);
    layer.slave->Advance(0);
}

void AnimatorHandler::OnSlaveEnabled(engine::SceneObject* object) {
    const Animator* master = MasterAnimator();
    for (const LayerToLayer& layer : masterToSlaveLayersList) {
        if (!layer.slave || &layer.slave->Owner() != object) continue;
        Animator::State state = master->Current(layer.masterLayer);
        if (layer.slave->HasState(state.name, layer.slaveLayer)) Sync(layer, state.time);
        layer.slave->SetSpeed(master->Speed());
    }
}

void AnimatorHandler::CrossFade(std::string_view state, float transitionDuration, int layer) {
    MasterAnimator()->CrossFade(state, transitionDuration, layer);
    for (const LayerToLayer& follower : masterToSlaveLayersList)
        if (follower.masterLayer == layer && IsShown(follower.slave) &&
            follower.slave->HasState(Animator::Hash(state), follower.slaveLayer))
            follower.slave->CrossFade(state, transitionDuration, follower.slaveLayer);
}

void AnimatorHandler::CrossFade(std::string_view state, int layer) {
    CrossFade(state, engine::Random::Shared().Range(0.25f, 0.4f), layer);
}

// --- Speed, time and parameters

void AnimatorHandler::SetSpeed(float speed) {
    ForAll([&](Animator& animator) { animator.SetSpeed(speed); });
}

void AnimatorHandler::RequestUpdate(float seconds) {
    ForAll([&](Animator& animator) { animator.Advance(seconds); });
}

void AnimatorHandler::SetFloatParameter(std::string_view name, float value) {
    ForAll([&](Animator& animator) { animator.SetFloat(name, value); });
}

void AnimatorHandler::SetBoolParameter(std::string_view name, bool value) {
    ForAll([&](Animator& animator) { animator.SetBool(name, value); });
}
