#pragma once
// Three components that set when their object's renderer is drawn.
#include "engine/scene/Component.h"

class MeshSortingOrder : public engine::Component {
public:
    int SortingOrder = 0;

    void Refresh();
    void OnStart() override { Refresh(); }
};

class CustomOrderInLayer : public engine::Component {
public:
    int orderInLayer = 0;

    void OnCreate() override;
};

class ParticleFXSortingOrder : public engine::Component {
public:
    int NewSortingOrder = 0;

    void OnStart() override;
};
