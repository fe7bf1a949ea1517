#include "ui/layout/UIParticlesOrderInLayerController.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "ui/UIRoot.h"

DESCRIBE(UIParticlesOrderInLayerController) {}

void UIParticlesOrderInLayerController::OnStart() {
    for (engine::ParticleSystem* particles : Owner().GetAllBelow<engine::ParticleSystem>(true))
        orderInLayerBackup_.emplace_back(particles, particles->sortingOrder);
    mainParticleSystem_ = Get<engine::ParticleSystem>();
    if (mainParticleSystem_) refLayer_ = mainParticleSystem_->sortingOrder;
}

void UIParticlesOrderInLayerController::OnFrame() {
    const UIRoot* root = UIRoot::Instance();
    if (!root || !mainParticleSystem_ || !mainParticleSystem_->IsPlaying()) return;
    const bool isAllowed = refLayer_ >= root->MaxParticlesOrderInLayerAllowed;
    if (isAllowed == defaultSituation_) return;
    defaultSituation_ = isAllowed;
    for (const auto& [particles, order] : orderInLayerBackup_)
        if (particles) particles->sortingOrder = isAllowed ? order : 0;
}
