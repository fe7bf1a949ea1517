#include "customization/figure/joints/JointParentSetter.h"

#include "customization/figure/joints/AttachableMesh.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE_RECORD(JointParentSetter::PositionData) {
    FIELDS(positioningRuleId, worldPositionStays, manualLocalPosition, manualLocalRotation, manualLocalScale);
}
DESCRIBE_RECORD(JointParentSetter::GameObjectToParentJoint) {
    FIELDS(GOName, JointName, PositionDataCfg);
}
DESCRIBE(JointParentSetter) {
    FIELDS(allGameObjectToParentJoints, autoStart, animatorToBeTPosed, tPoseAnimationName);
}

static constexpr float kTimeToPose = 0.016f;  // seconds

void JointParentSetter::OnCreate() {
    if (autoStart && !configured_) AutoConfigure();
}

void JointParentSetter::AutoConfigure(std::string_view positioningRuleId) {
    allParentedGameObjectReferences_.clear();
    if (animatorToBeTPosed && animatorToBeTPosed->Machine()) {
        animatorToBeTPosed->Play(tPoseAnimationName, 0, 0);
        animatorToBeTPosed->Advance(kTimeToPose);
    }
    const engine::SceneObject& figure = *Owner().Parent();
    for (const GameObjectToParentJoint& entry : allGameObjectToParentJoints) {
        engine::SceneObject *item = figure.FindBelow(entry.GOName), *joint = figure.FindBelow(entry.JointName);
        if (!item || !joint) continue;
        item->SetParent(joint);
        ApplyPositionData(*item, entry.PositionDataCfg, positioningRuleId);
        allParentedGameObjectReferences_.emplace_back(item);
    }
    LayerParentedGameObjects();
    configured_ = true;
}

void JointParentSetter::ApplyPositionData(engine::SceneObject& item, const std::vector<PositionData>& positionData,
                                          std::string_view positioningRuleId) {
    for (const PositionData& place : positionData) {
        if (!positioningRuleId.empty() && place.positioningRuleId != positioningRuleId) continue;
        if (place.worldPositionStays) return;
        item.SetLocalPosition(place.manualLocalPosition);
        item.SetLocalAngles(place.manualLocalRotation);
        item.SetLocalScale(place.manualLocalScale);
        return;
    }
}

void JointParentSetter::LayerParentedGameObjects() const {
    for (engine::SceneObject* object : allParentedGameObjectReferences_)
        if (object) ChangeLayerRecursiveStep(*object, Owner().Layer());
}

void JointParentSetter::ChangeLayerRecursiveStep(engine::SceneObject& object, int layer) {
    object.SetLayer(layer, true);
}

engine::SceneObject* JointParentSetter::AttachCopy(const AttachableMesh& meshTemplate) {
    if (!configured_) AutoConfigure();
    engine::SceneObject* copy = engine::World::Clone(meshTemplate.Owner(), &Owner());
    if (!copy->Get<AttachableMesh>()->Attach(allParentedGameObjectReferences_)) {
        copy->DestroyNow();
        return nullptr;
    }
    LayerParentedGameObjects();
    return copy;
}

int JointParentSetter::InstantiateAndAttachChildren(const std::vector<engine::Ref<AttachableMesh>>& templates) {
    int attached = 0;
    for (const AttachableMesh* mesh : templates) {
        engine::SceneObject* copy = mesh ? AttachCopy(*mesh) : nullptr;
        if (!copy) continue;
        copy->SetName(mesh->Owner().Name());
        copy->SetActive(false);
        ++attached;
    }
    return attached;
}

bool JointParentSetter::InstantiateAndAttachChild(const AttachableMesh& meshTemplate) {
    return AttachCopy(meshTemplate) != nullptr;
}
