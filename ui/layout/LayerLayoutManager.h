#pragma once
// Knows the highest layer that is open, and switches off what belongs to lower ones.
#include <vector>

#include "core/Manager.h"

class LayerLayout;
class LayerObject;

class LayerLayoutManager : public Manager<LayerLayoutManager> {
public:
    void AddLayerObject(LayerObject* layerObject);
    void RemoveLayerObject(LayerObject* layerObject);
    void AddLayerLayout(LayerLayout* layout);
    void RemoveLayerLayout(LayerLayout* layout);
    int TopLayerValue() const { return topLayerValue_; }

private:
    bool ComputeMaxLayer();  // whether it changed
    void NotifyTopLayerChanged();

    std::vector<engine::Ref<LayerObject>> activeObjects_;
    std::vector<engine::Ref<LayerLayout>> activeLayouts_;
    int topLayerValue_ = 0;
};
