#pragma once
// The state that all parts of a match share: the objects on the pitch, and the rules of the current match.
// GameplayManager creates it once and has it as GameplayManager::StateData; every match overwrites the rules.
#include <array>
#include <optional>
#include <vector>

#include "engine/base/Random.h"
#include "engine/scene/Ref.h"
#include "match/clock/SStopwatch.h"
#include "match/MatchScore.h"
#include "match/MiniGameData.h"
#include "match/types.h"

namespace engine {
class SceneObject;
}
struct TierData;
class BallBonus;
class BallPhysics;
class CameraManager;
class GoalkeeperAI;
class GoalkeeperBehaviour;
class GoalkeeperInputs;
class LightingManager;
class PlayerAI;
class PlayerInputs;
class PlayerShots;
class TargetsManager;
class WallManager;

enum class GameStartFlags : int {  // bits
    None = 0,
    SinglePlayer = 1,
    MultiPlayer = 2,
    AgainstBot = 4,
    Practice = 8,
    StartAsGoalkeeper = 16
};
constexpr GameStartFlags operator|(GameStartFlags a, GameStartFlags b) {
    return static_cast<GameStartFlags>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr bool Has(GameStartFlags flags, GameStartFlags any) {
    return (static_cast<int>(flags) & static_cast<int>(any)) != 0;
}

class StateData : public engine::Entity {
public:
    template <class T>
    using Ref = engine::Ref<T>;

    // One dive of the opponent's keeper, as it was reported.
    struct PlungeData {
        int animationId = 0, hitboxId = 0;
        engine::Vector3 target;
        float timestamp = 0;  // match time at which it starts
        engine::Vector2 deltaMovement;
        float speed = 0;
        bool mirrored = false, ballSaved = false;
    };

    Ref<engine::SceneObject> fieldCenter, goalCenter, goalNet;
    Ref<engine::SceneObject> fireRing, fireRingShadow;
    Ref<CameraManager> cameraManager;
    Ref<LightingManager> lightManager;
    std::vector<Ref<BallPhysics>> playerBalls, otherPlayerBalls;

    // The player's side.
    Ref<PlayerInputs> playerInputs;
    Ref<PlayerShots> playerShots;
    Ref<BallPhysics> ballPhysics;  // the main ball, and its bonus
    Ref<BallBonus> ballBonus;
    Ref<GoalkeeperInputs> goalkeeperInputs;
    Ref<GoalkeeperBehaviour> goalkeeper;

    // The opponent's.
    Ref<PlayerAI> otherPlayerAI;
    Ref<PlayerShots> otherPlayerShots;
    Ref<BallPhysics> otherBallPhysics;
    Ref<BallBonus> otherBallBonus;
    Ref<GoalkeeperAI> otherGoalkeeperAI;
    Ref<GoalkeeperBehaviour> otherGoalkeeper;

    Ref<TargetsManager> targetsManager;
    Ref<WallManager> wallManager;

    int randomSeed = 0;              // of the match; both machines get the same random numbers from it
    engine::Random universalRandom;  // seeded with it, for both keepers
    GameType gameType = GameType::Targets;
    MiniGameType miniGameType = MiniGameType::TargetShoting;
    MiniGameData miniGameData;
    MatchScore score;
    bool useWall = false, useMovingWall = false, useMovingTargets = false;
    bool useSpecialMove = false, hasUsedSpecialMove = false;  // tricks
    bool isPractice = false;
    bool aiEnabled = false;  // the opponent is the bot
    bool isSinglePlayer = false;

    SStopwatch matchTime{SStopwatch::SType::ServerTime};  // to read it, use GameplayManager::GetMatchTime()
    float matchTimeOffset = 0;                            // seconds
    PositioningType positioningType = PositioningType::Normal;
    float inputLag = 0;  // seconds until the player's kick; below 0 once it was played
    float inputLagAtStart = 0;
    float timeMultiplier = 1;  // speed of the player's ball
    float opponentShotTimeOffset = 0, opponentShotTimeMultiplier = 1;

    bool plungeEnded = true;  // no keeper is diving
    bool nextPlungeIsAuto = false;
    bool useStriker = true;     // strikers are shown
    bool swipeStarted = false;  // the current swipe is long enough for a shot, or the shot has been taken
    bool otherRecivedShot = false;
    std::array<PlungeData, 4> plungeQueue;
    int plungeQueueSize = 0;

    bool otherPlayerActive() const { return aiEnabled || !isPractice; }
    // Free kicks, or the keeper's mini-game: somebody stands in the goal.
    bool HasKeepers() const { return gameType == GameType::PenaltyKicks || IsMiniGame(MiniGameType::Goalkeeper); }
    // A shooting race, practice, or the mini-game of the same kind.
    bool HasTargets() const { return gameType == GameType::Targets || IsMiniGame(MiniGameType::TargetShoting); }
    bool IsMiniGame(MiniGameType type) const { return gameType == GameType::MiniGame && miniGameType == type; }
    bool UsesFireRing() const { return IsMiniGame(MiniGameType::TargetShoting) && miniGameData.useFireRing; }

    engine::SceneObject* GetActiveBall() const;  // the player's main ball while it is shown, else the opponent's
    BallPhysics* DecoyBall() const;              // the bot's second ball in the red and blue game; else nullptr
    bool IsShotOnTarget() const;                 // the player's shot, with some tolerance
    // The clock of sliding walls and targets: match time; in mini-games game time, because match time can stop there.
    double MotionTime() const;
    void DisablePlayerModels();
    void StartGameTimer(double startUnixTime, float delay);  // `startUnixTime` in milliseconds, `delay` in seconds

    // For GameplayManager.
    void OnStartGame(GameType type, GameStartFlags flags, const TierData& tierData);
    void OnQuitGame();
    void StartMiniGameWall();
    void ShowShooter(bool isPlayer);  // with his ball; hides the other side's
    void HideOpponent();

    // Queue of a remote keeper's dives, oldest first. Each waits for its moment in the ball's flight.
    void ResetPlungeQueue() { plungeQueueSize = 0; }
    // Adapts the dive to the ball's flight on this machine. If it comes too late for that, the shot is replayed.
    // Returns the match time at which the dive starts; nothing when the queue is full or the dive is invalid.
    std::optional<float> EnqueuePlunge(PlungeData plunge);
    PlungeData DequeuePlunge();
    bool ShouldDequeuePlunge(float time) const;

private:
    void HideBalls();
    void TakeRules(GameType type, GameStartFlags flags, const TierData& tierData);
    void StartSide(bool isPlayer);
    void StartKeepers();
    void SetupRace();
    void SetupFreeKicks();
    void SetupMiniGame();
    void SetupKeeperGame();
    float ContactTime(const PlungeData& plunge) const;
    bool FitSave(PlungeData& plunge);
    bool FitMiss(PlungeData& plunge) const;
};
