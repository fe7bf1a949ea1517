#include "match/wall/WallManager.h"

#include <algorithm>

#include "app/GameManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Text.h"
#include "match/shooting/PlayerShots.h"
#include "match/StateData.h"
#include "match/Vazizo.h"
#include "match/wall/Wall.h"
#include "net/ServerConnection.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/targets/TargetsManager.h"

using engine::Vector3;

DESCRIBE(WallManager) {
    FIELDS(wallTransform, wall, showWall);
    type.Method("ShowWall", static_cast<void (WallManager::*)()>(&Self::ShowWall));
    METHODS(HideWall);
}

// --- Patterns

static WallManager::Pattern PatternOf(const std::vector<int>& players) {  // missing entries: nobody stands there
    WallManager::Pattern pattern{};
    std::copy_n(players.begin(), std::min(players.size(), pattern.size()), pattern.begin());
    return pattern;
}

void WallManager::SetWallConfigTargetRace(const std::vector<int>& pattern) {
    targetRace_.push_back(PatternOf(pattern));
}

void WallManager::SetWallConfigFreeKicks(const std::vector<int>& pattern) {
    freeKicks_.push_back(PatternOf(pattern));
}

// From words such as "00100", with a 1 for each player who stands there.
static std::vector<WallManager::Pattern> PatternsOf(std::string_view text) {
    std::vector<WallManager::Pattern> patterns;
    for (const std::string& word : engine::Split(text, ' ')) {
        std::vector<int> players;
        for (char c : word) players.push_back(c - '0');
        patterns.push_back(PatternOf(players));
    }
    return patterns;
}

void WallManager::OnCreate() {
    miniGames_ = {PatternsOf("00100 01000 00010 01001 10010"), PatternsOf("01100 00110 00011 11000 00101 10100 01100"),
                  PatternsOf("01100 00110 00011 11000 10101 01101 10110 11001 10011"),
                  PatternsOf("01100 00110 00100 10100 00101 01101")};
    if (ConfigurationManager* configuration = ConfigurationManager::Instance()) configuration->ParseWalls();
}

WallManager::Patterns& WallManager::CurrentPatterns() {
    if (data_->gameType == GameType::PenaltyKicks) return freeKicks_;
    int list = data_->miniGameData.wallConfig.wallConfig;
    bool isMiniGame = *GameManager::isInCareerMode && data_->gameType == GameType::MiniGame && data_->useWall;
    return isMiniGame && list >= 1 && list <= 4 ? miniGames_[static_cast<size_t>(list - 1)] : targetRace_;
}

// --- A match

void WallManager::OnStartGame(StateData& data) {
    Setup(data);
    if (data.gameType != GameType::PenaltyKicks) Seed(data.randomSeed);
    if (data.isPractice)
        ShowWall(WallData());
    else if (!data.useWall)
        HideWall();
    else if (data.aiEnabled)
        ShowWallForBotMpMatch();
    else if (data.isSinglePlayer)
        ShowWall();
    else if (ServerConnection* connection = ServerConnection::Instance())
        connection->SetupWalls();
}

void WallManager::Setup(StateData& data) {
    data_ = &data;
    const GameManager* game = GameManager::Instance();
    pattern_ = game && game->CurrentTierData ? game->CurrentTierData->wallPattern : WallPattern();
    if (!data.useWall || !data.aiEnabled || !pattern_.active()) return;
    // Begins at random with the first turn that has a wall, or with the first that has none.
    bool freeKicks = data.gameType == GameType::PenaltyKicks;
    bool shown = engine::Random::Shared().Range(0, 2) == 1;
    wallTurn_ = shown ? 0 : freeKicks ? 2 * pattern_.on : pattern_.on;
}

void WallManager::ResetWallCountInGK(int randomSeed) {
    Seed(randomSeed);
    lastWallPosition = wallTurn_ = 0;
}

void WallManager::Seed(int seed) {
    rng_.Seed(static_cast<uint64_t>(seed));
    showWallFirstTime_ = true;
}

void WallManager::UpdateWalls(StateData& data) {
    if (wall) wall->OnUpdate(data);
}

// --- Showing

WallPosition WallManager::NextPosition() {
    return static_cast<WallPosition>((lastWallPosition + rng_.Range(1, 3)) % static_cast<int>(WallPosition::Count));
}

void WallManager::ShowWall() {
    if (!data_) return;
    TargetsManager* targets = data_->targetsManager;
    if (targets && !showWallFirstTime_) targets->removeWallBlock(lastWallPosition);
    WallPosition position = NextPosition();
    if (targets) targets->addWallBlock(static_cast<int>(position));
    showWallFirstTime_ = false;
    showWall = true;
    lastWallPosition = static_cast<int>(position);
    PlaceWall(ShooterPosition(), position);
}

void WallManager::ShowWall(const WallData& data) {
    if (!data_) return;
    showWallFirstTime_ = false;
    showWall = true;
    lastWallPosition = static_cast<int>(data.position);
    if (wall) wall->Setup(data);
    PlaceWall(data_->playerShots->SpotPosition(*data_), data.position, data.configuration);
}

void WallManager::ShowTierWall(WallPosition position) {
    const GameManager* game = GameManager::Instance();
    WallData data;
    data.position = position;
    if (game && game->CurrentTierData) {
        data.speed = game->CurrentTierData->movingWallSpeed;
        data.displacement = game->CurrentTierData->movingWallDisplacement;
    }
    ShowWall(data);
}

void WallManager::ShowWallForBotMpMatch() {
    if (pattern_.active() && wallTurn_ >= pattern_.on) {
        if (wallTurn_ >= pattern_.on + pattern_.off - 1) wallTurn_ = -1;
        HideWall();
    } else {
        ShowTierWall(WallPosition::Left);
    }
    ++wallTurn_;
}

// A turn is one side's shot: the wall changes with every second one.
void WallManager::ShowWallInGoalKeeper() {
    if (wallTurn_ % 2 == 0) {
        if (pattern_.active() && wallTurn_ >= 2 * pattern_.on) {
            if (wallTurn_ >= 2 * (pattern_.on + pattern_.off) - 2) wallTurn_ = -2;
            HideWall();
        } else {
            ShowTierWall(NextPosition());
        }
    }
    ++wallTurn_;
}

void WallManager::HideWall() {
    showWall = false;
    if (wallTransform) wallTransform->SetActive(false);
    if (data_ && data_->targetsManager) data_->targetsManager->removeWallBlock(lastWallPosition);
}

// --- Placing

Vector3 WallManager::ShooterPosition() const {
    bool isKeeper = data_->IsMiniGame(MiniGameType::Goalkeeper);
    return (isKeeper ? data_->otherPlayerShots : data_->playerShots)->SpotPosition(*data_);
}

void WallManager::PlaceWall(const Vector3& ball, WallPosition position, const std::vector<int>& configuration) {
    if (!wall || !wallTransform || !goalCenter || !data_) return;
    if (!showWall) return wallTransform->SetActive(false);
    Vector3 toBall = ball - goalCenter->Position();
    toBall = Vector3(toBall.x, 0, toBall.z).Normalized();
    wallTransform->SetRotation(engine::Quaternion::LookRotation(toBall));

    bool freeKicks = data_->gameType == GameType::PenaltyKicks;
    bool isNear = data_->playerShots->currDistance == ShotDistance::Near;
    float distance = freeKicks ? Vazizo::kWallDistGK : isNear ? Vazizo::kWallDistNear : Vazizo::kWallDistMid;
    float aside = freeKicks ? Vazizo::kWallLatOffsetGK : Vazizo::kWallLatOffsetNear;
    if (position != WallPosition::Left) aside = position == WallPosition::Right ? -aside : 0;
    Vector3 place = Vector3(ball.x, 0, ball.z) - toBall * distance + wallTransform->Right() * aside;

    if (data_->gameType == GameType::MiniGame && data_->miniGameType != MiniGameType::LuckyShot)
        SetupForMiniGame(position, configuration);
    if (configuration.size() > 4) {
        ShowPlayers(PatternOf(configuration));
    } else {
        Patterns& patterns = CurrentPatterns();
        int count = static_cast<int>(patterns.size());
        ShowPlayers(count == 0 ? Pattern{0, 1, 1, 1, 0} : patterns[static_cast<size_t>(rng_.Range(0, count))]);
        if (&patterns == &miniGames_.back()) place = BeforeTarget(ball);
    }
    wallTransform->SetActive(true);
    wall->PlaceAt(place);
}

void WallManager::SetupForMiniGame(WallPosition position, const std::vector<int>& configuration) {
    const WallConfig& config = data_->miniGameData.wallConfig;
    engine::Random& chance = engine::Random::Shared();
    WallData data;
    data.position = position;
    data.configuration = configuration;
    if (config.moving) {
        data.speed = chance.Range(config.speedMin, config.speedMax);
        data.displacement = chance.Range(config.displacementMin, config.displacementMax);
    }
    wall->Setup(data);
}

void WallManager::ShowPlayers(const Pattern& pattern) {
    const std::vector<engine::SceneObject*>& players = wallTransform->Children();
    for (size_t i = 0; i < players.size(); ++i) {
        players[i]->SetActive(false);  // restarts their animations
        players[i]->SetActive(i < pattern.size() && pattern[i] == 1);
    }
}

// For the last list of mini-game patterns: the wall stands between the ball and the first target, the marked piece of
// the bar, or a random point of the goal.
Vector3 WallManager::BeforeTarget(const Vector3& ball) {
    constexpr float low = 0.85f;
    const CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running();
    const float distance = crossbar ? 2 : 2.74f;
    engine::Random& chance = engine::Random::Shared();
    std::vector<TargetBase*> targets;
    if (data_->targetsManager) targets = data_->targetsManager->GetActiveTargets();
    Vector3 aim = targets.empty() ? Vector3(chance.Range(-1.0f, 1.0f), 0, -20) : targets[0]->Owner().Position();
    bool isLow = aim.y < low;
    if (isLow) miniGames_.back() = {{0, 0, 1, 0, 0}};
    if (crossbar) {
        aim.x = crossbar->GetActiveCenterWorldPosition().x + chance.Range(-0.1f, 0.1f);
    } else if (!targets.empty()) {
        float aside = chance.Range(isLow ? 0.1f : -0.4f, 0.4f);
        aim.x += isLow && chance.Range(0, 100) <= 49 ? -aside : aside;
    }
    Vector3 from = {ball.x, 0, ball.z};
    return from + Vector3(aim.x - ball.x, 0, aim.z - ball.z).Normalized() * distance;
}
