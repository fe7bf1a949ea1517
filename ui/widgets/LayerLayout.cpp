#include "ui/widgets/LayerLayout.h"

#include "ui/widgets/LayerLayoutManager.h"

static const auto type = engine::Describe<LayerLayout>("LayerLayout")
                             .Field("layer", &LayerLayout::layer)
                             .Field("overrrideSorting", &LayerLayout::overrrideSorting);
static const auto manual = engine::Describe<LayerLayoutManual, LayerLayout>("LayerLayoutManual")
                               .Method("StartLayering", &LayerLayoutManual::StartLayering)
                               .Method("StopLayering", &LayerLayoutManual::StopLayering);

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
