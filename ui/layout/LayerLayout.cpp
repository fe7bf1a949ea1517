#include "ui/layout/LayerLayout.h"

#include "ui/layout/LayerLayoutManager.h"

DESCRIBE(LayerLayout) {
    FIELDS(layer, overrrideSorting);
}

DESCRIBE(LayerLayoutManual, LayerLayout) {
    METHODS(StartLayering, StopLayering);
}

void LayerLayout::OnEnable() {
    if (!overrrideSorting) return;
    if (auto* manager = LayerLayoutManager::GetOrCreate()) manager->AddLayerLayout(this);
}

void LayerLayout::OnDisable() {
    if (!overrrideSorting) return;
    if (auto* manager = LayerLayoutManager::GetOrCreate()) manager->RemoveLayerLayout(this);
}

void LayerLayoutManual::StartLayering() {
    if (auto* manager = LayerLayoutManager::GetOrCreate()) manager->AddLayerLayout(this);
}

void LayerLayoutManual::StopLayering() {
    if (auto* manager = LayerLayoutManager::GetOrCreate()) manager->RemoveLayerLayout(this);
}
