#pragma once
// Puts the model beside it into a sorting layer.
#include <string>

#include "engine/scene/Component.h"

class SortingOrder : public engine::Component {
public:
    std::string SortingLayerName = "Default";
    int SortingOrderNum = 0;

    void OnCreate() override;
};
