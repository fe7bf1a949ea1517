#pragma once
// Shows the particles of its object as a part of the interface: between pictures, under masks, and also while the game
// is paused. Their sizes and positions are in units of the canvas.
#include "engine/ui/Graphic.h"

namespace engine {
class ParticleSystem;
}

class UIParticleSystem : public engine::Graphic {
public:
    static constexpr int kMostParticles = 14000;

    bool use3dRotation = false;
    bool syncRectWithShape = true;  // a box-shaped emitter gets the size of the rectangle

    UIParticleSystem() { touchable = false; }
    bool Initialize();  // false without particles
    void SyncShapeWithRect();

    std::shared_ptr<engine::Texture> MainTexture() override;
    void OnCreate() override;
    void OnLateFrame() override;

protected:
    void OnPopulateMesh(engine::Geometry2D& mesh) override;
    std::shared_ptr<engine::Material> BaseMaterial() override;

private:
    engine::Ref<engine::ParticleSystem> myParticleSystem_;
};
