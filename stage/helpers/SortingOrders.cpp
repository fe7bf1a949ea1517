#include "stage/helpers/SortingOrders.h"

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"

DESCRIBE(MeshSortingOrder) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(SortingOrder);
    METHODS(Refresh);
}

DESCRIBE(CustomOrderInLayer) {
    type.Needs<engine::MeshRenderer>();
    FIELDS(orderInLayer);
}

DESCRIBE(ParticleFXSortingOrder) {
    type.Needs<engine::ParticleSystem>();
    FIELDS(NewSortingOrder);
}

void MeshSortingOrder::Refresh() {
    Get<engine::MeshRenderer>()->sortingOrder = SortingOrder;
}

void CustomOrderInLayer::OnCreate() {
    Get<engine::MeshRenderer>()->sortingOrder = orderInLayer;
}

void ParticleFXSortingOrder::OnStart() {
    Get<engine::ParticleSystem>()->sortingOrder = NewSortingOrder;
}
