#pragma once
// The way to the locker room.
#include "engine/scene/Component.h"

class UICustomizeButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> badge;

    void UpdateBadgeState();
};
