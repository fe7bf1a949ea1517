#pragma once
// Switches off the meshes with a CullingFix that its camera can't see, also meshes that lie across an edge of its view.
#include "core/Manager.h"
#include "engine/draw/Camera.h"
#include "stage/render/CullingFix.h"

class CullingFixCamera : public Manager<CullingFixCamera>, private engine::Camera::Observer {
public:
    void AddRenderer(CullingFix& item);
    void RemoveRenderer(CullingFix& item) { list_.Remove(&item); }

    void OnEnable() override { engine::Camera::AddObserver(this); }
    void OnDisable() override { engine::Camera::RemoveObserver(this); }

private:
    void BeforeCulling(engine::Camera& camera) override;

    Vosk::Core::IntrusiveList<CullingFix> list_;
};
