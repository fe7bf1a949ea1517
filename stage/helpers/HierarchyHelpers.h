#pragma once
// Small components that arrange the objects of a scene.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// AutoLayer() gives the object's layer to everything below it.
class AutoLayerChilds : public engine::Component {
public:
    void AutoLayer();
};

// Makes a copy of a template as its child.
class AddPrefabChild : public engine::Component {
public:
    engine::Ref<engine::SceneObject> Prefab;

    void OnCreate() override;
};

// Moves under another parent when it starts.
class ChildToTransform : public engine::Component {
public:
    engine::Ref<engine::SceneObject> parent;

    void OnStart() override;
};

// Lays a shadow flat on the ground below its object.
class ProjectedShadow : public engine::Component {
public:
    engine::Ref<engine::SceneObject> receiver;

    void OnLateFrame() override;
};

// A point of a path of parallel-transport frames: where its object was at first.
class PTFPoint : public engine::Component {
public:
    engine::Vector3 position;
    engine::Quaternion rotation;

    void OnCreate() override;
};
