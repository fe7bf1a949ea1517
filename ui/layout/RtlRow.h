#pragma once
// Mirrors a row in right-to-left languages: the order of the layout group on its object or, without one, the positions
// of the children.
#include <vector>

#include "engine/scene/Component.h"

class RtlRow : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> flipped;  // arrows and the like, which then point the other way
    std::vector<engine::Ref<engine::SceneObject>> kept;     // children that stay where they are

    void OnEnable() override { SyncLanguageLayout(); }
    void SyncLanguageLayout();
};
