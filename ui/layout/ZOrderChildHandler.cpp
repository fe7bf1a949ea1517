#include "ui/layout/ZOrderChildHandler.h"

#include <algorithm>

#include "engine/scene/Type.h"

DESCRIBE(ZOrderChildHandler) {}

void ZOrderChildHandler::OnCreate() {
    for (engine::SceneObject* child : Owner().Children()) orderedChilds_.push_back({0, child});
}

void ZOrderChildHandler::AddChild(engine::SceneObject& child, int zOrder) {
    std::erase_if(orderedChilds_, [](const auto& entry) { return !entry.Second; });
    auto place = std::find_if(orderedChilds_.begin(), orderedChilds_.end(),
                              [&](const auto& entry) { return entry.First > zOrder; });
    const int index = static_cast<int>(place - orderedChilds_.begin());
    orderedChilds_.insert(place, {zOrder, &child});
    child.SetParent(&Owner());
    child.SetSiblingIndex(index);
}

void ZOrderChildHandler::RemoveChild(engine::SceneObject& child, engine::SceneObject* nextParent) {
    if (child.Parent() != &Owner()) return;
    auto entry = std::find_if(orderedChilds_.begin(), orderedChilds_.end(),
                              [&](const auto& candidate) { return candidate.Second.Get() == &child; });
    if (entry != orderedChilds_.end()) orderedChilds_.erase(entry);
    if (nextParent) child.SetParent(nextParent);
}
