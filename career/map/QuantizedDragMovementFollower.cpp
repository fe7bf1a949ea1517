#include "career/map/QuantizedDragMovementFollower.h"

#include "career/map/QuantizedDragMovementHandler.h"
#include "engine/scene/Type.h"

DESCRIBE(QuantizedDragMovementFollower) {
    FIELDS(handler);
}

void QuantizedDragMovementFollower::SetHandler(QuantizedDragMovementHandler* newHandler) {
    Listen(newHandler);
    if (handler) Follow(handler->GetAbsolutePosition());
}

void QuantizedDragMovementFollower::Listen(QuantizedDragMovementHandler* newHandler) {
    if (handler) handler->OnPositionChanged.Remove(this);
    handler = newHandler;
    if (handler) handler->OnPositionChanged.Add(this, &QuantizedDragMovementFollower::Follow);
}

void QuantizedDragMovementFollower::Follow(const engine::Vector3& position) {
    Owner().SetLocalPosition(position);
}
