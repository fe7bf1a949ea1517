// A slow device is noticed, and is given less to draw.
#include <gtest/gtest.h>

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Shader.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "stage/render/DevicePerformanceEvaluator.h"
#include "stage/render/FPSAnalyzer.h"
#include "stage/render/GraphicPerformanceManager.h"
#include "stage/render/PerformanceRendererToggle.h"
#include "stage/render/ScreenResolutionManager.h"

namespace {

using engine::World;
using Evaluator = DevicePerformanceEvaluator;

class PerformanceTest : public testing::Test {
protected:
    ~PerformanceTest() override { engine::Shader::SetLevel(3); }
    void StartTheGame() {
        if (device) device->DestroyNow();
        device = World::Create("Performance");
        device->SetActive(false);
        auto* evaluator = device->AddComponent<Evaluator>();
        evaluator->fpsAnalyzer = device->AddComponent<FPSAnalyzer>();
        evaluator->performanceGroups = 3;
        device->AddComponent<GraphicPerformanceManager>();
        device->SetActive(true);
    }
    int GroupAfterMatch(double fps) {
        Evaluator::SetEvaluation(true);
        world.Run(60, 1 / fps);
        Evaluator::SetEvaluation(false);
        return Evaluator::GetPerformanceGroup();
    }

    engine::TemporaryData data;  // the group is saved
    engine::TestWorld world;
    engine::Ref<engine::SceneObject> device;
};

TEST_F(PerformanceTest, FallsOnceInAMatchAndRisesInALaterRun) {
    StartTheGame();
    world.Run(30, 1.0 / 20);  // the menus don't count
    EXPECT_EQ(GroupAfterMatch(31), 3);
    EXPECT_EQ(GroupAfterMatch(20), 2);
    EXPECT_EQ(GroupAfterMatch(60), 2);
    EXPECT_EQ(GroupAfterMatch(20), 1);

    GraphicPerformanceManager::Instance()->OnStartGame();
    EXPECT_EQ(engine::Shader::Level(), 1);
    GraphicPerformanceManager::Instance()->OnSetupForOffGame(true);
    EXPECT_EQ(engine::Shader::Level(), 3);
    auto* ornament = World::Create("Ornament")->AddComponent<engine::MeshRenderer>();
    auto* toggle = ornament->Owner().AddComponent<PerformanceRendererToggle>();
    toggle->toggleMark = 0;
    toggle->OnEnable();
    EXPECT_FALSE(ornament->IsEnabled());

    StartTheGame();
    EXPECT_TRUE(Evaluator::GetIsWorstPerformance());
    EXPECT_EQ(GroupAfterMatch(60), 3);
    EXPECT_EQ(GroupAfterMatch(20), 2);
    EXPECT_EQ(GroupAfterMatch(60), 2);  // it has had its chance
}

TEST_F(PerformanceTest, OneSlowSecondIsNoChange) {
    auto* analyzer = World::Create("Analyzer")->AddComponent<FPSAnalyzer>();
    world.Run(7);
    world.Run(0.5, 1.0 / 15);
    world.Run(4);
    EXPECT_NEAR(analyzer->GetCurrentRefFps(), 60, 0.1f);
    world.Run(5, 1.0 / 30);
    using enum FPSAnalyzer::FpsVariation;
    EXPECT_EQ(analyzer->GetVariations(), (std::vector{Worsening, Steady}));
}

TEST_F(PerformanceTest, ResolutionIsCappedAndFallsInSteps) {
    World::Create("Resolution")->AddComponent<ScreenResolutionManager>()->maximumHeight = engine::Screen::Height() / 2;
    world.Run(3);
    EXPECT_EQ(engine::Screen::RenderScale(), 0.5f);
    world.Run(56, 1.0 / 20);
    EXPECT_EQ(engine::Screen::RenderScale(), 0.5f * 0.421875f);
}

}  // namespace
