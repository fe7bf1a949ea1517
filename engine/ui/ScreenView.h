#pragma once
// The user interface as a player sees it: what is visible, what it says, and where it can be touched. For the driver,
// and for code that looks for a free place.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class SceneObject;

class ScreenView {
public:
    struct Label {
        SceneObject* object;
        std::string text;  // plain
    };
    struct Control {
        SceneObject* object;
        Vector2 point;
    };

    // The visible part of the object, in pixels, as masks and the screen's edges leave it; nullopt if nothing is
    // visible.
    static std::optional<Rect> ShownArea(const SceneObject& object);
    // Where a touch reaches the object, or the control whose label it is; else nullopt, and the reason.
    static std::optional<Vector2> TouchPoint(const SceneObject& object, std::string& reason);
    // Whether its middle is visible, and nothing lies over the list that it is in.
    static bool IsInView(const SceneObject& object);
    // Whether it hides, at least in part, a control that could be used otherwise.
    static bool LiesOverControl(const SceneObject& object);

    static std::string PlainText(const std::string& text);  // without tags and marks of direction; digits 0 to 9
    static std::vector<Label> Labels();                     // texts that show, also behind a popup
    static std::vector<Control> Controls();                 // those that can be tapped now
    static std::vector<Control> Lists();                    // those that can be dragged now
};

}  // namespace engine
