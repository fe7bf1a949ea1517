// What decides a save: the grid of the dives, the player's swipe, and the bot.
#include <algorithm>

#include "engine/device/DeviceProfile.h"
#include "engine/draw/effects/TrailRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "match/shooting/InputUtils.h"
#include "match/shooting/RefereeGoalkeeperData.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "tests/physics/KeeperTest.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

namespace {

using engine::Input;
using engine::Str;
using engine::Vector2;
using engine::Vector3;

TEST(KeeperGrid, ADiveReachesWhatIsNearItsCells) {
    engine::TestWorld world;
    engine::SceneObject& figure = *engine::World::Create("Keeper");
    GoalkeeperAnimation dive;
    dive.maxMovement = {0.5f, 0.3f};
    dive.minYMovment = -0.1f;
    dive.minAppVer = 3;
    dive.hitboxes = {{24, true, {{GKCellColumn::_3, GKCellRow::Mid, {}}}, {}},
                     {30, false, {{GKCellColumn::_4, GKCellRow::Top, {}}}, {}}};
    dive.hitboxes[0].Cover({1, 0.9f, 0.2f, 0.2f});
    auto reach = [&](Vector2 point, float seconds, int version = 3) {
        return dive.CheckCollision(GoalkeeperUtils::WorldToGrid(figure, point), true, seconds, false, version);
    };
    struct Case {
        Vector2 point;
        float seconds;
        Vector2 moved;
        bool mirrored, blocks;
    };
    for (const Case& c : {Case{{1.1f, 1}, 0.4f, {}, false, true},
                          {{-1.6f, 1.3f}, 0.4f, {-0.4f, 0.2f}, true, true},  // from the cell beside and above
                          {{0.3f, 1}, 0.4f, {-0.7f, 0}, false, false},
                          {{1.1f, 0.5f}, 0.4f, {0, -0.1f}, false, false},
                          {{1.1f, 1}, 0.8f, {}, false, false},
                          {{1.1f, 1}, 0, {}, false, false},
                          {{0.2f, 2.6f}, 0.4f, {0, 0.16f}, true, true}}) {
        SCOPED_TRACE(Str(c.point.x, " ", c.point.y, " in ", c.seconds));
        const auto found = reach(c.point, c.seconds);
        ASSERT_TRUE(found);
        EXPECT_NEAR(Distance(found->deltaMovement, c.moved), 0, 1e-4f);
        EXPECT_EQ(found->mirrored, c.mirrored);
        EXPECT_EQ(found->willBlock, c.blocks);
        EXPECT_TRUE(found->speed >= dive.minSpeed && found->speed <= dive.maxSpeed);
    }
    EXPECT_FALSE(reach({2.2f, 1}, 0.4f));
    EXPECT_FALSE(reach({0, 1.8f}, 0.4f)) << "the top row is nobody's neighbour";
    EXPECT_FALSE(reach({1.1f, 1}, 0.4f, 2));
}

TEST_F(KeeperTest, FramesAloneBringADiveToAPoint) {
    engine::Animator& animator = *keeper->GKGraphics->Get<engine::Animator>();
    const KeeperAnim& dive = *std::ranges::find(keeper->newAnimations, "SaveMid_Near", &KeeperAnim::clipName);
    const Vector3 point = keeper->GKGraphics->ToWorld({-1.5f, 1.4f, 0.4f});
    const KeeperAnim::Collider best = dive.ComputeBestCollider(point, 0.5f, animator);
    ASSERT_TRUE(best.bestFrame && best.bestFrame->isMain && best.isReverse);
    dive.Play(*keeper, animator, best.bestDisplace, *best.bestFrame, 0.5f, true, true);
    world.Run(0.5);
    EXPECT_LT(Distance(keeper->GKGraphics->FindBelow("LeftFingers")->Position(), point), 0.25f);
    world.Run(0.5);
    EXPECT_FLOAT_EQ(keeper->GKGraphics->Position().y, 0);
}

// --- The player

TEST_F(KeeperTest, ASwipeMustPointAtTheBallAndComeInTime) {
    Face(true);
    UIManager::Get()->GoToPage("IngamePage");
    UIIngamePage& page = *UIRoot::Instance()->IngamePage;
    struct Case {
        Vector2 ball, swipe;
        float lead;
        int gloves;
        bool saves, isTold;
    };
    for (const Case& c : {Case{{2.5f, 1.2f}, {1, 1.2f}, 0.4f, 1, true, false},
                          {{2.5f, 1.2f}, {-1, 1.2f}, 0.4f, 1, false, false},
                          {{2.5f, 1.2f}, {1, 1.2f}, 0.62f, 1, false, true},
                          {{2.5f, 1.2f}, {1, 1.2f}, 0.62f, 2, true, false},
                          {{2.5f, 1.2f}, {1, 1.2f}, 0.21f, 1, false, true},
                          {{2.5f, 1.2f}, {1, 1.2f}, 0.21f, 3, true, false},
                          {{2.5f, 1.2f}, {1, 1.2f}, 0.21f, 7, false, true},
                          {{-2.5f, 2}, {-1, 1.3f}, 0.4f, 1, false, false},     // too flat
                          {{-2.5f, 0}, {-0.3f, 1.6f}, 0.4f, 1, false, false},  // too steep
                          {{-2.5f, 0}, {-1, 1.3f}, 0.68f, 1, true, false},
                          {{0.5f, 1}, {-1, 0}, 0.7f, 1, true, false},  // straight at him, any will do
                          {{2, 2.9f}, {2, 2.9f}, 0.4f, 1, false, false},
                          {{2, 2.9f}, {2, 2.9f}, 0.9f, 1, false, false}}) {
        SCOPED_TRACE(Str(c.ball.x, " ", c.ball.y, " swiped to ", c.swipe.x, " ", c.swipe.y, ", ", c.lead, " s before"));
        page.HideNotices();
        keeper->glovesSkill = c.gloves;
        Shoot({c.ball});
        WaitUntilBeforeBall(c.lead);
        SwipeTo(keeper->GKGraphics->ToWorld(c.swipe));
        EXPECT_FALSE(page.GeneralNotice->IsActiveSelf()) << "not before the ball is there";
        EXPECT_EQ(RefereeGoalkeeperData::LastRefereeGKData->ballETA, keeper->ballETA);
        const Seen seen = Watch();
        EXPECT_EQ(ball->gkCollided, c.saves);
        EXPECT_EQ(page.GeneralNotice->IsActiveSelf(), c.isTold);
        EXPECT_GT(seen.before, c.saves ? -0.1f : 0.02f) << Dive();
    }
}

TEST_F(KeeperTest, AMousesSwipeEndsWhenItsWayIsClearAndIsJudgedByItsBeginning) {
    UIManager::Get()->GoToPage("IngamePage");
    GoalkeeperInputs& inputs = *Data().goalkeeperInputs;
    inputs.EnableInputs();
    engine::DeviceProfile::Current().swipePace = engine::DeviceProfile::kMousePace;
    Vector2 point = {100, 400};
    Input::Press(0, point);
    world.Run(0.5);
    for (int frame = 0; frame < 10; ++frame, Frame()) Input::Move(0, point += {10, 0});
    Input::Release(0, point);
    Frame();
    engine::DeviceProfile::Current().swipePace = 1;
    EXPECT_NEAR(Distance(inputs.lastTouch.startPostion, inputs.lastTouch.endPosition), 45, 6);
    EXPECT_NEAR(inputs.lastTouch.allowance, 0.07f, 0.02f);

    Face(true);
    for (auto [lead, allowance, saves] :
         {std::tuple(0.18f, 0.0f, false), {0.18f, 0.075f, true}, {0.08f, 0.2f, false}}) {
        Shoot({{2.5f, 1.2f}});
        WaitUntilBeforeBall(lead);
        SwipeTo(keeper->GKGraphics->ToWorld({1, 1.2f}), allowance);
        Watch();
        EXPECT_EQ(ball->gkCollided, saves) << lead << " s before";
    }
}

TEST_F(KeeperTest, AFingersSwipeMayComeLaterWhenFramesAreLong) {
    UIManager::Get()->GoToPage("IngamePage");
    GoalkeeperInputs& inputs = *Data().goalkeeperInputs;
    for (auto [frame, allowance] : {std::pair(1.0 / 60, 0.0f), std::pair(0.06, 0.043f)}) {
        inputs.EnableInputs();
        Input::Press(0, {100, 400});
        Input::Move(0, {200, 400});
        Input::Release(0, {200, 400});
        world.Run(4 * frame, frame);
        EXPECT_NEAR(inputs.lastTouch.allowance, allowance, 0.001f);
        EXPECT_LT(inputs.lastTouch.duration, 0.1f);  // it doesn't wait for one more long frame
    }
}

TEST_F(KeeperTest, ThePlayersKeeperSavesByHimselfWhatComesAtHim) {
    Face(true);
    for (auto [point, saves] : {std::pair(Vector2(0.6f, 1.3f), true), std::pair(Vector2(-0.3f, 0), true),
                                std::pair(Vector2(1, 1), false), std::pair(Vector2(0, 2), false)}) {
        Shoot({point});
        WaitUntilBeforeBall(0.26f);
        EXPECT_FALSE(keeper->CheckAutoPlunge(Match(), Data()));
        WaitUntilBeforeBall(0.22f);
        ASSERT_EQ(keeper->CheckAutoPlunge(Match(), Data()), saves);
        if (saves) ExpectSave(Watch());
    }
    EXPECT_TRUE(RefereeGoalkeeperData::LastRefereeGKData->autoOrnullPlunge);
}

TEST_F(KeeperTest, ASwipeIsOneShortFlickOfTheFirstFinger) {
    UIManager::Get()->GoToPage("IngamePage");
    Match().QuitGame(true);
    GoalkeeperInputs& inputs = *Data().goalkeeperInputs;
    inputs.EnableInputs();
    auto flick = [&](int finger, float pixelsInAFrame) {
        inputs.lastTouch = {};
        Vector2 point = {100, 400};
        Input::Press(finger, point);
        for (int frame = 0; frame < 20; ++frame) {
            Frame();
            Input::Move(finger, point += {pixelsInAFrame, 0});
        }
        Input::Release(finger, point);
        world.Run(0.05);
        return inputs.lastTouch.length * InputUtils::unitsToScreen();
    };
    EXPECT_NEAR(flick(0, 10), 50, 0.01f);  // cut off
    EXPECT_EQ(flick(0, 0), 0);
    EXPECT_EQ(flick(1, 10), 0);

    // A finger that is lifted behind a popup is forgotten.
    Input::Press(0, {300, 300});
    Frame();
    UIManager::Get()->PushPopup("InputBlockingPopup");
    Input::Release(0, {400, 300});
    world.Run(0.1);
    UIManager::Get()->PopPopup();
    world.Run(1);
    EXPECT_EQ(inputs.lastTouch.length, 0);
    EXPECT_NEAR(flick(0, 10), 50, 0.01f);

    // Its trail also goes while the game's clock is stopped, as in the lesson until the player swipes the right way.
    engine::Time::SetScale(0);
    flick(0, 10);
    EXPECT_GT(inputs.touchTrail->PlaceCount(), 1);
    world.Run(0.6);
    EXPECT_LE(inputs.touchTrail->PlaceCount(), 1);
    engine::Time::SetScale(1);

    // So does the trail of a swipe during which the keeper saves by himself.
    Input::Press(0, {100, 400});
    for (float x : {150, 200}) {
        Frame();
        Input::Move(0, {x, 400});
    }
    Frame();
    EXPECT_GT(inputs.touchTrail->PlaceCount(), 1);
    inputs.DisableInputs();
    world.Run(0.6);
    EXPECT_LE(inputs.touchTrail->PlaceCount(), 1);
}

// --- The bot

TEST_F(KeeperTest, TheBotWeighsEffortAgainstItsSkillAndItsRun) {
    GoalkeeperAI& bot = *Data().otherGoalkeeperAI;
    PlayerStats& stats = Data().otherBallPhysics->playerStats;
    struct Case {
        AISkillLevel level;
        float saveChance;
        Vector2 point;
        std::string outcomes;  // saved, conceded, or not counted
    };
    using enum AISkillLevel;
    for (const Case& c : {Case{very_easy, 200, {1, 1}, "sscssc"},  // no more than two in a row
                          {very_easy, 200, {3.4f, 2.1f}, "ccc"},   // too good for him
                          {medium, 200, {3.4f, 2.1f}, "scsc"},     // he isn't lucky twice
                          {medium, -1, {1, 1}, "cccsc"},           // he saves after three easy goals
                          {hard, -1, {1, 1}, "ssssssc"},
                          {ultra_hard, 200, {1, 2.5f}, "--"},
                          {ultra_hard, 200, {4.1f, 1}, "--"}}) {
        bot.skillLevel = c.level;
        bot.InitGoalkeeperAI();
        bot.baseSaveChance = c.saveChance;
        stats = {};
        std::string outcomes;
        while (outcomes.size() < c.outcomes.size()) {
            const int conceded = stats.unSavedCount;
            Shoot({c.point, 0.9f});
            bot.PreparePlunge(Data());
            outcomes += keeper->willBlock ? 's' : stats.unSavedCount > conceded ? 'c' : '-';
        }
        EXPECT_EQ(outcomes, c.outcomes) << engine::NameOf(c.level);
    }
}

TEST_F(KeeperTest, TheBotWaitsForItsTimeAndItsReplays) {
    GoalkeeperAI& bot = *Data().otherGoalkeeperAI;
    Shoot({{2, 1}});
    bot.PreparePlunge(Data());
    EXPECT_FALSE(bot.ShouldPlunge(Data()));
    bot.replaysToShow = 1;
    WaitUntilBeforeBall(0);
    EXPECT_FALSE(bot.ShouldPlunge(Data()));
    ++bot.replayShowCount;
    EXPECT_TRUE(bot.ShouldPlunge(Data()));
    ball->wallCollided = true;
    EXPECT_FALSE(bot.ShouldPlunge(Data()));
}

}  // namespace
