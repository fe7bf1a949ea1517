#pragma once
// Keeps its object at the place that a drag handler has reached.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class QuantizedDragMovementHandler;

class QuantizedDragMovementFollower : public engine::Component {
public:
    engine::Ref<QuantizedDragMovementHandler> handler;

    void SetHandler(QuantizedDragMovementHandler* newHandler);  // goes there at once
    void OnCreate() override { Listen(handler); }

private:
    void Listen(QuantizedDragMovementHandler* newHandler);
    void Follow(const engine::Vector3& position);
};
