#pragma once
// Switches something on its object off while a higher layer is open. The subclass says what.
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

namespace engine {
class Canvas;
class ParticleSystem;
}  // namespace engine

class LayerObject : public engine::Component {
public:
    int layer = -1;                     // -1: the layer of the LayerLayout around it; without a LayerLayout, always on
    engine::Event<bool> onLayerToggle;  // if it has listeners, they replace OnToggleVisibility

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

// Switches off overrideSorting of the canvas on its object.
class LayerCanvas : public LayerObject {
public:
    void OnCreate() override;

protected:
    void OnToggleVisibility(bool isVisible) override;

private:
    engine::Ref<engine::Canvas> layeredObj_;
    bool wasOverrideSorting_ = false;
};

// Clears the particles on its object. They play again if they did before.
class LayerParticle : public LayerObject {
public:
    void OnCreate() override;

protected:
    void OnToggleVisibility(bool isVisible) override;

private:
    engine::Ref<engine::ParticleSystem> layeredObj_;
    bool wasPlaying_ = false;
};

// Hides the children of its object.
class LayerUIElement : public LayerObject {
protected:
    void OnToggleVisibility(bool isVisible) override;
};
