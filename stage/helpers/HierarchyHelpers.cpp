#include "stage/helpers/HierarchyHelpers.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"

DESCRIBE(AutoLayerChilds) {
    METHODS(AutoLayer);
}

DESCRIBE(AddPrefabChild) {
    FIELDS(Prefab);
}

DESCRIBE(ChildToTransform) {
    FIELDS(parent);
}

DESCRIBE(ProjectedShadow) {
    FIELDS(receiver);
}

DESCRIBE(PTFPoint) {}

static void PutAtOriginOf(engine::SceneObject* parent, engine::SceneObject& child) {
    child.SetParent(parent);
    child.SetLocalPosition({});
    child.SetLocalRotation({});
}

void AutoLayerChilds::AutoLayer() {
    Owner().SetLayer(Owner().Layer(), true);
}

void AddPrefabChild::OnCreate() {
    if (Prefab) PutAtOriginOf(&Owner(), *engine::World::Clone(*Prefab));
}

void ChildToTransform::OnStart() {
    PutAtOriginOf(parent, Owner());
}

void ProjectedShadow::OnLateFrame() {
    Owner().SetAngles({90, 0, 0});
    if (!receiver) return;
    receiver->SetAngles({90, 0, 0});
    receiver->SetLocalPosition({});
    receiver->SetPosition(receiver->Position() * engine::Vector3(1, 0, 1));
}

void PTFPoint::OnCreate() {
    position = Owner().Position();
    rotation = Owner().Rotation();
}
