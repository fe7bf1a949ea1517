#pragma once
// The components of an object that the user interface needs in each frame, stored here because searching for them takes
// time. For the sources of this folder.
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {

class Canvas;
class CanvasGroup;
class Component;
class Graphic;
class Mask;
class Selectable;

struct UIParts {
    std::vector<Ref<Graphic>> graphics;  // from back to front
    Ref<CanvasGroup> group;
    Ref<Mask> mask;
    Ref<Canvas> canvas;
    Ref<Selectable> control;
    mutable Ref<Selectable> squeezedBy;               // the control with this target that was pressed last
    bool arranges = false, arrangesChildren = false;  // has a LayoutController
    bool hearsOfSize = false;                         // has a SizeListener

    void Add(Component& component);
};

}  // namespace engine
