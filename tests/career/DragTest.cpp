#include <gtest/gtest.h>

#include "career/map/QuantizedDragMovementHandler.h"
#include "core/TimeManager.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"

namespace {

using Handler = QuantizedDragMovementHandler;

// Stops at 0, 100, 200 and 300, with the ids 1 to 4. The map can be dragged 50 beyond each end, against resistance.
class MapDrag : public testing::Test {
protected:
    void SetUp() override {
        engine::Input::Clear();
        TimeManager::Instance();
        std::vector<Handler::KeyPositionDefinition> keys;
        for (float at : {-50.0f, 0.0f, 100.0f, 200.0f, 300.0f, 350.0f})
            keys.push_back({.id = static_cast<int>(keys.size()),
                            .dragPosition = at,
                            .type = at < 0 || at > 300 ? Handler::Kind::Secondary : Handler::Kind::Primary,
                            .worldPosition = {0, 0, at}});
        drag->ConfigureViaPositionDefinitions(keys);
        drag->Initialize(true);
    }

    // Drags down the screen by `units`, of which the first 5 only start the drag. The finger stays down.
    void Pull(float units, int frames) {
        const float height = engine::Screen::Size().y;
        finger = {100, height / 2};
        engine::Input::Press(0, finger);
        for (int frame = 0; frame < frames; ++frame) {
            world.Run(1.0 / 60);
            finger.y -= units / drag->scrollSpeed * height / static_cast<float>(frames);
            engine::Input::Move(0, finger);
        }
        world.Run(1.0 / 60);
    }
    void LetGo(double after, double thenRun) {
        if (after > 0) world.Run(after);
        engine::Input::Release(0, finger);
        world.Run(thenRun);
    }

    engine::TestWorld world;
    Handler* drag = engine::World::Create("Map")->AddComponent<Handler>();
    engine::Vector2 finger;
};

}  // namespace

TEST_F(MapDrag, EachNotchOfTheWheelIsAStop) {
    for (auto [notches, end] : {std::pair{1.0f, 100}, {0.5f, 100}, {0.5f, 200}, {-2.0f, 0}, {-1.0f, 0}}) {
        engine::Input::TurnWheel(notches);
        world.Run(3);
        EXPECT_EQ(drag->GetDragPosition(), end);
    }
}

TEST_F(MapDrag, AQuarterOfTheWayOrAFlingReachesTheNextStop) {
    struct Case {
        float units;
        bool rests;
        float end;
    };
    for (auto [units, rests, end] : {Case{24, true, 100},
                                     {38, true, 200},
                                     {-24, true, 100},
                                     {-38, true, 0},
                                     {12, false, 200},
                                     {-12, false, 0},
                                     {4, false, 100}}) {
        drag->SetKeyPosition(2, true);
        Pull(units, 30);
        LetGo(rests ? 0.2 : 0, 1.2);
        EXPECT_EQ(drag->GetAbsolutePosition().z, end) << units;
    }
}

TEST_F(MapDrag, AFlickThatASlowMachineSeesInOneFrameIsAFling) {
    const float height = engine::Screen::Size().y;
    constexpr double kFrame = 1.0 / 20;
    drag->flingSpeed = 40;
    for (auto [rest, trembles] : {std::pair{0.0, false}, {1.0, false}, {1.0, true}}) {
        drag->SetKeyPosition(1, true);
        engine::Input::Press(0, {100, height / 2}, 7);
        world.Run(rest, kFrame);
        if (trembles) engine::Input::Move(0, {101, height / 2}, 7 + rest);
        if (trembles) world.Run(0, kFrame);
        for (int i = 1; i <= 6; ++i)
            engine::Input::Move(0, {100, height * (0.5f - 0.02f * static_cast<float>(i))}, 7 + rest + i * kFrame / 6);
        engine::Input::Release(0, {100, height * 0.38f}, 7 + rest + kFrame);
        world.Run(1, kFrame);
        EXPECT_EQ(drag->GetDragPosition(), 100) << "after " << rest << " seconds on the spot, trembling: " << trembles;
    }
}

// The swipe is a sixth faster than a fling must be, and too short to reach the next stop without one.
TEST_F(MapDrag, AFlingIsOneAtEachFrameRate) {
    const float height = engine::Screen::Size().y;
    drag->flingSpeed = 40;
    for (int framesPerSecond : {60, 30, 20, 15}) {
        drag->SetKeyPosition(1, true);
        const double frame = 1.0 / framesPerSecond;
        double drawn = 0;
        engine::Input::Press(0, {100, height / 2}, 0);
        for (double time = 0.01; time < 0.3; time += 0.01) {
            for (; drawn + frame < time; drawn += frame) world.Run(0, frame);
            finger = {100, height * (0.5f - 0.27f * static_cast<float>(time))};
            engine::Input::Move(0, finger, time);
        }
        engine::Input::Release(0, finger, 0.3);
        world.Run(1, frame);
        EXPECT_EQ(drag->GetDragPosition(), 100) << framesPerSecond;
    }
}

TEST_F(MapDrag, ASecondFlingGoesOneStopFurther) {
    for (int fling = 0; fling < 2; ++fling) {
        Pull(20, 6);
        LetGo(0, 0.05);
    }
    world.Run(1);
    EXPECT_EQ(drag->GetDragPosition(), 200);
}

TEST_F(MapDrag, TheEndsResistAndDisabledStopsAreOutOfReach) {
    drag->SetKeyPositionEnable(4, false);
    drag->SetKeyPositionEnable(5, false);
    drag->SetKeyPositionType(3, Handler::Kind::Secondary);
    drag->RecomputeMinAndMaxDrags(true);
    drag->SetKeyPosition(2, true);
    Pull(85, 30);
    EXPECT_GT(drag->GetDragPosition(), 140);
    EXPECT_LT(drag->GetDragPosition(), 165);
    LetGo(0, 1.2);
    EXPECT_EQ(drag->GetDragPosition(), 100);
}

TEST_F(MapDrag, AnAnimationTellsWhetherADragHasCutItShort) {
    std::vector<std::pair<int, bool>> ends;
    drag->OnAnimationEnded.Add([&](int id, bool hasFinished) { ends.emplace_back(id, hasFinished); });
    EXPECT_FALSE(drag->AnimateToKeyPosition(6, 99, true, {}, Handler::Ease::Linear));
    drag->AnimateToKeyPosition(7, 2, false, 0.5f, Handler::Ease::Bounce);
    world.Run(0.6);
    drag->AnimateToKeyPosition(8, 4, false, 5.0f, Handler::Ease::Linear);
    Pull(20, 10);
    EXPECT_FALSE(drag->SetKeyPosition(1, false));
    LetGo(0, 0.1);
    EXPECT_EQ(ends, (std::vector<std::pair<int, bool>>{{7, true}, {8, false}}));
}

TEST_F(MapDrag, HandlesBendTheWay) {
    const Handler::HandleDefinition aside{Handler::HandleComputeType::Manual, {8, 0, 0}};
    drag->ConfigureViaPositionDefinitions(
        {{.id = 1, .dragPosition = 10, .worldPosition = {0, 0, 10}, .previousHandle = aside}, {.nextHandle = aside}});
    drag->Initialize(false);
    drag->SetNormalizedPosition(0.5f, false);
    world.Run(0.02);
    EXPECT_EQ(drag->GetAbsolutePosition(), (engine::Vector3{6, 0, 5}));
}
