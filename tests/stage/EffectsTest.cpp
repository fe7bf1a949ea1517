// Small components that decorate scenes.
#include <gtest/gtest.h>

#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Gradient.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UIImage.h"
#include "stage/animation/DynamicAnimatorSyncher.h"
#include "stage/animation/FlagRisingStar.h"
#include "stage/animation/FlagSwapper.h"
#include "stage/effects/CustomParticlePrewarm.h"
#include "stage/effects/CyberMondaySFX.h"
#include "stage/effects/DiapasonEffect.h"
#include "stage/effects/EffectsManager.h"
#include "stage/effects/ParticleCameraRatioFitter.h"
#include "stage/effects/ParticleSystemDisabler.h"
#include "stage/effects/TexShiftManager.h"
#include "stage/helpers/AnimateTiledTexture.h"
#include "stage/helpers/HierarchyHelpers.h"
#include "stage/helpers/MeshColor.h"
#include "stage/helpers/OnRendererBoundsChanged.h"
#include "stage/helpers/ScrollingUVs.h"
#include "stage/helpers/SortingOrders.h"
#include "stage/render/CullingFixCamera.h"
#include "stage/render/MeshRendererDeactivator.h"
#include "stage/render/MotionBlur.h"
#include "ui/layout/UIRatioAdapter.h"

namespace {

using namespace engine;

class EffectsTest : public testing::Test {
protected:
    EffectsTest() { TimeManager::Instance(); }

    // Sets its fields before it is created, as a scene does.
    template <class T>
    T* Add(SceneObject& object, const std::function<void(T&)>& setUp = [](T&) {}) {
        object.SetActive(false);
        T* component = object.AddComponent<T>();
        setUp(*component);
        object.SetActive(true);
        return component;
    }
    template <class T>
    static T* Make() {
        return World::Create("Thing")->AddComponent<T>();
    }
    static MeshRenderer* Box(const Vector3& position = {}) {
        auto* box = Make<MeshRenderer>();
        box->mesh = Mesh::Box();
        box->SetSharedMaterial(std::make_shared<Material>("Unlit"));
        box->Owner().SetPosition(position);
        return box;
    }
    static Vector2 Offset(const MeshRenderer* box) { return box->SharedMaterial()->TextureOffset("_MainTex"); }

    TestWorld world;
};

TEST_F(EffectsTest, TexturesMove) {
    MeshRenderer *stepped = Box(), *tiled = Box(), *scrolled = Box();
    TexShiftManager::Instance()->AddMaterial(stepped->SharedMaterial(), 0.5f, {0.75f, 0}, false);
    tiled->Owner().AddComponent<AnimateTiledTexture>()->fps = 2;
    scrolled->Owner().AddComponent<ScrollingUVs>();
    world.Run(1.25);
    EXPECT_EQ(Offset(stepped), Vector2(0.5f, 0));
    EXPECT_EQ(Offset(tiled), Vector2(0, 0.5f));
    EXPECT_NEAR(Offset(scrolled).x, 0.75f, 0.04f);  // on its way back
    TexShiftManager::Instance()->RemoveMaterial(stepped->SharedMaterial());
    world.Run(1);
    EXPECT_EQ(Offset(stepped), Vector2());
}

TEST_F(EffectsTest, HelpersArrangeWhatTheyAreOn) {
    MeshRenderer* box = Box({1, 2, 3});
    SceneObject &object = box->Owner(), *shadow = World::Create("Shadow");
    Add<AddPrefabChild>(object, [&](auto& helper) { helper.Prefab = &Make<PTFPoint>()->Owner(); });
    shadow->AddComponent<ChildToTransform>()->parent = &object;
    object.AddComponent<ProjectedShadow>()->receiver = shadow;
    object.AddComponent<MeshColor>()->color = Color::Black();
    object.AddComponent<MeshSortingOrder>()->SortingOrder = 4;
    int changes = 0;
    object.AddComponent<OnRendererBoundsChanged>()->onChangeEvent.Add([&](const Bounds&) { ++changes; });
    Make<Camera>();
    object.SetLayer(3);
    object.SetLocalScale(Vector3::One() * 2);
    world.Run(0.1);
    object.AddComponent<AutoLayerChilds>()->AutoLayer();
    EXPECT_EQ(object.ChildCount(), 2);
    EXPECT_LT(Distance(shadow->Position(), {1, 0, 3}), 0.001f);
    EXPECT_EQ(shadow->Layer(), 3);
    EXPECT_EQ(box->sortingOrder, 4);
    EXPECT_TRUE(box->properties.Find("_TintColor"));
    EXPECT_EQ(changes, 1);
}

TEST_F(EffectsTest, RenderersAreSortedAndSwitchedInGroups) {
    MeshRenderer *front = Box(), *back = Box();
    auto* sparks = Make<ParticleSystem>();
    Add<CustomOrderInLayer>(front->Owner(), [](auto& order) { order.orderInLayer = 2; });
    sparks->Owner().AddComponent<ParticleFXSortingOrder>()->NewSortingOrder = 5;
    auto* views = Make<MeshRendererDeactivator>();
    views->Groups = {{{front}}, {{back}}};
    for (int group : {-1, 1, 2}) views->DeactivateSet(group);
    world.Run(0.1);
    EXPECT_EQ(front->sortingOrder, 2);
    EXPECT_EQ(sparks->sortingOrder, 5);
    EXPECT_TRUE(front->IsEnabled() && !back->IsEnabled());
}

TEST_F(EffectsTest, ScenesMayCarryMarkers) {
    for (const char* marker :
         {"AutoMergeMeshes", "AutoMergeMeshesSettings", "AutoPrefab", "AutoPrefabSettings", "BallCamera"})
        EXPECT_TRUE(TypeInfo::Find(marker)) << marker;
}

TEST_F(EffectsTest, ABoxBeyondTheViewsCornersIsCulled) {
    Make<CullingFixCamera>()->Owner().Get<Camera>()->farPlane = 10;
    const struct {
        Vector3 place, size;
        bool isSeen;
    } cases[] = {{{0, 0, 5}, {1, 1, 1}, true},
                 {{0, 0, -5}, {1, 1, 1}, false},
                 {{}, {99, 99, 99}, true},
                 {{9, 0, 30}, {2, 2, 50}, false}};
    for (const auto& [place, size, isSeen] : cases) {
        MeshRenderer* box = Box(place);
        box->Owner().SetLocalScale(size);
        box->Owner().AddComponent<CullingFix>();
        world.Run(0.05);
        EXPECT_EQ(box->IsEnabled(), isSeen) << place.z;
    }
}

TEST_F(EffectsTest, OnlyAMovingCameraBlurs) {
    if (!GraphicsDevice::OpenOffscreen()) GTEST_SKIP() << "no graphics device";
    Box({0, 0, 3});
    MotionBlur* blur = Make<MotionBlur>();
    Camera& camera = *blur->Get<Camera>();
    camera.target = std::make_shared<RenderTexture>(64, 64, true);
    camera.clear = CameraClear::Color;
    camera.background = Color::Black();
    auto grayAfterMoving = [&](float way) {
        blur->OnFixedStep();
        camera.Owner().Translate({way, 0, 0});
        blur->OnFixedStep();
        camera.Render();
        const Image picture = camera.target->Read();
        int gray = 0;
        for (int x = 0; x < 64; ++x) gray += picture.At(x, 32).r > 0.1f && picture.At(x, 32).r < 0.9f;
        return gray;
    };
    EXPECT_EQ(grayAfterMoving(0), 0);
    EXPECT_GT(grayAfterMoving(0.2f), 3);
    blur->noBlurMask = {};
    EXPECT_EQ(grayAfterMoving(-0.2f), 0);
}

TEST_F(EffectsTest, CachedEffectsAreUsedAgainAndOthersGo) {
    auto* effects = Add<EffectsManager>(*World::Create("Effects"), [](EffectsManager& manager) {
        manager.Effects = {{World::Create("Dust"), true, 1}, {World::Create("Wave"), false, 1}};
    });
    EXPECT_FALSE(effects->AddEffect("Unknown", {}));
    effects->AddStealFX({});
    const Ref<SceneObject> dust = effects->AddEffect("Dust", {}), wave = effects->AddEffect("Wave", {});
    EXPECT_NE(effects->AddEffect("Dust", {}), dust.Get());
    world.Run(1.2);
    EXPECT_FALSE(wave);
    EXPECT_EQ(effects->AddEffect("Dust", {}), dust.Get());
    EXPECT_EQ(effects->GetTotalCachedEffectsCount(), 2);
}

TEST_F(EffectsTest, ParticlesArePrewarmedAndComeInBursts) {
    auto* particles = Make<ParticleSystem>();
    particles->SetEmission(false);
    Add<CustomParticlePrewarm>(particles->Owner(),
                               [](auto& prewarm) { prewarm.modulesConfigOnPrewarm = {{0, true}, {99, true}}; });
    EXPECT_GT(particles->Particles().size(), 5u);
    EXPECT_FALSE(particles->HasModule(ParticleModule::Emission));

    Add<CyberMondaySFX>(*World::Create("Bursts"), [&](auto& bursts) { bursts.particleSystemArray = {particles}; });
    for (const auto& [seconds, most] : {std::pair(0.2, 0), {0.1, 1000}, {1.9, 1000}, {0.2, 0}}) {
        world.Run(seconds);
        EXPECT_EQ(particles->maxParticles, most);
    }
    particles->Owner().AddComponent<ParticleSystemDisabler>();
    particles->Owner().Send("OnBecameVisible");
    EXPECT_TRUE(particles->IsEmitting());
}

TEST_F(EffectsTest, AShakeEndsWhereItBegan) {
    auto* fork = Make<DiapasonEffect>();
    fork->Owner().SetPosition({1, 2, 3});
    fork->EndShake();
    for (int again = 0; again < 2; ++again) {
        fork->Shake(1);
        world.Run(0.1);
        EXPECT_NE(fork->Owner().Position().y, 2);
    }
    world.Run(2);
    EXPECT_EQ(fork->Owner().Position(), Vector3(1, 2, 3));
}

TEST_F(EffectsTest, ACameraFitsBetweenHeaderAndFooter) {
    auto* canvas = Make<Canvas>();
    auto* fitter = Make<ParticleCameraRatioFitter>();
    fitter->uiRatioReference = World::Create("Safe", &canvas->Owner())->AddComponent<UIRatioAdapter>();
    fitter->Fit();
    const float height = canvas->Get<RectTransform>()->Height();
    EXPECT_NEAR(fitter->Get<Camera>()->viewport.y * height, 86, 0.01f);
    EXPECT_NEAR(fitter->Get<Camera>()->viewport.Top() * height, height - 64, 0.01f);
}

TEST_F(EffectsTest, FlagsTakeTurnsAndColours) {
    const std::vector<std::string> names = Sprite::NamesIn("flags");
    const std::vector<std::shared_ptr<const Sprite>> flags = {Sprite::Find(names[0]), Sprite::Find(names[1]),
                                                              Sprite::Find(names[2])};
    auto* swapper = Add<FlagSwapper>(*World::Create("Flags"), [&](auto& strip) {
        strip.FlagA = Make<UIImage>();
        strip.FlagB = Make<UIImage>();
        strip.allFlags = flags;
        strip.autoStart = true;
    });
    for (size_t turn = 0; turn < 3; ++turn, world.Run(2.6)) {
        EXPECT_EQ(swapper->FlagA->GetSprite(), flags[turn]);
        EXPECT_EQ(swapper->FlagB->GetSprite(), flags[(turn + 1) % 3]);
    }

    auto* star = Add<FlagRisingStar>(*World::Create("Star"), [](auto& rising) {
        rising.flagsDatabase = Make<FlagsDatabaseSO>();
        rising.flagsDatabase->nations = {{"GB, uk", {}}};
        rising.flagsDatabase->fallback.left = Color::Black();
        rising.gradients.left = Make<Gradient>();
    });
    EXPECT_EQ(star->gradients.left->StartColor, Color::Black());
    EXPECT_TRUE(star->GetFlagDataById("gb") && star->GetFlagDataById("UK"));
    EXPECT_FALSE(star->GetFlagDataById("g"));
}

TEST_F(EffectsTest, AnAnimatorMirrorsOrPlaysItsDefaultOnce) {
    Animator* master = World::Clone("match/Footballer")->AddComponent<Animator>();
    Animator* slave = World::Clone("match/Footballer")->AddComponent<Animator>();
    for (Animator* animator : {master, slave}) animator->SetMachine(StateMachine::Find("Keeper"));
    auto* syncher = slave->Owner().AddComponent<DynamicAnimatorSyncher>();
    syncher->masterAnimator = master;
    syncher->masterToSlaveLayers = {{0, 0, "Idle", {"SaveHigh_Near_02"}}};
    master->Play("Idle_02");
    world.Run(0.3);
    EXPECT_TRUE(slave->Current().Is("Idle"));
    EXPECT_GT(slave->Current().time * slave->Current().length, 0.2f);
    master->Play("SaveHigh_Near_02", 0, 0.2f);
    world.Run(0.05);
    EXPECT_TRUE(slave->Current().Is("SaveHigh_Near_02"));
    EXPECT_NEAR(slave->Current().time, master->Current().time, 0.001f);
}

}  // namespace
