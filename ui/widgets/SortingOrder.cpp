#include "ui/widgets/SortingOrder.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

static const auto type = engine::Describe<SortingOrder>("SortingOrder")
                             .Field("SortingLayerName", &SortingOrder::SortingLayerName)
                             .Field("SortingOrderNum", &SortingOrder::SortingOrderNum);

void SortingOrder::OnCreate() {
    auto* renderer = Get<engine::Renderer>();
    if (!renderer) return;
    renderer->SetSortingLayer(SortingLayerName);
    renderer->sortingOrder = SortingOrderNum;
}
