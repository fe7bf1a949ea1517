#include "engine/draw/effects/TrailRenderer.h"

#include <algorithm>

#include "engine/draw/effects/Ribbon.h"
#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

namespace engine {

// Runs after all other components, when everything has moved.
DESCRIBE(TrailRenderer, Renderer) {
    FIELDS(time, minDistance, emitting, unscaledTime, width, colors);
    METHODS(Clear);
    type.FrameOrder(1000);
}

void TrailRenderer::OnLateFrame() {
    now_ += unscaledTime ? Time::UnscaledStep() : Time::Delta();
    std::erase_if(places_, [&](const Place& place) { return now_ - place.born >= time; });
    if (!emitting || time <= 0) return;
    Vector3 here = Owner().Position();
    if (places_.empty() || Distance(places_.back().position, here) >= minDistance) places_.push_back({here, now_});
}

Bounds TrailRenderer::WorldBounds() const {
    std::vector<Vector3> places = {Owner().Position()};
    for (const Place& place : places_) places.push_back(place.position);
    float widest = 0;
    for (const Curve::Key& key : width.keys) widest = std::max(widest, key.value);
    return RibbonBounds(places, widest);
}

void TrailRenderer::Draw(RenderPass& pass, int) {
    std::vector<Vector3> places;
    if (emitting && Owner().Position() != places_.back().position) places.push_back(Owner().Position());
    for (size_t i = places_.size(); i-- > 0;) places.push_back(places_[i].position);
    std::vector<RibbonPoint> band;
    for (size_t i = 0; i < places.size(); ++i) {
        float along = static_cast<float>(i) / std::max<size_t>(places.size() - 1, 1);
        band.push_back({places[i], width.At(along), colors.At(along)});
    }
    shape_.Clear();
    AddRibbon(shape_, band, pass.camera);
    pass.Shapes().Draw(shape_, nullptr, {}, {}, SharedMaterial());
}

}  // namespace engine
