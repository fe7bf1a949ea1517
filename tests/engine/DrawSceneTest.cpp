// What renderers, cameras and effects do without a graphics device.
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/effects/Ribbon.h"
#include "engine/draw/effects/TrailRenderer.h"
#include "engine/draw/Geometry2D.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Shader.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

namespace engine {

static void ExpectNear(const Vector3& a, const Vector3& b, float within = 1e-3f) {
    EXPECT_LT(Distance(a, b), within) << a.x << " " << a.y << " " << a.z << " for " << b.x << " " << b.y << " " << b.z;
}

TEST(DrawScene, CameraKnowsPlacesOnTheScreen) {
    TestWorld world;
    Screen::SetSize(540, 960);
    auto* camera = World::Create("Eye")->AddComponent<Camera>();
    camera->Owner().SetPosition({0, 2, -10});

    EXPECT_FLOAT_EQ(camera->Aspect(), 0.5625f);
    ExpectNear(camera->WorldToScreen({0, 2, 0}), {270, 480, 10});
    EXPECT_GT(camera->WorldToScreen({1, 2, 0}).x, 270);  // x is to the right,
    EXPECT_GT(camera->WorldToScreen({0, 3, 0}).y, 480);  // and the origin at the bottom
    for (bool orthographic : {false, true}) {
        camera->orthographic = orthographic;
        camera->viewport = {0, 0.25f, 1, 0.5f};
        Vector3 place{0.7f, 3, 5};
        ExpectNear(camera->ScreenToWorld(camera->WorldToScreen(place)), place);
        Ray ray = camera->ScreenRay(Vector2(camera->WorldToScreen(place)));
        ExpectNear(ray.At(Distance(ray.origin, place)), place);
        camera->viewport = {0, 0, 1, 1};
    }
    camera->orthographic = false;
    EXPECT_TRUE(camera->Sees({{0, 2, 0}, {1, 1, 1}}));
    EXPECT_FALSE(camera->Sees({{0, 2, -20}, {1, 1, 1}}));
    EXPECT_TRUE(camera->Sees({{0, 0, 0}, {500, 500, 500}}));  // all around the camera
}

// Counts its notifications.
class Watcher : public Component, public Camera::Observer {
public:
    int shown = 0, hidden = 0, renders = 0;
    void Shown() { ++shown; }
    void Hidden() { ++hidden; }
    void BeforeRender(Camera&) override { ++renders; }
    void OnEnable() override { Camera::AddObserver(this); }
    void OnDisable() override { Camera::RemoveObserver(this); }
};
DESCRIBE(Watcher) {
    type.Method("OnBecameVisible", &Self::Shown);
    type.Method("OnBecameInvisible", &Self::Hidden);
}

TEST(DrawScene, ThingsLearnWhetherACameraSeesThem) {
    TestWorld world;
    auto* camera = World::Create("Eye")->AddComponent<Camera>();
    auto* thing = World::Create("Thing")->AddComponent<MeshRenderer>();
    auto* watcher = thing->Owner().AddComponent<Watcher>();
    thing->mesh = Mesh::Box();
    thing->Owner().SetPosition({0, 0, 5});
    world.Run(0);
    world.Run(0);
    EXPECT_TRUE(thing->IsVisible());
    thing->Owner().SetLayer(3);
    camera->mask.bits = ~(1u << 3);
    world.Run(0);
    EXPECT_FALSE(thing->IsVisible());
    EXPECT_EQ(watcher->shown, 1);
    EXPECT_EQ(watcher->hidden, 1);
    EXPECT_EQ(watcher->renders, 3);
}

TEST(DrawScene, ABentModelIsFoundInTheFrameInWhichItAppears) {
    TestWorld world;
    SceneObject* figure = World::Create("Figure");
    SceneObject* hand = World::Create("Hand", figure);
    hand->SetPosition({0, 5, 0});
    figure->SetActive(false);
    auto* glove = figure->AddComponent<SkinnedMeshRenderer>();
    auto mesh = std::make_shared<Mesh>();
    mesh->boneNames = {"Hand"};
    glove->mesh = mesh;
    figure->SetActive(true);
    EXPECT_EQ(glove->WorldBounds().center, hand->Position());
}

TEST(DrawScene, MaterialsAreSharedUntilOneIsAskedForItsOwn) {
    TestWorld world;
    auto shared = std::make_shared<Material>("Unlit");
    auto* a = World::Create("A")->AddComponent<MeshRenderer>();
    auto* b = World::Create("B")->AddComponent<MeshRenderer>();
    a->SetSharedMaterials({shared, shared});
    b->SetSharedMaterial(shared);

    shared->Set("_Color", Color{1, 0, 0, 1});
    shared->Set("_NoSuchThing", 5);
    EXPECT_FALSE(shared->Has("_NoSuchThing"));
    EXPECT_EQ(shared->GetFloat("_NoSuchThing"), 0);
    shared->SetTiling("_MainTex", {2, 2}, {0.5f, 0});
    shared->Set("_MainTex", Texture::White());
    EXPECT_EQ(shared->TextureScale("_MainTex"), Vector2(2, 2));  // a new texture keeps the scale

    std::shared_ptr<Material> own = a->OwnMaterial(1);
    EXPECT_NE(own, shared);
    EXPECT_EQ(a->OwnMaterial(1), own);
    own->Set("_Color", Color{0, 1, 0, 1});
    EXPECT_EQ(b->SharedMaterial()->GetColor("_Color"), (Color{1, 0, 0, 1}));
    EXPECT_EQ(a->OwnMaterial(5), nullptr);

    LogCapture log;
    EXPECT_EQ(Shader::Find("NoSuchShader"), nullptr);
    EXPECT_TRUE(Material("NoSuchShader").Has("_Color"));  // the plain one
}

TEST(DrawScene, MissingPicturesShowThatTheyAre) {
    LogCapture log;
    std::shared_ptr<const Sprite> missing = Sprite::Find("NoSuchPicture");
    ASSERT_TRUE(missing->texture);
    Sprite::Find("NoSuchPicture");
    EXPECT_EQ(log.Lines(LogLevel::Error).size(), 1u);
    std::string problem;
    EXPECT_TRUE(Image::Decode("no picture at all", 100, &problem).IsEmpty());
    EXPECT_TRUE(Image::Decode(Image(200, 10).EncodePng(), 100, &problem).IsEmpty());
    EXPECT_NE(problem.find("too large"), problem.npos);
    EXPECT_EQ(Image::Decode(Image(20, 10, 0xFF336699).EncodePng()).At(3, 3).Bytes(), 0xFF336699);
}

TEST(DrawScene, ARibbonIsSeenWholeWhenItIsLow) {
    Sprite ribbon;
    ribbon.size = {160, 96};
    ribbon.border = {62, 0, 62, 0};
    Geometry2D shape;
    shape.AddSliced(ribbon, {0, 0, 248, 78}, Color::White());
    ASSERT_FALSE(shape.vertices.empty());
    for (const Vertex2D& corner : shape.vertices) EXPECT_EQ(corner.uv.y, corner.position.y / 78);
}

TEST(DrawScene, TrailsFollowFadeAndClear) {
    TestWorld world;
    auto* trail = World::Create("Ball")->AddComponent<TrailRenderer>();
    auto fly = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            trail->Owner().Translate({0, 0, 0.1f});
            world.Run(0.05, 0.05);
        }
    };
    fly(30);
    EXPECT_NEAR(trail->PlaceCount(), 20, 1);  // the places of the last second
    trail->time = 0;
    fly(1);
    EXPECT_EQ(trail->PlaceCount(), 0);
}

// The smooth line of a swipe turns back a little at its end if its last two points are the same. The band was twisted
// there, which looked like a scratch.
TEST(DrawScene, ABandThatTurnsBackIsFolded) {
    TestWorld world;
    const Camera* camera = World::Create("Camera")->AddComponent<Camera>();
    std::vector<RibbonPoint> points;
    for (float x : {0.0f, 1.0f, 1.1f, 1.0f}) points.push_back({{x, 0, 5}, 1, Color::White()});
    Geometry2D shape;
    AddRibbon(shape, points, *camera);
    ASSERT_EQ(shape.vertices.size(), 8u);
    for (size_t i = 0; i < 8; i += 2)
        EXPECT_NEAR(shape.vertices[i].position.y, shape.vertices[0].position.y, 1e-3f) << i / 2;
}

TEST(DrawScene, ParticlesAreTheSameAtTheSameTime) {
    TestWorld world;
    auto* sparks = World::Create("Sparks")->AddComponent<ParticleSystem>();
    sparks->speed = {1, 5};
    sparks->lifetime = 2;
    sparks->bursts = {{0, 5}};
    sparks->Simulate(1);
    ASSERT_NEAR(sparks->Particles().size(), 15, 1);
    Vector3 place = sparks->Particles()[3].position;
    sparks->Simulate(0.2f);
    sparks->Simulate(1);
    EXPECT_EQ(sparks->Particles()[3].position, place);
    world.Run(0.5);
    EXPECT_EQ(sparks->Particles()[3].position, place);  // it waits to be played

    sparks->looping = false;
    sparks->duration = 1;
    sparks->Clear();
    sparks->Stop();
    EXPECT_FALSE(sparks->IsPlaying());
    sparks->Play();
    world.Run(1.5);
    EXPECT_TRUE(sparks->IsPlaying());
    EXPECT_FALSE(sparks->IsEmitting());
    world.Run(2);
    EXPECT_FALSE(sparks->IsPlaying());
    EXPECT_TRUE(sparks->Particles().empty());
}

TEST(DrawScene, ParticlesDontLiveThroughAFrameOfDays) {
    TestWorld world;
    auto* sparks = World::Create("Sparks")->AddComponent<ParticleSystem>();
    sparks->unscaledTime = true;
    sparks->lifetime = 2;
    world.Run(1);
    const size_t before = sparks->Particles().size();
    world.Run(1e7, 1e7);
    EXPECT_NEAR(sparks->Particles().size(), before, 2);
}

}  // namespace engine
