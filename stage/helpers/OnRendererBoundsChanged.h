#pragma once
// Reports the bounds of its object's renderer: on creation, and before a camera draws if their size has changed.
#include "engine/draw/Camera.h"
#include "engine/scene/Event.h"

class OnRendererBoundsChanged : public engine::Component, private engine::Camera::Observer {
public:
    engine::Event<const engine::Bounds&> onChangeEvent;

    void OnCreate() override;
    void OnEnable() override { engine::Camera::AddObserver(this); }
    void OnDisable() override { engine::Camera::RemoveObserver(this); }

private:
    void BeforeRender(engine::Camera&) override;
    engine::Bounds Measure() const;

    engine::Bounds bounds_;
};
