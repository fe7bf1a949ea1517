#include "stage/helpers/OnRendererBoundsChanged.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

DESCRIBE(OnRendererBoundsChanged) {}

engine::Bounds OnRendererBoundsChanged::Measure() const {
    const auto* renderer = Get<engine::Renderer>();
    return renderer ? renderer->WorldBounds() : engine::Bounds{};
}

void OnRendererBoundsChanged::OnCreate() {
    bounds_ = Measure();
    onChangeEvent.Invoke(bounds_);
}

void OnRendererBoundsChanged::BeforeRender(engine::Camera&) {
    const engine::Bounds now = Measure();
    if (AlmostSame(now.Size(), bounds_.Size())) return;
    bounds_ = now;
    onChangeEvent.Invoke(bounds_);
}
