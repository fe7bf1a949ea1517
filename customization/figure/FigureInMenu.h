#pragma once
// The figures of a match also stand behind the menus' pages. There they show their own shadow, and components that only
// the pitch needs are disabled.
#include "engine/scene/Component.h"

class FigureInMenu : public engine::Component {
public:
    engine::Ref<engine::SceneObject> shade;

    void SetShown(bool isInMenu);
};
