// A scene as full as a match, drawn without a window: pitch, stands with a crowd, six figures with bones, and a net.
// A match has to reach 30 frames a second on the processor alone, so a frame may take 33 ms.
#include <benchmark/benchmark.h>

#include "engine/draw/Camera.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

class MatchScene {
public:
    explicit MatchScene(LightShadows shadows) {
        RenderSettings::Current().skybox = std::make_shared<Material>("Sky");
        RenderSettings::Current().ambientMode = AmbientMode::Skybox;
        SceneObject* eye = World::Create("Eye");
        eye->SetPosition({0, 2.2f, 6});
        eye->SetAngles({4, 180, 0});
        eye->AddComponent<Camera>();
        SceneObject* sun = World::Create("Sun");
        sun->SetAngles({50, 155, 0});
        sun->AddComponent<Light>()->shadows = shadows;

        Add(Mesh::Box(), "Lit", {0, -0.5f, -10}, {60, 1, 60});
        for (int row = 0; row < 12; ++row) {
            Add(Mesh::Box(), "Lit", {0, 0.5f + row * 0.8f, -26.0f - row}, {70, 1, 1});
            for (int i = 0; i < 16; ++i)
                Add(Mesh::Quad(), "LitCut", {-32.0f + i * 4, 1.6f + row * 0.8f, -25.6f - row}, {4, 1.6f, 1});
        }
        for (int i = 0; i < 3; ++i) Add(Mesh::Quad(), "stadium/Net", {0, 1.2f, -20.0f - i}, {7.3f, 2.4f, 1});
        for (int i = 0; i < 6; ++i) AddFigure({-2 + i * 0.9f, 1, -1.5f - i * 2});
    }

    TestWorld world;

private:
    MeshRenderer* Add(std::shared_ptr<Mesh> mesh, const char* shader, const Vector3& place, const Vector3& size) {
        auto* renderer = World::Create(shader)->AddComponent<MeshRenderer>();
        renderer->mesh = std::move(mesh);
        renderer->castsShadows = false;
        auto material = std::make_shared<Material>(shader);
        material->Set("_MainTex", pattern_);
        renderer->SetSharedMaterial(std::move(material));
        renderer->Owner().SetPosition(place);
        renderer->Owner().SetLocalScale(size);
        return renderer;
    }

    void AddFigure(const Vector3& place) {  // 3000 triangles on 24 bones
        static const auto mesh = [] {
            auto made = std::make_shared<Mesh>(*Mesh::Sphere(0.5f, 56));
            made->bindPoses.resize(24);
            for (uint8_t i = 0; made->skin.size() < made->positions.size(); i = (i + 1) % 23)
                made->skin.push_back({{i, static_cast<uint8_t>(i + 1)}, {0.5f, 0.5f}});
            return made;
        }();
        SceneObject* figure = World::Create("Figure");
        auto* renderer = figure->AddComponent<SkinnedMeshRenderer>();
        renderer->mesh = mesh;
        renderer->SetSharedMaterial(std::make_shared<Material>("Lit"));
        for (int i = 0; i < 24; ++i) renderer->bones.emplace_back(World::Create("Bone", figure));
        figure->SetPosition(place);
    }

    std::shared_ptr<Texture> pattern_ = [] {
        Image stripes(128, 128, 0xFF80C060);
        for (int y = 0; y < 128; ++y)
            for (int x = 0; x < 128; ++x)
                if (x / 8 % 2) stripes.Set(x, y, {0.3f, 0.4f, 0.6f, y % 16 < 8 ? 1.0f : 0.0f});
        return std::make_shared<Texture>(
            "pattern", stripes, Texture::Options{Texture::Wrap::Repeat, Texture::Filter::Linear, Texture::kAllSizes});
    }();
};

static void MatchFrame(benchmark::State& state) {
    if (!GraphicsDevice::OpenOffscreen()) return state.SkipWithError("no graphics driver here");
    GraphicsDevice::SetScreenWatched(true);
    MatchScene scene(static_cast<LightShadows>(state.range(0)));
    auto frame = [&] {
        scene.world.Run(0);
        benchmark::DoNotOptimize(GraphicsDevice::ScreenTarget()->Read());  // waits until the frame is finished
    };
    frame();  // compiles shaders and uploads models
    for (auto _ : state) frame();
    state.counters["calls"] = GraphicsDevice::FrameCounts().drawCalls;
    state.counters["triangles"] = GraphicsDevice::FrameCounts().triangles;
}
BENCHMARK(MatchFrame)->Arg(0)->Arg(2)->Unit(benchmark::kMillisecond)->UseRealTime();  // without and with soft shadows

}  // namespace engine
