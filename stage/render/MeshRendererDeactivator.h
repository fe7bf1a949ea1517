#pragma once
// Groups of renderers that are switched together. A match has two: what the striker sees, and what the keeper sees.
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Renderer;
}

class MeshRendererDeactivator : public engine::Component {
public:
    struct MeshRendererGroup {
        std::vector<engine::Ref<engine::Renderer>> meshRenderers;
    };
    std::vector<MeshRendererGroup> Groups;

    // An unknown group is ignored.
    void ActivateSet(int idx) { Switch(idx, true); }
    void DeactivateSet(int idx) { Switch(idx, false); }

private:
    void Switch(int idx, bool enabled);
};
