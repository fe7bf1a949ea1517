#pragma once
// Stops the particles of an element of the menus while a popup or panel lies over it.
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
}

class UIDisableFxForPanelOrPopup : public engine::Component {
public:
    int siblingIdx = 0;  // the place of its screen among popups and panels

    void ForceUpdate(bool canPlay);

    void OnCreate() override;
    void OnFrame() override;

private:
    std::vector<engine::Ref<engine::ParticleSystem>> fxList_;
};
