#include "ui/layout/SortingOrder.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

DESCRIBE(SortingOrder) {
    FIELDS(SortingLayerName, SortingOrderNum);
}

void SortingOrder::OnCreate() {
    auto* renderer = Get<engine::Renderer>();
    if (!renderer) return;
    renderer->SetSortingLayer(SortingLayerName);
    renderer->sortingOrder = SortingOrderNum;
}
