#include "ui/layout/LayerLayoutManager.h"

#include <algorithm>

#include "ui/layout/LayerLayout.h"
#include "ui/layout/LayerObject.h"

DESCRIBE(LayerLayoutManager) {}

template <class T>
static void AddOnce(std::vector<engine::Ref<T>>& list, T* item) {
    if (std::find(list.begin(), list.end(), item) == list.end()) list.emplace_back(item);
}

void LayerLayoutManager::AddLayerObject(LayerObject* layerObject) {
    AddOnce(activeObjects_, layerObject);
    if (layerObject->layer < topLayerValue_) layerObject->ToggleVisibility(false);
}

void LayerLayoutManager::RemoveLayerObject(LayerObject* layerObject) {
    std::erase(activeObjects_, layerObject);
}

void LayerLayoutManager::AddLayerLayout(LayerLayout* layout) {
    AddOnce(activeLayouts_, layout);
    if (ComputeMaxLayer()) NotifyTopLayerChanged();
}

void LayerLayoutManager::RemoveLayerLayout(LayerLayout* layout) {
    std::erase(activeLayouts_, layout);
    if (ComputeMaxLayer()) NotifyTopLayerChanged();
}

bool LayerLayoutManager::ComputeMaxLayer() {
    int top = 0;
    for (const auto& layout : activeLayouts_)
        if (layout) top = std::max(top, layout->layer);
    return std::exchange(topLayerValue_, top) != top;
}

void LayerLayoutManager::NotifyTopLayerChanged() {
    const auto objects = activeObjects_;
    for (const auto& object : objects)
        if (object && object->IsVisible() != (object->layer >= topLayerValue_))
            object->ToggleVisibility(object->layer >= topLayerValue_);
}
