#pragma once
// Keeps its children sorted by their z-order; lower numbers lie behind.
#include <vector>

#include "core/collections/Tuple.h"
#include "engine/scene/Component.h"

class ZOrderChildHandler : public engine::Component {
public:
    void AddChild(engine::SceneObject& child, int zOrder);  // in front of those with the same number
    void RemoveChild(engine::SceneObject& child, engine::SceneObject* nextParent = nullptr);

    void OnCreate() override;

private:
    std::vector<Vosk::Core::Tuple<int, engine::Ref<engine::SceneObject>>> orderedChilds_;
};
