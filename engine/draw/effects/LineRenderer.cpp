#include "engine/draw/effects/LineRenderer.h"

#include <algorithm>

#include "engine/draw/effects/Ribbon.h"
#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(LineRenderer, Renderer) {
    FIELDS(points, inWorld, closed, width, colors);
}

void LineRenderer::SetPointCount(int count) {
    points.resize(std::max(count, 0));
}

void LineRenderer::SetPoint(int index, const Vector3& place) {
    if (index >= 0 && index < static_cast<int>(points.size())) points[index] = place;
}

std::vector<Vector3> LineRenderer::Places() const {
    std::vector<Vector3> places = points;
    if (closed && places.size() > 2) places.push_back(places[0]);
    if (!inWorld)
        for (Vector3& place : places) place = Owner().ToWorld(place);
    return places;
}

Bounds LineRenderer::WorldBounds() const {
    float widest = 0;
    for (const Curve::Key& key : width.keys) widest = std::max(widest, key.value);
    return RibbonBounds(Places(), widest);
}

void LineRenderer::Draw(RenderPass& pass, int) {
    std::vector<RibbonPoint> band;
    std::vector<Vector3> places = Places();
    for (size_t i = 0; i < places.size(); ++i) {
        float along = static_cast<float>(i) / (places.size() - 1);
        band.push_back({places[i], width.At(along), colors.At(along)});
    }
    shape_.Clear();
    AddRibbon(shape_, band, pass.camera);
    pass.Shapes().Draw(shape_, nullptr, {}, {}, SharedMaterial());
}

}  // namespace engine
