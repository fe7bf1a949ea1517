#pragma once
// Puts objects of a figure under joints of its skeleton, positioned for a man or a woman, and hangs meshes from
// content packages onto them. It is on a child of the figure.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class AttachableMesh;
namespace engine {
class Animator;
}

class JointParentSetter : public engine::Component {
public:
    struct PositionData {
        std::string positioningRuleId;    // "Male", "Female"
        bool worldPositionStays = false;  // false: uses the local placement below
        engine::Vector3 manualLocalPosition, manualLocalRotation;
        engine::Vector3 manualLocalScale = engine::Vector3::One();
    };
    struct GameObjectToParentJoint {
        std::string GOName, JointName;
        std::vector<PositionData> PositionDataCfg;
    };

    std::vector<GameObjectToParentJoint> allGameObjectToParentJoints;
    bool autoStart = false;
    engine::Ref<engine::Animator> animatorToBeTPosed;  // stands in a T-pose while objects are attached
    std::string tPoseAnimationName;

    void OnCreate() override;
    void AutoConfigure(std::string_view positioningRuleId = {});  // without an id, uses each object's first placement
    static void ApplyPositionData(engine::SceneObject& item, const std::vector<PositionData>& positionData,
                                  std::string_view positioningRuleId);
    void LayerParentedGameObjects() const;
    static void ChangeLayerRecursiveStep(engine::SceneObject& object, int layer);

    // Attaches hidden copies, named as their templates. Returns how many found a parent.
    int InstantiateAndAttachChildren(const std::vector<engine::Ref<AttachableMesh>>& templates);
    bool InstantiateAndAttachChild(const AttachableMesh& meshTemplate);  // the copy is shown

private:
    engine::SceneObject* AttachCopy(const AttachableMesh& meshTemplate);

    bool configured_ = false;
    std::vector<engine::Ref<engine::SceneObject>> allParentedGameObjectReferences_;
};
