// Compares the bakers of image-based lighting with exact formulas.
#include <gtest/gtest.h>

#include "core/lighting/Convolution.h"
#include "core/lighting/CubemapSampling.h"
#include "core/lighting/IBLSettings.h"
#include "core/lighting/LightmapBakeData.h"
#include "core/lighting/MeshBaker.h"
#include "core/lighting/Preprocessing.h"
#include "core/lighting/ShadowsBaker.h"
#include "engine/draw/lighting/CubeMap.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Shader.h"
#include "engine/physics/MeshCollider.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace {

using namespace Vosk::IBL;
using engine::Color;
using engine::Vector3;
using engine::World;

TEST(Lighting, TexelsAndDirectionsAgree) {
    for (int face = 0; face < 6; ++face) {
        const auto coords = CubemapSampling::GetCoords(CubemapSampling::GetDirection(face, 0, 2, 4));
        EXPECT_EQ(coords.face, face);
        EXPECT_FLOAT_EQ(coords.u, 0.125f);
        EXPECT_FLOAT_EQ(coords.v, 0.625f);
    }
}

TEST(Lighting, AWhiteSkyOverBlackGround) {
    const Faces sky =
        CubemapSampling::Paint(32, [](const Vector3& way) { return way.y > 0 ? Color::White() : Color::Black(); });
    const ColorHarmonics sh = Convolution::ConvoluteSH(sky);
    EXPECT_NEAR(Convolution::SampleSH(sh, Vector3::Up()).r, 0.5f, 0.03f);
    EXPECT_NEAR(Convolution::SampleSH(sh, Vector3::Right()).r, 0.25f, 0.03f);
    EXPECT_NEAR(Convolution::Cosine(sky, nullptr)->Face(3).At(16, 16).r, 0, 0.03f);

    const Vector3 low = Vector3(1, 0.2f, 0).Normalized();
    EXPECT_NEAR(Preprocessing::Prefilter(sky, 0, low).r, 0.5f, 0.001f);
    EXPECT_NEAR(Preprocessing::Prefilter(sky, 1, low).r, 0.32f, 0.08f);
    const Color mirror = Preprocessing::IntegrateBRDF(0.01f, 0.5f);
    EXPECT_NEAR(mirror.g, 0.03125f, 0.002f);  // Schlick's share at that angle
    EXPECT_NEAR(mirror.r + mirror.g, 1, 0.01f);
}

TEST(Lighting, BakedMapsReachTheShaders) {
    engine::TestWorld world;
    Preprocessing::SetEnvMapSize(0);  // the smallest size
    Preprocessing::SetNumSamples(0);
    auto* settings = World::Create("Sky")->AddComponent<IBLSettings>();
    settings->envMap =
        Preprocessing::CreateEnvMap(CubemapSampling::Paint(4, [](const Vector3&) { return Color::White(); }));
    Preprocessing::SetEnvMapSize(256);
    Preprocessing::SetNumSamples(32);
    EXPECT_NEAR(settings->envMap->Face(2).At(127, 127).r, 0.5f, 0.01f);
    settings->bdrfLUT = Preprocessing::CreateBRDF();
    settings->Apply();
    world.Run(0.1);
    for (const char* name : {"_EnvMap", "_BRDFLUT", "_IBLOoGamma"})
        EXPECT_TRUE(engine::Shader::Globals().Find(name)) << name;
    settings->Owner().DestroyNow();
    EXPECT_FALSE(*IBLSettings::current);
}

TEST(Lighting, ARoofShadesTheFloor) {
    engine::TestWorld world;
    engine::SceneObject* root = World::Create("Root");
    auto slab = [&](float height, float size) {
        engine::SceneObject* object = World::Create("Slab", root);
        auto mesh = std::make_shared<engine::Mesh>();
        mesh->Append(*engine::Mesh::Quad(), engine::Matrix4::Placed({0, height, 0}, engine::Quaternion::Euler(90, 0, 0),
                                                                    Vector3::One() * size));
        mesh->Changed();
        object->AddComponent<engine::MeshRenderer>()->mesh = mesh;
        return object;
    };
    engine::SceneObject *floor = slab(0, 1), *roof = slab(0.2f, 3);
    const std::vector<engine::Image> atlases = ShadowsBaker::Bake(*root, 2, 0, 64);
    ASSERT_EQ(atlases.size(), 2u);
    auto openSky = [&](const engine::SceneObject& object) {
        const engine::Vector4 place =
            object.Get<LightmapBakeData>()->lightmapScaleOffset * static_cast<float>(atlases[0].Width());
        return (atlases[0].At(engine::ToInt(place.z + place.x / 2), engine::ToInt(place.w + place.y / 2)).r * 1.6f -
                0.8f) /
               0.3989423f;
    };
    EXPECT_NEAR(openSky(*roof), 1, 0.02f);
    EXPECT_LT(openSky(*floor), 0.15f);
    EXPECT_EQ(floor->Layer(), 0);
    EXPECT_FALSE(floor->Get<engine::MeshCollider>());
}

TEST(Lighting, RelaxingFillsFourNeighbours) {
    engine::Image map(3, 3);
    map.Set(1, 1, Color::White());
    MeshBaker::Relax(map);
    for (int i = 0; i < 9; ++i) EXPECT_EQ(map.At(i % 3, i / 3).a > 0, i % 2 == 1 || i == 4) << i;
}

}  // namespace
