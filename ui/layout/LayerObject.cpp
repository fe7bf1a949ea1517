#include "ui/layout/LayerObject.h"

#include <limits>

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/ui/Canvas.h"
#include "ui/layout/LayerLayout.h"
#include "ui/layout/LayerLayoutManager.h"

using engine::ParticleSystem;

DESCRIBE(LayerObject) {
    FIELDS(layer, onLayerToggle);
}

DESCRIBE(LayerCanvas, LayerObject) {}

DESCRIBE(LayerParticle, LayerObject) {}

DESCRIBE(LayerUIElement, LayerObject) {}

void LayerObject::OnCreate() {
    if (layer != -1) return;
    const auto* layout = Owner().GetAbove<LayerLayout>();
    layer = layout ? layout->layer : std::numeric_limits<int>::max();
}

void LayerObject::OnEnable() {
    ToggleVisibility(true);
    if (auto* manager = LayerLayoutManager::GetOrCreate()) manager->AddLayerObject(this);
}

void LayerObject::OnDisable() {
    if (auto* manager = LayerLayoutManager::GetOrCreate()) manager->RemoveLayerObject(this);
}

void LayerObject::ToggleVisibility(bool isVisible) {
    visible_ = isVisible;
    if (onLayerToggle.IsEmpty())
        OnToggleVisibility(isVisible);
    else
        onLayerToggle.Invoke(isVisible);
}

void LayerCanvas::OnCreate() {
    LayerObject::OnCreate();
    layeredObj_ = Get<engine::Canvas>();
    wasOverrideSorting_ = layeredObj_ && layeredObj_->overrideSorting;
}

void LayerCanvas::OnToggleVisibility(bool isVisible) {
    if (layeredObj_) layeredObj_->overrideSorting = isVisible && wasOverrideSorting_;
}

void LayerParticle::OnCreate() {
    LayerObject::OnCreate();
    layeredObj_ = Get<ParticleSystem>();
}

void LayerParticle::OnToggleVisibility(bool isVisible) {
    if (!layeredObj_) return;
    if (!isVisible) wasPlaying_ = layeredObj_->IsPlaying();
    layeredObj_->Clear();
    layeredObj_->SetEmission(isVisible);
    if (isVisible && wasPlaying_) layeredObj_->Play();
}

void LayerUIElement::OnToggleVisibility(bool isVisible) {
    const auto children = Owner().Children();
    for (engine::SceneObject* child : children) {
        child->SetActive(isVisible);
        auto* particles = child->Get<ParticleSystem>();
        if (!particles) continue;
        particles->Stop();
        particles->Clear();
        particles->Play();
    }
}
