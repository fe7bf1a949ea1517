#pragma once
// The badge on a button that leads to the customize page. It is never shown.
#include "engine/scene/Component.h"

class UICustomizeButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> badge;

    void UpdateBadgeState();
};
