#include "core/lighting/ShadowsBaker.h"

#include "core/lighting/ImportanceSample.h"
#include "core/lighting/MeshBaker.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Type.h"

namespace Vosk::IBL {

using engine::Vector3;

static constexpr int kColliderLayer = 31;  // layers are numbered from 0 at their first use: the last one is free

static void SkyVisibility(const engine::SceneObject& object, const Vector3& point, const Vector3& normal,
                          std::span<engine::Color> colors) {
    const Vector3 start = object.ToWorld(point) + object.Rotation() * normal * 0.05f;
    ShadowsBaker::HBasis h{};
    float counted = 0;
    ImportanceSample::HammersleySample sample(1024);
    do {
        Vector3 way = sample.HemisphereSample();
        if (Dot(way, normal) < 0) way = Reflect(way, normal);
        if (way.y < 0) continue;
        ++counted;
        engine::RayHit hit;
        const bool isCovered =
            engine::Physics::Raycast({start, object.Rotation() * way}, 1e6f, hit, {1u << kColliderLayer}) &&
            &hit.collider->Owner() != &object;
        if (!isCovered) ShadowsBaker::ProjectOntoHBasis(way, 1, h);
    } while (sample.Next());
    auto encoded = [&](int i) { return engine::InverseLerp(-0.8f, 0.8f, counted > 0 ? h[i] / counted : 0); };
    colors[0] = {encoded(0), encoded(1), encoded(2), 1};
    colors[1] = {encoded(3), encoded(4), encoded(5), 1};
}

void ShadowsBaker::ProjectOntoHBasis(const Vector3& n, float shadow, HBasis& hBasis) {
    const HBasis basis = {0.3989423f,        0.6909883f * n.z,        0.6909883f * (2 * n.y - 1),
                          -0.6909883f * n.x, -1.5450968f * n.x * n.z, 0.5f * 1.5450968f * (n.x * n.x - n.z * n.z)};
    for (size_t i = 0; i < basis.size(); ++i) hBasis[i] += shadow * basis[i];
}

std::vector<engine::Image> ShadowsBaker::Bake(engine::SceneObject& root, float pixelsPerMeter, int padding,
                                              int maxAtlasSize) {
    struct ColliderData {
        engine::MeshCollider* collider;
        int prevGOLayer;
    };
    std::vector<ColliderData> colliders;
    for (auto* renderer : root.GetAllBelow<engine::MeshRenderer>(true)) {
        if (!renderer->mesh) continue;
        engine::SceneObject& object = renderer->Owner();
        colliders.push_back({object.AddComponent<engine::MeshCollider>(), object.Layer()});
        colliders.back().collider->SetMesh(renderer->mesh);
    }
    for (const ColliderData& data : colliders) data.collider->Owner().SetLayer(kColliderLayer);
    std::vector<engine::Image> atlases =
        MeshBaker::Bake(root, pixelsPerMeter, padding, maxAtlasSize, 2, false, SkyVisibility);
    for (const auto& [collider, prevGOLayer] : colliders) {
        collider->Owner().SetLayer(prevGOLayer);
        collider->DestroyNow();
    }
    return atlases;
}

}  // namespace Vosk::IBL
