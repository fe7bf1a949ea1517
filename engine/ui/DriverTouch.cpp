// Tells the driver where an object of the user interface can be touched, and which texts show.
#include "engine/draw/Camera.h"
#include "engine/program/Driver.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace engine {

static Vector2 OnScreen(Canvas& canvas, const Vector3& place) {
    if (Camera* camera = canvas.WorldCamera()) return static_cast<Vector2>(camera->WorldToScreen(place));
    return static_cast<Vector2>(place) * (canvas.ScaleFactor() / canvas.Owner().Scale().x);
}

static bool FindTouchPlace(const SceneObject& object, Vector2& point, std::string& reason) {
    const RectTransform* rect = RectTransform::Of(object);
    Canvas* canvas = rect ? Canvas::Of(object) : nullptr;
    if (!canvas) return false;
    const auto* control = object.Get<Selectable>();
    if (control && !control->IsInteractable()) return reason = Str(object.Path(), " can't be used now"), false;
    Rect area = rect->LocalRect();
    for (Vector2 share : {Vector2{0.5f, 0.5f}, {0.2f, 0.5f}, {0.8f, 0.5f}, {0.5f, 0.2f}, {0.5f, 0.8f}}) {
        point = OnScreen(*canvas, object.ToWorld({area.x + area.width * share.x, area.y + area.height * share.y, 0}));
        auto hits = EventSystem::HitsAt(point);
        const SceneObject* clicked = EventSystem::ClickedAt(point);
        // The object itself is hit, or a picture in it; or it is the label of something that takes the click.
        if (!hits.empty() && (hits[0].object->IsChildOf(object) || (clicked && object.IsChildOf(*clicked))))
            return true;
        if (reason.empty())
            reason =
                Str(object.Path(), hits.empty() ? " takes no touches" : " is covered by " + hits[0].object->Path());
    }
    return false;
}
[[maybe_unused]] static const bool known = (Driver::AddTouchPlace(&FindTouchPlace), true);

// `wait text "Goal"`: a text that holds these words.
static bool IsShown(const std::string& words, std::string& reason) {
    for (const Text* text : World::FindAll<Text>())
        if (text->GetText().find(words) != std::string::npos) return true;
    return reason = Str("no text says '", words, "'"), false;
}
[[maybe_unused]] static const bool textIsKnown = (Driver::AddCondition("text", &IsShown), true);

}  // namespace engine
