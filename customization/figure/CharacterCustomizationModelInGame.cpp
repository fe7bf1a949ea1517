#include "customization/figure/CharacterCustomizationModelInGame.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/SceneObject.h"

static engine::Renderer* FirstRendererOf(const engine::SceneObject* object) {
    return object ? object->GetBelow<engine::Renderer>(true) : nullptr;
}

static engine::Renderer* FirstRendererOf(const CharacterCustomizationModelInGame::Objects& objects, int idx) {
    return idx >= 0 && idx < std::ssize(objects) ? FirstRendererOf(objects[idx]) : nullptr;
}

engine::Renderer* CharacterCustomizationModelInGame::GetGORenderer() const {
    return FirstRendererOf(GO);
}

engine::Renderer* CharacterCustomizationModelInGame::GetAlternativeGORenderer(int idx) const {
    return idx >= 0 && idx < std::ssize(alternativeGO) ? FirstRendererOf(alternativeGO[idx].GO) : nullptr;
}

engine::Renderer* CharacterCustomizationModelInGame::GetRelatedGORenderer(int idx) const {
    return FirstRendererOf(relatedGOs, idx);
}

engine::Renderer* CharacterCustomizationModelInGame::GetRuntimeMaterialSharingGORenderer(int idx) const {
    return FirstRendererOf(runtimeMaterialSharingGOs, idx);
}
