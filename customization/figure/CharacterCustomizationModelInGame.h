#pragma once
// The objects of one figure that an item's look names. Each list is parallel to the look's, with an empty reference
// where the figure has no such object yet.
#include <vector>

#include "engine/scene/Ref.h"

namespace engine {
class Renderer;
class SceneObject;
}  // namespace engine

struct CharacterCustomizationModelInGame {
    using Object = engine::Ref<engine::SceneObject>;
    using Objects = std::vector<Object>;

    struct GameObjectsRelation {
        bool conditionsAreInOR = false;
        Objects conditions;
        Object GO;
    };

    Object GO;
    std::vector<GameObjectsRelation> alternativeGO;
    Objects relatedGOs;
    std::vector<Objects> neededGOs, excludedGOs;
    Objects temporaryGOs;
    Objects runtimeMaterialSharingGOs;

    // The object's own renderer, else the first below it; nullptr outside the list.
    engine::Renderer* GetGORenderer() const;
    engine::Renderer* GetAlternativeGORenderer(int idx) const;
    engine::Renderer* GetRelatedGORenderer(int idx) const;
    engine::Renderer* GetRuntimeMaterialSharingGORenderer(int idx) const;
};
