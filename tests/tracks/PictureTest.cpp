// Draws the sample road, and leaves the picture as tracks.png in the build folder.
#include <gtest/gtest.h>

#include "core/TimeManager.h"
#include "engine/base/Installation.h"
#include "engine/draw/Camera.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/RenderTexture.h"
#include "tests/tracks/SampleRoad.h"
#include "tracks/graph/TrackDataIBL.h"

namespace Sample {

static SceneObject* Draw(std::shared_ptr<engine::Mesh> mesh, const engine::Color& colour, const Vector3& at = {}) {
    auto* renderer = World::Create("Shape")->AddComponent<engine::MeshRenderer>();
    renderer->mesh = std::move(mesh);
    renderer->SetSharedMaterial(std::make_shared<engine::Material>("TrackLit"));
    renderer->SharedMaterial()->Set("_Color", colour);
    renderer->Owner().SetPosition(at);
    return &renderer->Owner();
}

TEST(Picture, MarkersOnAForkingRoadTakeTheLightOfTheirProbes) {
    if (!engine::GraphicsDevice::OpenOffscreen()) GTEST_SKIP() << "no graphics driver here";
    Game<Second> game(3);
    TimeManager::Instance();
    for (Shape shape : {Shape::Straight, Shape::Left, Shape::Right, Shape::Fork}) game.AddKind(shape);
    game.road->trackLenght = 50;
    game.road->Begin();
    for (int i = 0; i < 10; ++i) game.Step(0);
    game.road->updateTrack = false;

    std::shared_ptr<engine::Mesh> asphalt;
    std::vector<SceneObject*> markers;
    for (auto* block : game.BlocksInUse()) {
        for (Token* token : block->Owner().GetAllBelow<Token>()) token->CreateMesh(8, asphalt, true);
        auto* probe = block->firstToken->Owner().AddComponent<Vosk::Tracks::TokenIBL>();
        const float far = engine::Clamp01(block->GetBeginTrackPosition() / 50);
        probe->sh = {Vector3{1 - far, 0.4f, far} * 1.4f, Vector3::One() * -0.3f};
        probe->OnMove();
        Vector3 place, direction;
        block->firstToken->TokenToWorld(0.5f, 0, place, direction);
        markers.push_back(Draw(engine::Mesh::Sphere(1.2f), engine::Color::White(), place + Vector3::Up()));
        markers.back()->AddComponent<Vosk::Tracks::TrackData>();
        markers.back()->AddComponent<Vosk::Tracks::TrackDataIBL>();
    }
    Draw(asphalt, {0.3f, 0.3f, 0.34f, 1});
    for (auto* tree : World::FindAll<NeverendingPoolObject<int>>())
        if (tree->isUsed)
            Draw(engine::Mesh::Cylinder(0.8f, 4), {0.1f, 0.45f, 0.2f, 1}, tree->Owner().Position() + Vector3::Up() * 2);
    game.world.Run(1.5);

    auto* camera = World::Create("Eye")->AddComponent<engine::Camera>();
    camera->Owner().SetPosition({0, 42, -14});
    camera->Owner().LookAt({0, 0, 24});
    camera->clear = engine::CameraClear::Color;
    camera->background = {0.6f, 0.78f, 0.5f, 1};
    camera->target = std::make_shared<engine::RenderTexture>(720, 540, true);
    camera->Render();
    const engine::Image picture = camera->target->Read();
    picture.SavePng(engine::Installation::MadeContent() + "/../tracks.png");

    std::ranges::sort(markers, {}, [](SceneObject* marker) { return marker->Position().z; });
    auto seen = [&](SceneObject* marker) {
        const Vector3 at = camera->WorldToScreen(marker->Position());
        return picture.At(static_cast<int>(at.x), picture.Height() - static_cast<int>(at.y));
    };
    EXPECT_GT(seen(markers.front()).r, seen(markers.front()).b + 0.3f);
    EXPECT_GT(seen(markers.back()).b, seen(markers.back()).r + 0.3f);
}

}  // namespace Sample
