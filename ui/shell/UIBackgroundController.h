#pragma once
// What lies behind the pages of the menus, all but those that show something of their own there.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class UIBackgroundController : public engine::Component {
public:
    engine::Ref<engine::SceneObject> background;
    std::vector<std::string> pagesWithout;

    void OnStart() override;
};
