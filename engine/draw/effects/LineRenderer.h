#pragma once
// A line through points, drawn as a band that faces the camera.
#include "engine/draw/effects/Curve.h"
#include "engine/draw/Geometry2D.h"
#include "engine/draw/Renderer.h"

namespace engine {

class LineRenderer : public Renderer {
public:
    std::vector<Vector3> points;
    bool inWorld = true;  // false: points are relative to its object
    bool closed = false;  // the last point is joined to the first
    Curve width = 0.1f;   // from the first point to the last
    ColorCurve colors = Color::White();

    void SetPointCount(int count);                   // the points that remain keep their places
    void SetPoint(int index, const Vector3& place);  // ignores an index out of range
    void SetColors(const Color& start, const Color& end) { colors = {start, end}; }
    void SetWidth(float start, float end) { width = {start, end}; }

    Bounds WorldBounds() const override;
    int SlotCount() const override { return points.size() > 1 ? 1 : 0; }
    const Material* SlotMaterial(int) const override { return SharedMaterial().get(); }
    void Draw(RenderPass& pass, int slot) override;

private:
    std::vector<Vector3> Places() const;
    Geometry2D shape_;
};

}  // namespace engine
