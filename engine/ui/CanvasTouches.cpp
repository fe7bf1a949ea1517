// Finds what a touch hits on a canvas.
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UIParts.h"

namespace engine {

Ray Canvas::ScreenRay(Vector2 point) {
    if (Camera* camera = WorldCamera()) return camera->ScreenRay(point);
    return {Vector3(point * (kWorldHeight / Screen::Size().y), -100), Vector3::Forward()};
}

// Where the ray meets the object's plane, in the object's space.
static bool PointOn(const SceneObject& object, const Ray& ray, Vector2& point) {
    const Matrix4& world = object.WorldMatrix();
    // Both axes are normalised: on a canvas in the world a unit is millimetres long, and their product would count as
    // zero.
    Plane plane(Cross(world.Direction(Vector3::Right()).Normalized(), world.Direction(Vector3::Up()).Normalized()),
                world.Translation());
    float distance;
    if (!plane.Raycast(ray, distance)) return false;
    point = static_cast<Vector2>(world.Inverse().Point(ray.At(distance)));
    return true;
}

static void Collect(SceneObject& object, const Canvas& canvas, const Ray& ray, std::vector<UIHit>& hits) {
    if (!object.IsActive()) return;
    if (const RectTransform* rect = RectTransform::Of(object)) {
        const UIParts& parts = rect->Parts();
        if (parts.canvas && parts.canvas != &canvas && parts.canvas->IsLive() && parts.canvas->overrideSorting) return;
        if (parts.group && parts.group->IsLive() && !parts.group->blocksRays) return;
        bool masked = parts.mask && parts.mask->IsLive();
        Vector2 point;
        if ((masked || !parts.graphics.empty()) && PointOn(object, ray, point)) {
            for (Graphic* graphic : parts.graphics)
                if (graphic && graphic->IsLive() && graphic->touchable && graphic->Covers(point))
                    hits.push_back({&object, graphic});
            if (masked && !rect->LocalRect().Contains(point)) return;
        }
    }
    for (SceneObject* child : object.Children()) Collect(*child, canvas, ray, hits);
}

void Canvas::CollectHits(Vector2 screenPoint, std::vector<UIHit>& hits) {
    Ray ray = ScreenRay(screenPoint);
    for (const SceneObject* above = Owner().Parent(); above; above = above->Parent()) {
        const RectTransform* rect = RectTransform::Of(*above);
        if (!rect) continue;
        const UIParts& parts = rect->Parts();
        if (parts.group && parts.group->IsLive() && !parts.group->blocksRays) return;
        Vector2 point;
        if (parts.mask && parts.mask->IsLive() && PointOn(*above, ray, point) && !rect->LocalRect().Contains(point))
            return;
    }
    Collect(Owner(), *this, ray, hits);
}

std::optional<Vector2> RectTransform::FromScreen(Vector2 screenPoint) const {
    Canvas* canvas = Canvas::Of(Owner());
    Vector2 point;
    if (!canvas || !PointOn(Owner(), canvas->ScreenRay(screenPoint), point)) return {};
    return point;
}

bool RectTransform::ContainsScreenPoint(Vector2 screenPoint) const {
    std::optional<Vector2> point = FromScreen(screenPoint);
    return point && LocalRect().Contains(*point);
}

}  // namespace engine
