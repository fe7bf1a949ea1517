#pragma once
// Free kicks at either keeper, shot by hand and watched frame by frame.
#include <gtest/gtest.h>

#include <utility>

#include "career/tiers/TierData.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "stage/camera/CameraManager.h"

class KeeperTest : public testing::Test {
protected:
    using Vector2 = engine::Vector2;
    using Vector3 = engine::Vector3;

    struct Kick {
        Vector2 at;  // on the goal's plane; on the ground, it is a direct shot
        float seconds = 0.8f;
        int spot = 0;
        float curve = 0;  // metres that it starts beside its aim
    };
    // Distances in metres from the ball's surface to the drawn keeper; negative if the ball is inside him.
    struct Seen {
        float before = 9;  // the smallest on the ball's way in
        float atTurn = 9;
        bool hasTurned = false;
        float toPost = 9;  // the smallest to the posts during the dive
        float slid = 0;    // metres that his toes have moved while they were on the ground
        float sunk = 0;    // the deepest that his toes, arms or head were in the ground, in metres
        Vector3 toes[2];
    };

    void SetUp() override {
        ASSERT_TRUE(engine::World::LoadSceneNow("main"));
        Match().StartGame(GameType::PenaltyKicks, GameStartFlags::AgainstBot, TierData());
        Match().SetEnabled(false);
        Face(false);
    }
    static GameplayManager& Match() { return *GameplayManager::Get(); }
    static StateData& Data() { return Match().GetStateData(); }
    void Frame() { world.Run(1 / frameRate, 1 / frameRate); }

    void Face(bool playerKeeps) {
        keeper = playerKeeps ? Data().goalkeeper : Data().otherGoalkeeper;
        shooter = playerKeeps ? Data().otherPlayerShots : Data().playerShots;
        ball = playerKeeps ? Data().otherBallPhysics : Data().ballPhysics;
        ball->Owner().SetActive(true);
    }

    void Prepare(int spot) {
        while (shooter->shotStartPosition->index != spot) shooter->MoveToNextPosition(Data(), false);
        shooter->PrepareNewShot(Data());
        ball->UndoShot();
        ball->goalPlane = shooter->goalPlane;
        ball->goalArea = shooter->goalArea;
        ball->SetPosition(shooter->startPosition + Vector3::Up() * Vazizo::kBallRadius);
        Data().plungeEnded = true;
        keeper->PrepareNewShot(Data(), false);
        Data().cameraManager->SetState(keeper->isPlayerGK() ? CamStates::PrepareGoalkeeper : CamStates::None);
    }

    void Shoot(const Kick& kick) {
        Prepare(kick.spot);
        ShotData& shot = shooter->lastShot = {};
        shot.positionIndex = kick.spot;
        shot.start = ball->GetPosition();
        shot.finalTarget = {kick.at.x, std::max(kick.at.y, Vazizo::kBallRadius), -20};
        shot.directShot = kick.at.y == 0;
        const Vector3 aside = Cross(shooter->direction, Vector3::Up()) * kick.curve;
        shot.target = shot.finalTarget - aside;
        shot.lateralForce = aside * (2 / (kick.seconds * kick.seconds));
        shot.flyingTime = kick.seconds;
        shot.strength = engine::InverseLerp(1.24f, 0.6f, kick.seconds);
        shot.exitAngle = engine::Lerp(-15, 1, shot.strength);
        const float runUp = chance.Range(0.65f, 0.72f);  // balls arrive anywhere between two frames
        ball->Shot(shot, 1, -runUp, true, false, false);
        keeper->OnShot(Data(), shot, *ball, runUp);
    }

    void WaitUntilBeforeBall(float seconds) {
        while (TimeManager::time() < keeper->ballETA - seconds) Frame();
    }

    // The player's swipe, from the keeper's chest towards a point; steeply where that is high.
    void SwipeTo(Vector3 point, float allowance = 0) {
        if (point.y > 1.6f) point.y = std::max(point.y, 1.2f + 0.85f * std::abs(keeper->GKGraphics->ToLocal(point).x));
        const engine::Camera& camera = *Data().cameraManager->cam();
        const auto from = static_cast<Vector2>(camera.WorldToScreen(keeper->GKCenter() + Vector3::Up() * 1.2f));
        Data().goalkeeperInputs->lastTouch = {from, static_cast<Vector2>(camera.WorldToScreen(point)), 0.08f, 0.5f,
                                              allowance};
        keeper->Plunge(Data());
    }

    // The distance to a limb, from one joint to the next; with a larger `length`, the limb goes on beyond it.
    float GapTo(const std::string& from, const std::string& to, float radius, float length = 1) const {
        const engine::SceneObject& figure = *keeper->GKGraphics;
        const Vector3 start = figure.FindBelow(from)->Position(), way = figure.FindBelow(to)->Position() - start;
        const Vector3 middle = ball->Owner().Position();
        const Vector3 nearest = start + way * engine::Clamp(Dot(middle - start, way) / way.SqrLength(), 0.0f, length);
        return Distance(middle, nearest) - radius - Vazizo::kBallRadius;
    }

    void LookAtFooting(Seen& seen) const {
        const engine::SceneObject& figure = *keeper->GKGraphics;
        for (const char* joint : {"LeftFingers", "RightFingers", "LeftForearm", "RightForearm", "HeadJoint", "Chest"}) {
            const Vector3 place = figure.FindBelow(joint)->Position();
            seen.toPost = std::min(seen.toPost, std::hypot(std::abs(place.x) - 3.72f, place.z + 20) - 0.16f);
            seen.sunk = std::max(seen.sunk, -place.y);
        }
        for (int i : {0, 1}) {
            const Vector3 toes = figure.FindBelow(i ? "RightToes" : "LeftToes")->Position();
            const Vector3 before = std::exchange(seen.toes[i], toes);
            if (before != Vector3() && std::max(toes.y, before.y) < 0.035f)
                seen.slid += ProjectOnPlane(toes - before, Vector3::Up()).Length();
            seen.sunk = std::max(seen.sunk, -toes.y);
        }
    }

    void Look(Seen& seen) const {
        LookAtFooting(seen);
        if (seen.hasTurned || std::abs(keeper->GKPlane.Side(ball->Owner().Position())) > 2.5f) return;
        float body = GapTo("Hips", "HeadJoint", 0.13f, 1.3f), gloves = 9;
        for (std::string side : {"Left", "Right"}) {
            gloves = std::min(gloves, GapTo(side + "Hand", side + "Fingers", 0.03f, 2));
            body =
                std::min({body, GapTo(side + "Leg", side + "Shin", 0.07f), GapTo(side + "Shin", side + "Foot", 0.05f),
                          GapTo(side + "Arm", side + "Forearm", 0.04f), GapTo(side + "Forearm", side + "Hand", 0.03f)});
        }
        seen.hasTurned = ball->gkCollided;
        float& gap = seen.hasTurned ? seen.atTurn : seen.before;
        gap = std::min({gap, body, gloves});
    }

    // Watches a dive that has begun, until the dive and the flight are over.
    Seen Watch() {
        Seen seen;
        Data().plungeEnded = false;
        for (int frame = 0; frame < 300 && (!Data().plungeEnded || ball->physicsEnabled); ++frame) {
            Data().plungeEnded = Data().plungeEnded || keeper->CheckPlunge(*ball);
            Frame();
            Look(seen);
        }
        EXPECT_TRUE(Data().plungeEnded);
        ExpectFooting(seen);
        return seen;
    }

    std::string Dive() const {
        if (keeper->plungeAnimationId < 0) return "no dive";
        const GoalkeeperAnimation& dive = keeper->animations[static_cast<size_t>(keeper->plungeAnimationId)];
        return engine::Str(dive.clipName, " at frame ",
                           dive.hitboxes[static_cast<size_t>(keeper->plungeHitboxId)].frame, ", moved by ",
                           keeper->plungeDeltaMovement.x, " ", keeper->plungeDeltaMovement.y);
    }

    void ExpectFooting(const Seen& seen) {
        EXPECT_GT(seen.toPost, 0) << Dive();
        EXPECT_LT(seen.slid, frameRate < 60 ? 1 : 0.3f) << Dive();  // a step may lie between two long frames
        EXPECT_LT(seen.sunk, 0.01f) << Dive();
    }

    void ExpectSave(const Seen& seen) {
        EXPECT_TRUE(ball->gkCollided && !ball->isGoal) << Dive();
        EXPECT_NEAR(seen.atTurn, 0, 0.1f) << Dive();
        EXPECT_GT(seen.before, -0.1f) << Dive();
        EXPECT_GT(keeper->plungeDeltaMovement.y, -0.6f) << Dive();
        EXPECT_FLOAT_EQ(keeper->GKGraphics->Position().y, 0) << Dive();
    }

    engine::TestWorld world;
    double frameRate = 60;
    engine::Random chance{3};
    GoalkeeperBehaviour* keeper = nullptr;
    PlayerShots* shooter = nullptr;
    BallPhysics* ball = nullptr;
};
