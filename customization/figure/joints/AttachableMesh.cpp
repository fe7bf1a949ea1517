#include "customization/figure/joints/AttachableMesh.h"

#include "engine/scene/Type.h"

DESCRIBE(AttachableMesh) {
    FIELDS(AccessoriesParentName, offsetPosition, offsetEulerAngles, localScale);
}
DESCRIBE_RECORD(AttachableMeshesListSO::AttachableMeshPrefabData) {
    FIELDS(gameObjectName, prefab);
}
DESCRIBE(AttachableMeshesListSO) {
    FIELDS(AttachableMeshesList);
}

bool AttachableMesh::Attach(const std::vector<engine::Ref<engine::SceneObject>>& possibleParents) {
    for (engine::SceneObject* parent : possibleParents) {
        if (!parent || (!AccessoriesParentName.empty() && parent->Name() != AccessoriesParentName)) continue;
        AttachStep(*parent);
        return true;
    }
    return false;
}

void AttachableMesh::AttachStep(engine::SceneObject& parent) {
    Owner().SetParent(&parent, false);
    Owner().SetLocalPosition(offsetPosition);
    Owner().SetLocalAngles(offsetEulerAngles);
    Owner().SetLocalScale(localScale);
}

std::vector<engine::Ref<AttachableMesh>> AttachableMeshesListSO::GetAllMeshesPrefabs() const {
    std::vector<engine::Ref<AttachableMesh>> meshes;
    for (const AttachableMeshPrefabData& entry : AttachableMeshesList) meshes.push_back(entry.prefab);
    return meshes;
}
