#pragma once
// Sets the sorting layer of the renderer on the same object.
#include <string>

#include "engine/scene/Component.h"

class SortingOrder : public engine::Component {
public:
    std::string SortingLayerName = "Default";
    int SortingOrderNum = 0;

    void OnCreate() override;
};
