// Targets come up where they may, are hit once by each player, burst, and make room for others.
#include <gtest/gtest.h>

#include <set>

#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "engine/base/Log.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/BrokenTarget.h"
#include "physics/targets/Bullseye.h"
#include "physics/targets/TargetsManager.h"
#include "protocol/position.h"

namespace {

using engine::Vector2;
using engine::Vector3;
using engine::World;

class TargetsTest : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(World::LoadSceneNow("main"));
        match = GameplayManager::Get();
        targets = TargetsManager::Get();
        match->StartGame(GameType::Targets, GameStartFlags::Practice, TierData());
        world.Run(0.1);
    }
    StateData& Data() { return match->GetStateData(); }
    void Start(int seed, bool moving = false) {
        Data().randomSeed = seed;
        Data().useMovingTargets = moving;
        targets->OnStartGame(Data());
        world.Run(0.1);
    }
    TargetBase& Show(TargetType type, Vector2 start = {0, 0.5f}, Vector2 end = {0, 0.5f}, float speed = 0) {
        TargetSetup setup;
        setup.id = 100 + made++;
        setup.spawnTime = match->GetMatchTime();
        setup.type = type;
        setup.start = start;
        setup.end = end;
        setup.speed = speed;
        return *targets->showTarget(setup);
    }
    bool Hit(TargetBase& target, const Vector3& offset = {}, int player = 0) {
        const Vector3 velocity = {0, 1, -20};
        auto* collider = target.Owner().GetBelow<engine::Collider>();
        Vector3 point = target.Owner().Position() + offset;
        return collider->Owner().Tag() == "AngleTarget"
                   ? targets->OnAngleTargetTrigger(player, *collider, point, velocity, hit)
                   : targets->OnTargetTrigger(player, *collider, point, velocity, hit);
    }
    std::string Describe() {
        std::string text;
        for (const TargetBase* target : targets->GetActiveTargets())
            text += engine::Str(target->uniqueId, " ", engine::NameOf(target->targetType), " ", target->cellColumn, ",",
                                target->cellRow, " +", target->moveDistance, ",", target->moveYDistance, "; ");
        return text;
    }

    engine::TestWorld world;
    engine::LogCapture log;
    GameplayManager* match = nullptr;
    TargetsManager* targets = nullptr;
    TargetHit hit;
    int made = 0;
};

TEST_F(TargetsTest, StandApartWhateverTheSeed) {
    std::set<std::string> seen;
    for (int seed = 0; seed < 60; ++seed) {
        Start(seed, true);
        std::string first = Describe();
        seen.insert(first);
        for (int hits = 0; hits < 6; ++hits) {
            std::vector<TargetBase*> all = targets->GetActiveTargets();
            ASSERT_GE(all.size(), 3u) << first;
            for (size_t i = 0; i < all.size(); ++i) {
                int column = all[i]->cellColumn;
                if (all[i]->targetType == TargetType::TopLeftAngle) {
                    EXPECT_EQ(column, 4);
                }
                if (all[i]->targetType == TargetType::TopRightAngle) {
                    EXPECT_EQ(column, 0);
                }
                EXPECT_LE(all[i]->moveDistance, 2);
                for (size_t k = 0; k < i; ++k)
                    for (float later = 0; later < 12; later += 0.5f) {
                        float time = match->GetMatchTime() + later;
                        EXPECT_GT(Distance(all[i]->GetFutureWorldPosition(time), all[k]->GetFutureWorldPosition(time)),
                                  1)
                            << Describe();
                    }
            }
            EXPECT_TRUE(Hit(*all[static_cast<size_t>(hits) % all.size()]));
            world.Run(0.4);
        }
        std::string last = Describe();
        if (seed % 20 != 0) continue;
        Start(seed, true);
        EXPECT_EQ(Describe(), first);
    }
    EXPECT_GT(seen.size(), 50u);
}

TEST_F(TargetsTest, NoneComesUpBehindTheWall) {
    targets->addWallBlock(static_cast<int>(WallPosition::Center));
    for (TargetBase* target : targets->GetActiveTargets()) targets->FreeTargetById(target->uniqueId);
    world.Run(1);
    std::vector<TargetBase*> all = targets->GetActiveTargets();
    EXPECT_FALSE(all.empty());
    for (const TargetBase* target : all) EXPECT_TRUE(target->cellColumn > 0 && target->cellColumn < 4) << Describe();
}

TEST_F(TargetsTest, CountWhereTheyAreTouched) {
    targets->cleanAllTarget();
    struct {
        TargetType type;
        float up;
        bool counts;
        TargetPart part;
    } cases[] = {
        {TargetType::Bullseye, 0, true, TargetPart::Inner},
        {TargetType::Bullseye, 0.313f, true, TargetPart::Inner},
        {TargetType::Bullseye, -0.314f, true, TargetPart::Outer},
        {TargetType::Bullseye, 0.612f, true, TargetPart::Outer},
        {TargetType::Bullseye, 0.614f, false, TargetPart::Outer},
        {TargetType::HalfBullseyeTop, 0.1f, false, TargetPart::Inner},
        {TargetType::HalfBullseyeTop, -0.1f, true, TargetPart::Inner},
        {TargetType::HalfBullseyeBottom, -0.1f, false, TargetPart::Inner},
        {TargetType::TopLeftAngle, -0.8f, true, TargetPart::Inner},
    };
    for (const auto& c : cases) {
        TargetBase& target = Show(c.type);
        EXPECT_EQ(Hit(target, {0, c.up, 0}), c.counts) << engine::NameOf(c.type) << " " << c.up;
        if (!c.counts) continue;
        EXPECT_EQ(hit.part, c.part) << engine::NameOf(c.type) << " " << c.up;
        EXPECT_EQ(hit.id, target.uniqueId);
    }
}

// A second player's hit counts too while the target exists, but nobody's hit counts twice.
TEST_F(TargetsTest, AreHitOnceByEachPlayer) {
    targets->cleanAllTarget();
    TargetBase& target = Show(TargetType::Bullseye);
    EXPECT_TRUE(Hit(target, {}, 0));
    EXPECT_FALSE(Hit(target, {}, 0));
    world.Run(0.05);
    EXPECT_TRUE(Hit(target, {}, 1));
    EXPECT_FALSE(Hit(target, {}, 7));
    world.Run(0.15);
    EXPECT_TRUE(targets->GetActiveTargets().empty());
    EXPECT_EQ(World::FindAll<BrokenTarget>().size(), 1u);
}

TEST_F(TargetsTest, AHundredHitsLeaveNothingBehind) {
    auto count = [] {
        size_t objects = 0;
        for (engine::SceneObject* root : World::Roots()) objects += root->GetAllBelow<engine::Component>(true).size();
        return objects;
    };
    size_t before = 0;
    for (int i = 0; i < 120; ++i) {
        if (i == 20) before = count();
        std::vector<TargetBase*> all = targets->GetActiveTargets();
        ASSERT_FALSE(all.empty());
        EXPECT_TRUE(Hit(*all[static_cast<size_t>(i) % all.size()]));
        world.Run(0.5);
    }
    EXPECT_EQ(count(), before);
    Hit(*targets->GetActiveTargets()[0]);
    world.Run(0.15);
    match->QuitGame(false);
    world.Run(3);
    EXPECT_TRUE(targets->GetActiveTargets().empty());
    EXPECT_TRUE(World::FindAll<BrokenTarget>().empty());
}

TEST_F(TargetsTest, PiecesFlyOffAndAreWholeTheNextTime) {
    targets->cleanAllTarget();
    std::vector<Vector3> first;
    for (double frame : {1.0 / 60, 1.0 / 12}) {
        TargetBase& target = Show(TargetType::Bullseye);
        ASSERT_TRUE(Hit(target, {0, -0.4f, 0}));
        while (World::FindAll<BrokenTarget>().empty()) world.Run(0.01);
        std::vector<Vector3> places;
        std::vector<engine::Rigidbody*> pieces =
            World::FindFirst<BrokenTarget>()->Owner().GetAllBelow<engine::Rigidbody>();
        ASSERT_GT(pieces.size(), 10u);
        for (engine::Rigidbody* piece : pieces) places.push_back(piece->Owner().Position());
        EXPECT_EQ(pieces[0]->Owner().LocalScale(), Vector3::One());  // they go by shrinking
        if (first.empty()) first = places;
        EXPECT_EQ(places, first);
        world.Run(0.25, frame);
        for (size_t i = 0; i < pieces.size(); ++i) EXPECT_LT(pieces[i]->Owner().Position().z, places[i].z - 0.5f);
        world.Run(1.2);
        EXPECT_TRUE(World::FindAll<BrokenTarget>().empty());
    }
}

TEST_F(TargetsTest, SlideToAndFro) {
    targets->cleanAllTarget();
    TargetBase& target = Show(TargetType::Bullseye, {-0.25f, 0.5f}, {0.25f, 0.5f}, 0.915f);  // 4 s for the way
    float start = target.spawnTime;
    for (auto [time, x] : {std::pair(0.0f, -1.83f), {1, -0.915f}, {4, 1.83f}, {6, 0}, {8, -1.83f}})
        EXPECT_NEAR(target.GetFutureWorldPosition(start + time).x, x, 0.001f) << time;
    world.Run(3);
    EXPECT_NEAR(target.Owner().Position().x, 0.915f, 0.05f);
    auto& bullseye = dynamic_cast<Bullseye&>(target);
    target.cellColumn = 1;
    target.moveDistance = 2;
    EXPECT_EQ(bullseye.GetCurrentCellColumns(), (std::array{2, 3}));
    EXPECT_EQ(bullseye.GetCurrentCellRows(), (std::array{0, 0}));
}

TEST_F(TargetsTest, OneOnTopOfAnotherGoesAway) {
    targets->cleanAllTarget();
    TargetBase& first = Show(TargetType::Bullseye);
    world.Run(0.1);
    Show(TargetType::Bullseye, {0.05f, 0.5f});
    Show(TargetType::Bullseye, {0.3f, 0.5f});
    world.Run(0.1);
    EXPECT_EQ(targets->GetActiveTargets().size(), 2u);
    EXPECT_NE(first.uniqueId, -1);
}

TEST_F(TargetsTest, HelpTheAim) {
    struct {
        TargetType type;
        float speed;
        int accuracy;
        float miss, help;  // metres aside
    } cases[] = {
        {TargetType::Bullseye, 0, 1, 0.5f, 0},         {TargetType::Bullseye, 0, 5, 0.35f, 0.35f * 0.805f},
        {TargetType::Bullseye, 0, 5, 0.15f, 0},        {TargetType::Bullseye, 0, 5, 0.9f, 0.42f},
        {TargetType::Bullseye, 0, 5, 0.95f, 0},        {TargetType::Bullseye, 0.0001f, 1, 0.78f, 0.3f},
        {TargetType::Bullseye, 0.0001f, 1, 0.82f, 0},  {TargetType::TopLeftAngle, 0, 1, 0.4f, 0.352f},
        {TargetType::TopLeftAngle, 0, 1, 0.42f, 0},    {TargetType::TopLeftAngle, 0, 11, 0.49f, 0.49f * 0.88f},
        {TargetType::HalfBullseyeTop, 0, 5, 0.35f, 0},
    };
    for (const auto& c : cases) {
        targets->cleanAllTarget();
        TargetBase& target = Show(c.type, {0, 0.5f}, {0, 0.8f}, c.speed);
        Vector3 place = target.Owner().Position();
        if (c.type == TargetType::TopLeftAngle) place += Vector3(-0.3f, -0.3f);
        Vector3 help = targets->GetAutoAimOffset(c.accuracy, place + Vector3(c.miss, 0), match->GetMatchTime());
        EXPECT_NEAR(help.x, -c.help, 0.001f) << &c - cases;
    }
}

TEST_F(TargetsTest, FollowListsOfTheServer) {
    *GameManager::BotEnabled = true;  // places are points of the goal
    targets->cleanAllTarget();
    auto make = [](int id, double x, vazizo::target::class_enum kind) {
        vazizo::target target;
        target.id = id;
        target.category = kind;
        target.pos = vazizo::position{x, 0.5};
        return target;
    };
    using Kind = vazizo::target::class_enum;
    std::vector<vazizo::target> list = {make(1, 0, Kind::placeable), make(2, 0.2, Kind::placeable)};
    targets->UpdateClientState(list, false, false);
    EXPECT_TRUE(targets->GetActiveTargets().empty());  // this side creates its own targets
    targets->UpdateClientState(list, true, false);
    ASSERT_EQ(targets->GetActiveTargets().size(), 2u);
    TargetBase* kept = targets->GetActiveTargets()[1];

    list = {list[1], make(3, -0.2, Kind::movable), vazizo::target()};
    list[1].speed = 1;  // without an end position
    list[2].id = 4;
    targets->UpdateClientState(list, true, false);
    world.Run(0.3);
    EXPECT_EQ(targets->GetActiveTargets().size(), 3u);
    EXPECT_EQ(kept->uniqueId, 2);

    targets->UpdateClientState({make(1, 0, Kind::placeable)}, true, false);  // destroyed before
    world.Run(0.3);
    EXPECT_TRUE(targets->GetActiveTargets().empty());
    EXPECT_EQ(log.Lines(engine::LogLevel::Error),
              std::vector<std::string>{"Skipping target because already destroyed"});
}

TEST_F(TargetsTest, AnimatedOnesTakeSeveralHits) {
    targets->cleanAllTarget();
    TargetSetup setup;
    setup.type = TargetType::AnimatedBullseye;
    setup.animName = "no such way";
    setup.speed = 1;
    setup.lifes = 2;
    TargetBase& target = *targets->showTarget(setup);
    world.Run(0.5);
    Vector3 foreseen = target.GetFutureWorldPosition(match->GetMatchTime() + 0.5f);
    world.Run(0.5);
    EXPECT_LT(Distance(target.Owner().Position(), foreseen), 0.05f);
    EXPECT_TRUE(Hit(target));
    Vector3 place = target.Owner().Position();
    world.Run(0.4);
    EXPECT_LT(Distance(target.Owner().Position(), place), 0.05f);  // it stops for a moment
    world.Run(0.6);
    EXPECT_GT(Distance(target.Owner().Position(), place), 0.2f);
    EXPECT_TRUE(Hit(target));
    EXPECT_EQ(targets->GetActiveTargets().size(), 1u);
    targets->OnPlayerPositionChanged();  // another comes up in its place
    EXPECT_EQ(target.uniqueId, -1);
    EXPECT_FALSE(targets->GetActiveTargets().empty());

    setup.lifes = 1;
    EXPECT_TRUE(Hit(*targets->showTarget(setup)));
    targets->OnQuitGame();
    targets->OnPlayerPositionChanged();  // in the next game, which may have no targets
    EXPECT_TRUE(targets->GetActiveTargets().empty());
}

}  // namespace
