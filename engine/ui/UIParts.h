#pragma once
// What of an object matters to the user interface, so that walking over hundreds of them each frame costs little. For
// the sources of this folder.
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
    mutable Ref<Selectable> squeezedBy;  // the control that was last pressed of those that have it as their target
    bool arranges = false, arrangesChildren = false;  // has a LayoutController
    bool hearsOfSize = false;                         // has a SizeListener

    void Add(Component& component);
};

}  // namespace engine
