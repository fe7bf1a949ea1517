#pragma once
// Brings the touches of each frame to what they meet in the user interface.
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Graphic;
class SceneObject;

struct UIHit {
    SceneObject* object;
    Graphic* graphic;
};

class EventSystem {
public:
    // Everything that a touch at this point of the screen would meet, from front to back.
    static std::vector<UIHit> HitsAt(Vector2 screenPoint);
    // The object that would get the click there: nullptr when nothing handles it.
    static SceneObject* ClickedAt(Vector2 screenPoint);
    // Whether no TouchGate refuses, on the object or above it.
    static bool TakesTouches(const SceneObject& object);
    // Whether the area, or something in it, lies in front there. For whoever follows the raw touches of Input.
    static bool Reaches(const SceneObject& area, Vector2 screenPoint);

    // Whether a press there, now, would be the second of a double tap.
    static bool IsDoubleTap(Vector2 screenPoint);
    // Whether it would meet what the last tap has only just opened, as the second of a double tap or meant for what was
    // there before, or would switch back what that has switched. Such a press is no click.
    static bool IsStrayTap(Vector2 screenPoint);

    // Counts the events that were delivered; the same as long as one is being handled, and 0 outside of any. Tells a
    // handler that asks twice from a second press in the same frame.
    static int CurrentEvent();
};

}  // namespace engine
