#pragma once
// Keeps its object at the world position of a drag handler.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class QuantizedDragMovementHandler;

class QuantizedDragMovementFollower : public engine::Component {
public:
    engine::Ref<QuantizedDragMovementHandler> handler;

    void SetHandler(QuantizedDragMovementHandler* newHandler);  // also moves there at once
    void OnCreate() override { Listen(handler); }

private:
    void Listen(QuantizedDragMovementHandler* newHandler);
    void Follow(const engine::Vector3& position);
};
