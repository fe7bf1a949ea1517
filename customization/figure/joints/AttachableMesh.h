#pragma once
// A model that a content package brings, to be hung onto every figure: see JointParentSetter.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class AttachableMesh : public engine::Component {
public:
    std::string AccessoriesParentName;  // empty: the first parent there is
    engine::Vector3 offsetPosition, offsetEulerAngles;
    engine::Vector3 localScale = engine::Vector3::One();

    bool Attach(const std::vector<engine::Ref<engine::SceneObject>>& possibleParents);
    void AttachStep(engine::SceneObject& parent);
};

// The attachable meshes of one package.
class AttachableMeshesListSO : public engine::Component {
public:
    struct AttachableMeshPrefabData {
        std::string gameObjectName;
        engine::Ref<AttachableMesh> prefab;
    };
    std::vector<AttachableMeshPrefabData> AttachableMeshesList;

    std::vector<engine::Ref<AttachableMesh>> GetAllMeshesPrefabs() const;
};
