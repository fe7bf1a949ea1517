#include "stage/animation/DynamicAnimatorSyncher.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"

using engine::Animator;

DESCRIBE_RECORD(DynamicAnimatorSyncher::LayerToLayer) {
    FIELDS(masterLayer, slaveLayer, slaveDefaultAnimation, animationsToMirror);
}

DESCRIBE(DynamicAnimatorSyncher) {
    type.Needs<Animator>();
    FIELDS(masterAnimator, masterToSlaveLayers);
}

void DynamicAnimatorSyncher::OnLateFrame() {
    if (!masterAnimator) return;
    Animator& slave = *Get<Animator>();
    slave.SetEnabled(masterAnimator->IsEnabled());
    if (!slave.IsEnabled()) return;
    for (const LayerToLayer& layers : masterToSlaveLayers) Mirror(layers, slave);
    slave.SetSpeed(masterAnimator->Speed());
}

void DynamicAnimatorSyncher::Mirror(const LayerToLayer& layers, Animator& slave) {
    const Animator::State master = masterAnimator->Current(layers.masterLayer);
    Played& played = playedByLayer_[layers.slaveLayer];
    if (played.masterState == master.name && (played.isDefault || slave.Current(layers.slaveLayer).time == master.time))
        return;
    const bool mirrors =
        std::ranges::any_of(layers.animationsToMirror, [&](const std::string& name) { return master.Is(name); });
    if (mirrors)
        slave.Play(master.name, layers.slaveLayer, master.time);
    else if (!layers.slaveDefaultAnimation.empty() && !played.isDefault)
        slave.Play(layers.slaveDefaultAnimation, layers.slaveLayer, 0);
    else
        return;
    slave.Advance(0);
    played = {master.name, !mirrors};
}

std::string DynamicAnimatorSyncher::ToString() const {
    if (masterToSlaveLayers.empty()) return "Not initialized";
    std::string text;
    for (const LayerToLayer& layers : masterToSlaveLayers)
        text += engine::Str(text.empty() ? "Mirrored Layers: " : ", ", layers.masterLayer, " -> ", layers.slaveLayer,
                            " (", layers.animationsToMirror.size(), " clips)");
    return text;
}
