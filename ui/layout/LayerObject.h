#pragma once
// Something that is switched off while a higher layer is open, each kind in its own way: what lies on its object.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace engine {
class Canvas;
class ParticleSystem;
}  // namespace engine

class LayerObject : public engine::Component {
public:
    int layer = -1;                     // -1: that of the LayerLayout around it, and always on without one
    engine::Event<bool> onLayerToggle;  // if anything is tied to it, that is done instead

    bool IsVisible() const { return visible_; }
    void ToggleVisibility(bool isVisible);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    virtual void OnToggleVisibility(bool isVisible) = 0;

private:
    bool visible_ = true;
};

// A canvas goes back to its place among the others.
class LayerCanvas : public LayerObject {
public:
    void OnCreate() override;

protected:
    void OnToggleVisibility(bool isVisible) override;

private:
    engine::Ref<engine::Canvas> layeredObj_;
    bool wasOverrideSorting_ = false;
};

// Particles vanish, and come again if they were playing.
class LayerParticle : public LayerObject {
public:
    void OnCreate() override;

protected:
    void OnToggleVisibility(bool isVisible) override;

private:
    engine::Ref<engine::ParticleSystem> layeredObj_;
    bool wasPlaying_ = false;
};

// The children are hidden.
class LayerUIElement : public LayerObject {
protected:
    void OnToggleVisibility(bool isVisible) override;
};
