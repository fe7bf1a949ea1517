#include "screens/menu/debug/DebugGraph.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UIImage.h"

using engine::RectTransform;
using engine::Vector2;

DESCRIBE(DebugGraph) {
    FIELDS(color, markEvery);
}

void DebugGraph::Add(float value, float top) {
    RectTransform& line = *Get<RectTransform>();
    const Vector2 point{last_.x + 1, line.Height() * engine::InverseLerp(1, top, value)};
    AddSegment(std::exchange(last_, point), point, color);
    if (markEvery > 0 && engine::ToInt(point.x) % markEvery == 0)
        AddSegment({point.x, 0}, {point.x, line.Height()}, {1, 1, 1, 0.35f});
    const float scrolled = std::max(point.x - line.Width(), 0.0f);
    line.SetAnchoredX(-scrolled);
    while (RectTransform::Of(*Owner().Child(0))->AnchoredPosition().x < scrolled - 1) Owner().Child(0)->DestroyNow();
}

void DebugGraph::AddSegment(Vector2 from, Vector2 to, const engine::Color& tint) {
    engine::SceneObject& segment = *engine::World::Clone("menu/debug/Segment", &Owner());
    const Vector2 way = to - from;
    RectTransform::Of(segment)->SetAnchoredPosition(from);
    RectTransform::Of(segment)->SetHeight(std::hypot(way.x, way.y));
    segment.SetLocalAngles({0, 0, -std::atan2(way.x, way.y) * 180 / std::numbers::pi_v<float>});
    segment.Get<engine::UIImage>()->SetColor(tint);
}

void DebugGraph::Clear() {
    while (engine::SceneObject* segment = Owner().Child(0)) segment->DestroyNow();
    Get<RectTransform>()->SetAnchoredX(0);
    last_ = {};
}
