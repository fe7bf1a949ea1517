// Any name loads a stadium, and each lighting replaces the last one completely.
#include <gtest/gtest.h>

#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "stage/lighting/LightingManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/UIFader.h"

namespace {

using engine::RenderSettings;
using engine::World;

class StageTest : public testing::Test {
protected:
    StageTest() { stage = World::Create("Stage")->AddComponent<StageGraphicManager>(); }
    engine::TestWorld world;
    StageGraphicManager* stage;
    int calls = 0;
};

TEST_F(StageTest, AnyNameLeadsToAStadium) {
    for (const char* name : {"Stage_02", "Stage_99", "main", "../main", "", "Stage_02/../main"}) {
        engine::LogCapture log;
        calls = 0;
        stage->LoadStage(name, true, false, false, [&] { ++calls; });
        world.Run(0.2);
        EXPECT_EQ(calls, 1) << name;
        ASSERT_TRUE(stage->IsLoaded() && stage->LoadedStage()->IsActive()) << name;
        EXPECT_EQ(stage->LoadedStage()->Name(), "Stage_02");
        EXPECT_EQ(log.Lines(engine::LogLevel::Error).empty(), std::string_view(name) == "Stage_02") << name;
        EXPECT_FALSE(World::IsSceneLoaded("main"));
        EXPECT_EQ(engine::Settings::Shared().GetText("LastStage"), "Stage_02");
    }
}

TEST_F(StageTest, TheNewestWishCounts) {
    stage->SetupIngameAmbientLight();
    stage->LoadStage("Stage_02", true, false, false, [&] { ++calls; });
    stage->LoadStage("Stage_02", false, false, false, [&] { ++calls; });
    EXPECT_EQ(calls, 0);  // it is still on its way
    world.Run(0.2);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(stage->LoadedStage()->IsActive());
    EXPECT_TRUE(RenderSettings::Current().ambientMode == engine::AmbientMode::Trilight);
    stage->SetStageActive(true);
    EXPECT_TRUE(stage->LoadedStage()->IsActive());

    stage->SetupOffgameAmbientLight();
    EXPECT_EQ(RenderSettings::Current().ambientMode, engine::AmbientMode::Flat);
    stage->SetupIngameAmbientLight();
    EXPECT_EQ(RenderSettings::Current().ambientMode, engine::AmbientMode::Trilight);
}

TEST_F(StageTest, TheScreenStaysDarkUntilItIsThere) {
    World::Create("Fader")->AddComponent<UIFader>();
    for (bool isLoaded : {false, true}) {
        UIFader::FadeToBlack(0);
        stage->LoadStage("Stage_02", true, true, false);
        EXPECT_EQ(UIFader::Alpha(), 1) << isLoaded;
        world.Run(1);
        EXPECT_EQ(UIFader::Alpha(), 0) << isLoaded;
    }
    UIFader::FadeToBlack(0);
    stage->SetStageActive(true);
    world.Run(1);
    EXPECT_EQ(UIFader::Alpha(), 0);
}

TEST_F(StageTest, AnInterruptedStadiumLeavesNothingBehind) {
    stage->LoadStage("Stage_02", true, false, false, [&] { ++calls; });
    stage->InterruptLoading();
    world.Run(0.2);
    EXPECT_EQ(calls, 0);
    EXPECT_FALSE(stage->IsLoaded() || World::IsSceneLoaded("Stage_02"));
    stage->LoadLastStage();
    world.Run(0.2);
    EXPECT_TRUE(stage->IsLoaded() && !stage->LoadedStage()->IsActive());
}

TEST_F(StageTest, ABoardThatIsHiddenWhileItRocksComesBackUpright) {
    engine::SceneObject* board = World::Clone("match/Board");
    const engine::SceneObject* face = board->FindBelow("Face");
    const engine::Vector3 rest = face->Position();
    board->Send("OnBallHit");
    world.Run(0.1);
    EXPECT_GT(Distance(face->Position(), rest), 0.1f);
    board->SetActive(false);
    board->SetActive(true);
    world.Run(0.1);
    EXPECT_EQ(face->Position(), rest);
}

TEST(LightingTest, LooksReplaceEachOther) {
    engine::TestWorld world;
    engine::SceneObject* sun = World::Create("Sun");
    sun->SetAngles({20, 30, 0});
    auto* light = sun->AddComponent<engine::Light>();
    auto* lighting = sun->AddComponent<LightingManager>();
    RenderSettings& scene = RenderSettings::Current();
    auto look = [&](LightStates state) {
        lighting->SetState(state);
        world.Run(2);
    };

    look(LightStates::Career);
    EXPECT_TRUE(scene.fog);
    EXPECT_FLOAT_EQ(light->intensity, 1.1f);
    look(LightStates::Bags);
    EXPECT_FALSE(scene.fog);
    EXPECT_EQ(light->shadows, engine::LightShadows::Soft);
    look(LightStates::None);
    EXPECT_EQ(light->shadows, engine::LightShadows::Off);
    EXPECT_FLOAT_EQ(light->shadowStrength, 0.252f);
    EXPECT_NEAR(sun->Angles().y, 30, 0.01f);

    lighting->SetState(LightStates::Scene3DLerp);
    TimeManager::Instance()->MasterSource()->Pause();
    world.Run(2);
    EXPECT_NEAR(sun->Angles().y, 30, 0.01f);  // it waits with the game
    TimeManager::Instance()->MasterSource()->Resume();
    world.Run(6, 0.3);  // coarse frames end at the same look
    EXPECT_NEAR(sun->Angles().y, 147, 0.01f);
    EXPECT_FLOAT_EQ(light->intensity, 1.45f);
    EXPECT_FLOAT_EQ(scene.ambientLight.r, 0.38f);
}

}  // namespace
