// Mini-games from their countdown to their stars.
#include <algorithm>

#include "career/CareerStageData.h"
#include "core/TimeManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallSounds.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/targets/TargetsManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "tests/match/MatchTest.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

namespace {

class MiniGamesTest : public MatchTest {
protected:
    static void SetStars(const std::vector<int>& scores) {
        auto stage = GameManager::Instance()->CurrentCareerStageData = std::make_shared<CareerStageData>();
        for (int score : scores) stage->StarsDataList.push_back({.value = score});
    }

    void Play(MiniGameType type) {
        TierData tier;
        tier.miniGameType = rules.minigameType = type;
        tier.miniGameData = std::make_shared<MiniGameData>(rules);
        SetStars({1, 2, 3});
        Add<ServerConnection>();
        UIManager::Get()->GoToPage("IngamePage");
        Start(GameType::MiniGame, GameStartFlags::SinglePlayer, tier);
        ASSERT_TRUE(RunUntil([] { return Data().matchTime.IsRunning(); }));
    }

    // Kicks exactly to this point; a swipe alone would be less exact.
    void KickAt(const Vector3& point) {
        SwipeAt(point);
        ShotData& shot = Data().playerShots->lastShot;
        shot.target = shot.finalTarget = point;
        shot.directShot = false;
        RunUntil([] { return Ball().physicsEnabled; });
        Ball().Shot(shot, true, false);
    }
    void ShootAt(const Vector3& point) {
        KickAt(point);
        ASSERT_TRUE(RunUntil([] { return !Ball().physicsEnabled; }));
        world.Run(0.3);
    }

    // The middle of the target, but never on the goal's frame, where some targets have it.
    static Vector3 Target() {
        const Vector3 middle = Data().targetsManager->GetActiveTargets().at(0)->Owner().Position();
        return {std::clamp(middle.x, -3.3f, 3.3f), std::clamp(middle.y, 0.3f, 2.1f), middle.z};
    }
    static bool IsContinueOffered() { return UIRoot::Instance()->continuePlayPanel.IsActive(); }

    static constexpr Vector3 kOverTheBar = {0, 4, -20};
    MiniGameData rules;
};

TEST_F(MiniGamesTest, StarsCountPointsOrGoalsConceded) {
    struct Case {
        GameType game;
        std::vector<int> rows;
        int score, stars;
    };
    using enum GameType;
    for (const Case& c : {Case{Targets, {3, 6, 9}, 2, 0},
                          {Targets, {3, 6, 9}, 6, 2},
                          {Targets, {3, 6, 9}, 12, 3},
                          {Targets, {3}, 12, 0},
                          {PenaltyKicks, {9, 2, 1}, 1, 3},
                          {PenaltyKicks, {9, 2, 1}, 2, 2},
                          {PenaltyKicks, {9, 2, 1}, 3, 1},
                          {PenaltyKicks, {9, 2}, 0, 2}}) {
        SetStars(c.rows);
        Data().gameType = c.game;
        EXPECT_EQ(Match().checkStars(c.score), c.stars) << c.score;
    }
}

TEST_F(MiniGamesTest, MissesCostLivesUntilTheContinuePanelComes) {
    rules.useLifesLimit = true;
    rules.lifesLimit = 2;
    Play(MiniGameType::TargetShoting);
    ShootAt(kOverTheBar);
    EXPECT_EQ(Data().miniGameData.lifesRemaining, 1);
    EXPECT_FALSE(IsContinueOffered());
    ShootAt(kOverTheBar);
    EXPECT_TRUE(IsContinueOffered());
    EXPECT_FALSE(Data().matchTime.IsRunning());
}

TEST_F(MiniGamesTest, TheLastShotIsAwaitedWhenTimeRunsOut) {
    rules.useTimeLimit = true;
    rules.timeLimit = 1;
    rules.useWaves = true;
    rules.waveConfig = {1, 1, 0};
    Play(MiniGameType::TargetShoting);
    world.Run(0.6);
    EXPECT_NEAR(GameplayManager::Page()->miniGameTimeFill->FillAmount(), 0.4f, 0.05f);
    ShootAt(Target());
    EXPECT_GE(Match().lastMinigameResult, 1);
    EXPECT_TRUE(Match().IsMinigameEnded());
    EXPECT_FALSE(IsContinueOffered());
}

TEST_F(MiniGamesTest, FramesThatSlowTheGameDownDontCostHisTime) {
    rules.useTimeLimit = true;
    rules.timeLimit = 30;
    Play(MiniGameType::TargetShoting);
    auto end = [] { return TimeManager::time() + Data().miniGameData.timeRemaining; };  // on the game's clock
    world.Run(0.5);
    const double expected = end();
    world.Run(6, 0.2);
    EXPECT_NEAR(end(), expected, 0.01);
}

TEST_F(MiniGamesTest, AThunderBallIsCalledOutWhenItIsThere) {
    GameplayManager::Page()->HideBonusSigns();  // the last match ended without one
    Play(MiniGameType::TargetShoting);
    SetStars({99});
    Data().ballBonus->SetThunderProgress(99);
    Data().ballBonus->SetGoldBonus(true);
    KickAt(Target());
    const engine::SceneObject& sign = *GameplayManager::Page()->SuperCharged;
    ASSERT_TRUE(RunUntil([&] { return sign.IsActive() && sign.Get<engine::CanvasGroup>()->Alpha() > 0; }));
    EXPECT_TRUE(Data().ballBonus->thunderBonus);
    EXPECT_EQ(sign.LocalScale().x, 1);  // "Magic ball!" has gone

    GameplayManager::Page()->ShowTimeCountdown();  // before extra time, or time that was bought
    EXPECT_FALSE(sign.IsActive());
    EXPECT_TRUE(RunUntil([&] { return sign.IsActive(); }));
    world.Run(0.1);
    EXPECT_GT(sign.Get<engine::CanvasGroup>()->Alpha(), 0) << "it waits for no ball";

    GameplayManager::Page()->HideBonusSigns();
    world.Run(0.1);
    EXPECT_EQ(sign.Get<engine::CanvasGroup>()->Alpha(), 0) << "the points of the hit come there";
}

TEST_F(MiniGamesTest, AThunderBallThatWillNotBeShotIsNotCalledOut) {
    Play(MiniGameType::TargetShoting);
    SetStars({1, 1, 1});
    Data().ballBonus->SetThunderProgress(99);
    KickAt(Target());
    ASSERT_TRUE(RunUntil([] { return Match().IsMinigameEnded(); }));
    EXPECT_TRUE(Data().ballBonus->willHaveThunderBonus);
    EXPECT_FALSE(GameplayManager::Page()->SuperCharged->IsActive());
    const BallSounds& sounds = *Data().ballPhysics->Get<BallSounds>();
    for (const engine::Sound* thunder : sounds.thunder) EXPECT_FALSE(sounds.SourceIsPlayingSound(thunder));
}

TEST_F(MiniGamesTest, TheFireRingSwingsInTheWayAndLightsTheBall) {
    rules.useFireRing = rules.fireRingConfig.moving = true;
    Play(MiniGameType::TargetShoting);
    const engine::SceneObject& ring = *Data().fireRing;
    float least = 99, most = -99;
    for (int frame = 0; frame < 400; ++frame, Frame()) {
        least = std::min(least, Dot(ring.Position(), ring.Right()));
        most = std::max(most, Dot(ring.Position(), ring.Right()));
    }
    EXPECT_NEAR(most - least, 1.5f, 0.02f);

    ShotData shot;
    shot.start = Ball().GetPosition();
    shot.target = shot.finalTarget = ring.Position();
    shot.flyingTime = 0.2f;
    Ball().Shot(shot, true, false);
    world.Run(0.3);
    EXPECT_TRUE(Ball().hasFireRing && Data().ballBonus->thunderBonus);
}

TEST_F(MiniGamesTest, OnlyTheMarkedPieceOfTheBarScoresAndThenShrinks) {
    rules.useLifesLimit = true;
    rules.lifesLimit = 3;
    rules.crossbarChallengeConfig = {.crossbarActivePortion = 0.4f, .crossbarActivePortionReductionStep = 0.1f};
    Play(MiniGameType::Crossbar);
    const CrossbarChallengeManager& bar = *CrossbarChallengeManager::Running();
    const Vector3 piece = bar.GetActiveCenterWorldPosition();
    ShootAt({piece.x > 0 ? -3.0f : 3.0f, piece.y, piece.z});
    EXPECT_TRUE(Ball().topPost);
    EXPECT_EQ(Data().miniGameData.lifesRemaining, 2);

    for (float length : {0.36f, 0.32f}) {
        ShootAt(bar.GetActiveCenterWorldPosition());
        EXPECT_FLOAT_EQ(bar.GetActiveLength(), length);
    }
    EXPECT_EQ(Data().miniGameData.lifesRemaining, 2);
    EXPECT_EQ(Match().lastMinigameResult, 2);

    ShootAt(bar.GetActiveCenterWorldPosition());  // three stars end it at once
    EXPECT_FALSE(Match().IsGameStarted());
    EXPECT_TRUE(RunUntil([] { return !CrossbarChallengeManager::Running(); }));
}

TEST_F(MiniGamesTest, ABallThatFallsOnTheMarkedPieceAfterAllIsNoMissAnyMore) {
    rules.crossbarChallengeConfig = {.crossbarActivePortion = 0.4f};
    Play(MiniGameType::Crossbar);
    KickAt(kOverTheBar);
    const auto& notice = GameplayManager::Page()->GeneralNotice;
    ASSERT_TRUE(RunUntil([&] { return notice->IsActive(); }));
    CrossbarChallengeManager& bar = *CrossbarChallengeManager::Running();
    const Vector3 piece = bar.GetActiveCenterWorldPosition();
    EXPECT_TRUE(bar.EvaluateHit(piece, piece, *bar.crossbarColliders.at(0)));
    EXPECT_FALSE(notice->IsActive());
}

TEST_F(MiniGamesTest, TheNextPieceOfTheBarComesWithTheNextView) {
    rules.crossbarChallengeConfig = {.crossbarActivePortion = 0.4f, .crossbarActivePortionReductionStep = 0.1f};
    Play(MiniGameType::Crossbar);
    const CrossbarChallengeManager& bar = *CrossbarChallengeManager::Running();
    KickAt(bar.GetActiveCenterWorldPosition());
    ASSERT_TRUE(RunUntil([&] { return bar.GetActiveLength() < 0.4f; }));
    EXPECT_EQ(Match().mainCamera->State(), CamStates::PrepareStriker);
}

TEST_F(MiniGamesTest, TheBotShootsARedAndABlueBallUntilItsShotsAreUsedUp) {
    rules.redBlueConfig = {true, 2, 0.5f, 0};
    Play(MiniGameType::Goalkeeper);
    SetStars({5, 6, 7});
    auto isHeard = [](const BallPhysics& ball) {
        return std::ranges::any_of(ball.Owner().GetAll<engine::AudioSource>(), &engine::AudioSource::IsPlaying);
    };
    ASSERT_TRUE(RunUntil([&] { return isHeard(OtherBall()); }));
    EXPECT_FALSE(isHeard(*Data().DecoyBall()));  // two kicks at once would be twice as loud
    ASSERT_TRUE(RunUntil([] { return OtherBall().normalizedShotTime() > 0.9f; }));
    EXPECT_NEAR(Data().DecoyBall()->lastHit.lastShotData.finalTarget.x, -OtherBall().lastHit.lastShotData.finalTarget.x,
                0.001f);
    ASSERT_TRUE(RunUntil([] { return OtherBall().playerStats.shootCount == 2; }));
    EXPECT_TRUE(Data().DecoyBall()->Owner().Rotation() == OtherBall().Owner().Rotation());  // inside the other ball
    ASSERT_TRUE(RunUntil(IsContinueOffered));
    world.Run(5);
    EXPECT_EQ(OtherBall().playerStats.shootCount, 2);
    Match().QuitGame(false);  // else the colour over the striker's head would still show in the next game
    EXPECT_FALSE(Data().otherPlayerShots->Owner().FindChild("RedBlueIndicator")->IsActiveSelf());
}

TEST_F(MiniGamesTest, TheBotShootsWhereTheKeeperGets) {
    Play(MiniGameType::Goalkeeper);
    PlayerAI& bot = *Data().otherPlayerAI;
    bot.skillLevel = AISkillLevel::ultra_hard;
    bot.InitPlayerAI(GameType::MiniGame);
    for (int shot = 0; shot < 500; ++shot) {
        bot.OnBeginThink(Data());
        bot.ForceShoot(Data());
        const Vector3 aim = Data().goalCenter->ToLocal(bot.lastShotData.targetPos);
        ASSERT_TRUE(aim.y < 2.08f && std::abs(aim.x) < 0.441f * Vazizo::kGoalWidth) << aim.x << " " << aim.y;
    }
}

}  // namespace
