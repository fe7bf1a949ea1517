// Where the striker stands. PlayerShots_Swipe.cpp makes his shots, PlayerShots_Kick.cpp plays his kicks.
#include "match/shooting/PlayerShots.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/shooting/LookAtShotPos.h"
#include "match/shooting/ShootPositionsGroup.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/targets/TargetsManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/animation/AnimatorHandler.h"
#include "stage/weather/WeatherManager.h"
#include "ui/UIRoot.h"

using engine::Vector3;

DESCRIBE(PlayerShots) {
    FIELDS(startDistance, striker, playerId, usefakeshot, RealSpeed, currDistance, ballPower);
}

void PlayerShots::OnCreate() {
    animatorHandler_ = striker->Get<AnimatorHandler>();
    head_ = striker->Get<LookAtShotPos>();
}

bool PlayerShots::IsPlayer() const {
    GameplayManager* manager = GameplayManager::Get();
    return !manager || manager->GetStateData().playerShots == this;
}

void PlayerShots::OnStartGame(StateData& data) {
    shotStartPosition = nullptr;
    NeedToMove = AINeedToMove = movesCounter_ = 0;
    if (data.HasKeepers())
        currDistance = ShotDistance::Mid;
    else if (data.useWall || !data.IsMiniGame(MiniGameType::LuckyShot))
        currDistance = startDistance;
    if (data.useWall)
        moveDirection_ = engine::Random(static_cast<uint64_t>(data.randomSeed)).Range(0, 100) > 50;
    else
        moveDirection_ = data.HasKeepers() || playerId == 0;

    ResetStartPosition(data);
    offset_ = shotStartPosition->PlacePlayer(data, playerId);
    if (engine::SceneObject* indicator = Owner().FindChild("RedBlueIndicator"))
        redBlueIndicator_ = indicator->Get<engine::ParticleSystem>();
    striker->SetActive(data.gameType == GameType::PenaltyKicks || data.useStriker);
}

// --- Shooting spots

static ShotDistance NextDistance(ShotDistance distance) {
    return static_cast<ShotDistance>((static_cast<int>(distance) + 1) % static_cast<int>(ShotDistance::Count));
}

static bool Serves(GameType group, GameType game) {
    return group == game || group == GameType::MiniGame || game == GameType::MiniGame;
}

static bool IsInLesson() {
    const TutorialManager* tutorials = TutorialManager::Get();
    return tutorials && (tutorials->IsInState(TutorialStates::GoalkeepingTutorial) ||
                         tutorials->IsInState(TutorialStates::ShootingRaceTutorial));
}

// The spot with this index in a group that the game may use, or nullptr.
static ShootPosition* SpotAt(int index, const std::vector<ShootPositionsGroup*>& groups, GameType game) {
    for (const ShootPositionsGroup* group : groups) {
        if (!Serves(group->gameType, game)) continue;
        const std::vector<ShootPosition*> spots = group->Spots();
        if (auto spot = std::ranges::find(spots, index, &ShootPosition::index); spot != spots.end()) return *spot;
    }
    return nullptr;
}

// The group of this kind of game, else the last one. The keeper's mini-game uses the spots of free kicks.
static const ShootPositionsGroup& GroupFor(const StateData& data, const std::vector<ShootPositionsGroup*>& groups) {
    for (const ShootPositionsGroup* group : groups)
        if (group->gameType == data.gameType ||
            (group->gameType == GameType::PenaltyKicks && data.IsMiniGame(MiniGameType::Goalkeeper)))
            return *group;
    return *groups.back();
}

void PlayerShots::ResetStartPosition(const StateData& data) {
    if (data.IsMiniGame(MiniGameType::BoxTakedown)) {
        shotStartPosition = nullptr;
        moveDirection_ = true;
    }
    const std::vector<ShootPositionsGroup*> groups = ShootPositionsGroup::Of(currDistance);
    if (groups.empty()) throw std::runtime_error("no spots for the distance " + engine::NameOf(currDistance));
    if (shotStartPosition && shotStartPosition->index != -1)
        if (ShootPosition* same = SpotAt(shotStartPosition->index, groups, data.gameType)) {
            shotStartPosition = same;
            return;
        }

    const ShootPositionsGroup& group = GroupFor(data, groups);
    bool isPlaced =
        (data.gameType == GameType::PenaltyKicks && !IsInLesson()) || data.IsMiniGame(MiniGameType::LuckyShot);
    switch (isPlaced ? data.positioningType : PositioningType::Normal) {
        case PositioningType::Normal:
            shotStartPosition = moveDirection_ ? group.head : group.tail;
            break;
        case PositioningType::Left:
            shotStartPosition = group.head;
            moveDirection_ = true;
            break;
        case PositioningType::Right:
            shotStartPosition = group.tail;
            moveDirection_ = false;
            break;
        case PositioningType::MiddleLeft:
        case PositioningType::MiddleRight:
            shotStartPosition = group.head->next;
            moveDirection_ = data.positioningType == PositioningType::MiddleRight;
            break;
    }
}

void PlayerShots::MoveTo(StateData& data, ShotDistance distance, int index) {
    const std::vector<ShootPosition*> spots = GroupFor(data, ShootPositionsGroup::Of(distance)).Spots();
    const auto spot = std::ranges::find(spots, index, &ShootPosition::index);
    if (spot == spots.end()) return;
    shotStartPosition->RemovePlayer(playerId);
    currDistance = distance;
    shotStartPosition = *spot;
    offset_ = shotStartPosition->PlacePlayer(data, playerId);
    PrepareNewShot(data);
}

Vector3 PlayerShots::SpotPosition(const StateData& data) {
    Vector3 place = shotStartPosition->GetPosition(*data.goalCenter, offset_, playerId);
    return {place.x, 0, place.z};
}

Vector3 PlayerShots::PlaceBeside(const PlayerShots& other, const StateData& data) const {
    ShootPosition& spot = *other.shotStartPosition;
    const Vector3 place = spot.GetPosition(*data.goalCenter, spot.OffsetOf(data, playerId), playerId);
    return {place.x, 0, place.z};
}

void PlayerShots::Step(const StateData& data, bool canChangeDistance, int shotsToMoveBack) {
    shotStartPosition->RemovePlayer(playerId);
    shotStartPosition = moveDirection_ ? shotStartPosition->next : shotStartPosition->prev;
    if (canChangeDistance && currDistance != ShotDistance::Far && ++movesCounter_ >= shotsToMoveBack) {
        movesCounter_ = 0;
        currDistance = NextDistance(currDistance);
        ResetStartPosition(data);
    }
    offset_ = shotStartPosition->PlacePlayer(data, playerId);
}

// Against a remote opponent, his striker stands where the player's does.
void PlayerShots::JoinPlayer(const StateData& data) {
    if (AlmostSame(startPosition, data.playerShots->startPosition)) return;
    shotStartPosition->RemovePlayer(playerId);
    shotStartPosition = data.playerShots->shotStartPosition;
    currDistance = data.playerShots->currDistance;
    ResetStartPosition(data);
    offset_ = shotStartPosition->PlacePlayer(data, playerId);
}

// In a shooting race with a wall, a striker stays at his spot until NeedToMove or AINeedToMove is above 0.
void PlayerShots::MoveInWallMode(StateData& data, bool canChangeDistance) {
    bool isPlayer = IsPlayer(), isRemote = !data.aiEnabled && !data.isSinglePlayer;
    int& owed = isPlayer || isRemote ? NeedToMove : AINeedToMove;
    if (owed > 0) {
        if (isPlayer || !isRemote) --owed;
        Step(data, canChangeDistance, Vazizo::hitsToMoveDiastInWallMode);
        if (isPlayer && !isRemote) data.wallManager->ShowWallForBotMpMatch();
        if (auto* connection = isPlayer && isRemote ? ServerConnection::Instance() : nullptr) connection->SetupWalls();
    }
    if (!isPlayer && isRemote) JoinPlayer(data);
}

void PlayerShots::MoveToNextPosition(StateData& data, bool canChangeDistance) {
    UIIngamePage* page = GameplayManager::Page();
    if (data.HasTargets() && data.useWall && !data.isPractice) {
        MoveInWallMode(data, canChangeDistance);
    } else if (data.IsMiniGame(MiniGameType::BoxTakedown)) {
        ResetStartPosition(data);
    } else {
        Step(data, canChangeDistance,
             currDistance == ShotDistance::Near ? Vazizo::hitsToMoveNear : Vazizo::hitsToMoveMid);
        WallManager* walls = data.wallManager;
        bool needsWall = data.gameType == GameType::MiniGame && data.useWall;
        if (walls && (data.isPractice ? page && page->IsBarrierToggleOn() : needsWall)) walls->ShowWall();
    }
    if (head_) head_->RequestReset();
    if (page) page->OnSetupNewShot();
}

void PlayerShots::MoveToNextDistance(StateData& data) {
    shotStartPosition->RemovePlayer(playerId);
    currDistance = NextDistance(currDistance);
    ResetStartPosition(data);
    offset_ = shotStartPosition->PlacePlayer(data, playerId);
    if (data.isPractice) SetNewBarrierForPractice();
}

void PlayerShots::SetNewBarrierForPractice() {
    GameplayManager* manager = GameplayManager::Get();
    if (!manager || !manager->GetStateData().wallManager) return;
    auto place = static_cast<WallPosition>(engine::Random::Shared().Range(0, 3));
    manager->GetStateData().wallManager->PlaceWall(SpotPosition(manager->GetStateData()), place);
}

// --- Before a shot

void PlayerShots::PrepareNewShot(StateData& data) {
    Vector3 goal = data.goalCenter->Position(), up = Vector3::Up();
    prevStartPosition = std::exchange(startPosition, SpotPosition(data));
    direction = Vector3(goal.x - startPosition.x, 0, goal.z - startPosition.z).Normalized();
    trickIndex = 0;

    constexpr float radius = Vazizo::kBallRadius;
    fieldPlane = {up, data.fieldCenter->Position() + up * radius};
    ballPlane = {-direction, startPosition};
    goalPlane = {data.goalCenter->Forward(), goal};
    goalArea = {goal.x - Vazizo::kGoalWidth / 2 + radius, goal.y, Vazizo::kGoalWidth - 2 * radius,
                Vazizo::kGoalHeight - radius};
}

void PlayerShots::PlaceStriker(bool isPlayer, StateData& data, bool resetHeadPos) {
    striker->SetPosition(startPosition);
    striker->SetRotation(engine::Quaternion::LookRotation(direction));
    if (data.targetsManager) data.targetsManager->OnPlayerPositionChanged();

    int spot = SpotIndex();
    float scale = 0.9f;
    if (data.HasKeepers() && !isPlayer) scale = spot == 0 ? 1.131f * 1.01f : 1.131f;
    striker->SetLocalScale(Vector3::One() * scale);
    if (data.gameType == GameType::PenaltyKicks && !isPlayer && resetHeadPos && head_) {
        constexpr float sides[] = {-0.8f, -0.25f, -1.85f};
        head_->SetShotPos({sides[engine::Clamp(spot, 0, 2)], 1, 0}, true);
    }

    bool fromRight = Vazizo::KickingSide() == Vazizo::ShootPosition::right;
    bool isReversed = isPlayer ? fromRight : !data.HasKeepers() && !fromRight;
    if (animatorHandler_)  // an idle animation that is already playing goes on
        animatorHandler_->PlayAnimation(isReversed ? "Idle_Reversed" : "Idle", 0, engine::Animator::kGoOn);

    if (!isPlayer) {
        StopIndicatorMovement();
    } else if (UIRoot* root = UIRoot::Instance();
               root && root->IngamePage && !data.IsMiniGame(MiniGameType::BoxTakedown)) {
        root->IngamePage->HidePlayerPointsNotice();
    }
    if (WeatherManager* weather = isPlayer || data.HasKeepers() ? WeatherManager::Instance() : nullptr)
        weather->OnPlayerPositionChanged(*striker, isPlayer, true);
}
