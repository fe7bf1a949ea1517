#include "ui/effects/UIParticleSystem.h"

#include <algorithm>

#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"

using engine::Vector3;

DESCRIBE(UIParticleSystem, engine::Graphic) {
    FIELDS(use3dRotation, syncRectWithShape);
}

void UIParticleSystem::OnCreate() {
    Initialize();
    SyncShapeWithRect();
}

bool UIParticleSystem::Initialize() {
    myParticleSystem_ = Get<engine::ParticleSystem>();
    if (!myParticleSystem_) return false;
    myParticleSystem_->maxParticles = std::min(myParticleSystem_->maxParticles, kMostParticles);
    myParticleSystem_->drawn = false;
    myParticleSystem_->unscaledTime = true;
    myParticleSystem_->scaling = engine::ParticleScaling::Hierarchy;
    return true;
}

void UIParticleSystem::SyncShapeWithRect() {
    if (!syncRectWithShape || !myParticleSystem_ || myParticleSystem_->shape != engine::ParticleShape::Box) return;
    const engine::Vector2 size = OwnRect().Size();
    myParticleSystem_->box = {size.x, size.y, Owner().Position().z};
}

void UIParticleSystem::OnLateFrame() {
    SyncShapeWithRect();
    SetDirty();
}

std::shared_ptr<engine::Material> UIParticleSystem::BaseMaterial() {
    if (GetMaterial()) return GetMaterial();
    return engine::Material::Find("InterfaceParticles");
}

std::shared_ptr<engine::Texture> UIParticleSystem::MainTexture() {
    std::shared_ptr<engine::Texture> texture = BaseMaterial()->GetTexture("_MainTex");
    return texture ? texture : engine::Texture::White();
}

void UIParticleSystem::OnPopulateMesh(engine::Geometry2D& mesh) {
    if (!myParticleSystem_) return;
    const engine::ParticleSystem& system = *myParticleSystem_;
    for (const engine::Particle& particle : system.Particles()) {
        Vector3 middle = system.inWorld ? Owner().ToLocal(particle.position) : particle.position;
        if (!use3dRotation) middle.z = 0;
        const float half = system.CurrentSize(particle) / 2;
        const auto turn =
            engine::Quaternion::Euler(use3dRotation ? particle.rotation : Vector3(0, 0, -particle.rotation.z));
        const Vector3 right = turn * Vector3(half, 0, 0), up = turn * Vector3(0, half, 0);
        const engine::Rect tile = system.CurrentTile(particle);
        const uint32_t color = system.CurrentColor(particle).Bytes();
        mesh.AddQuad({middle - right - up, {tile.x, tile.y}, color}, {middle - right + up, {tile.x, tile.Top()}, color},
                     {middle + right + up, {tile.Right(), tile.Top()}, color},
                     {middle + right - up, {tile.Right(), tile.y}, color});
    }
}
