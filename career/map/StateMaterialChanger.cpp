#include "career/map/StateMaterialChanger.h"

#include <algorithm>

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Type.h"

using namespace engine;

DESCRIBE_RECORD(StateMaterialChanger::StateMaterial) {
    FIELDS(stateName, stateMaterial);
}

DESCRIBE(StateMaterialChanger) {
    FIELDS(allStateMaterials, useShared);
    METHODS(Reset, GetStateId);
}

bool StateMaterialChanger::ChangeState(int stateMaterialId) {
    if (!HasState(stateMaterialId)) return false;
    Renderer* renderer = Get<Renderer>();
    if (!original_) original_ = useShared ? renderer->SharedMaterial() : renderer->OwnMaterial();
    const auto& material = allStateMaterials[stateMaterialId].stateMaterial;
    renderer->SetSharedMaterial(useShared || !material ? material : material->Copy());
    currentState_ = stateMaterialId;
    return true;
}

void StateMaterialChanger::Reset() {
    if (original_) Get<Renderer>()->SetSharedMaterial(original_);
    currentState_ = -1;
}

int StateMaterialChanger::GetIdOfStateMaterial(std::string_view stateMaterialName) const {
    const auto found = std::ranges::find(allStateMaterials, stateMaterialName, &StateMaterial::stateName);
    return found == allStateMaterials.end() ? -1 : static_cast<int>(found - allStateMaterials.begin());
}

std::optional<std::string> StateMaterialChanger::GetNameOfStateMaterial(int id) const {
    return HasState(id) ? std::optional(allStateMaterials[id].stateName) : std::nullopt;
}
