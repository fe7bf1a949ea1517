#pragma once
// The figures of a match also stand behind the menus' pages. There they have a shade of their own, and what serves only
// the pitch is switched off.
#include "engine/scene/Component.h"

class FigureInMenu : public engine::Component {
public:
    engine::Ref<engine::SceneObject> shade;

    void SetShown(bool isInMenu);
};
