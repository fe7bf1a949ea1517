#pragma once
// Sends each frame's touches to the objects of the user interface that they hit.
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
    // Everything that a touch at this point of the screen would hit, from front to back.
    static std::vector<UIHit> HitsAt(Vector2 screenPoint);
    // The object that would get the click there: nullptr when nothing handles it.
    static SceneObject* ClickedAt(Vector2 screenPoint);
    // False if a TouchGate on the object or above it refuses touches.
    static bool TakesTouches(const SceneObject& object);
    // Whether the frontmost object there is the area or lies in it. For code that reads the raw touches of Input.
    static bool Reaches(const SceneObject& area, Vector2 screenPoint);

    // Whether a press there, now, would be the second of a double tap.
    static bool IsDoubleTap(Vector2 screenPoint);
    // Whether a press there, now, comes so soon after a tap that it isn't meant for what it would hit: something that
    // the tap has only just opened, or a switch that it would switch back. Such a press is no click.
    static bool IsStrayTap(Vector2 screenPoint);

    // The number of the event that is being handled; 0 outside of any. Tells a handler that asks twice from a second
    // press in the same frame.
    static int CurrentEvent();
};

}  // namespace engine
