#pragma once
// What lies in its object changes sides in languages that run from right to left: the children, or the order of a
// group.
#include <vector>

#include "engine/scene/Component.h"

class RtlRow : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> flipped;  // arrows and the like, which then point the other way
    std::vector<engine::Ref<engine::SceneObject>> kept;     // children that stay where they are

    void OnEnable() override { SyncLanguageLayout(); }
    void SyncLanguageLayout();
};
