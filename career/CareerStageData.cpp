#include "career/CareerStageData.h"

#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "match/MiniGameData.h"

using namespace engine;

// ---- Whether it is open

bool CareerStageData::IsStageUnlocked() const {
    const CareerManager* career = CareerManager::Instance();
    return PlayerData::Instance()->userData.Level() >= requiredLevel && career->IsChapterUnlocked(chapterID);
}

bool CareerStageData::IsStagePlayable() const {
    return CareerManager::Instance()->IsStagePlayable(ID);
}

// ---- Fee and prize

// The tier of a match; nullptr for mini-games.
static std::shared_ptr<TierData> TierOf(const CareerStageData& stage) {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (stage.stageType != CareerStageTypes::multi || !configuration) return nullptr;
    return configuration->tiersData.Get(stage.multiPlayerTierId);
}

int CareerStageData::entryFee() const {
    if (internalFee > 0) return internalFee;
    auto tier = TierOf(*this);
    return tier ? tier->entryFee : 0;
}

int CareerStageData::winPrize() const {
    if (internalPrize > 0) return internalPrize;
    auto tier = TierOf(*this);
    return tier ? tier->prize : 0;
}

Vector3 CareerStageData::GetFriendLabelPos() const {
    auto turn = Quaternion::AngleAxis(static_cast<float>(friendLabeAngle), Vector3::Up());
    return position + turn * Vector3{friendLabelDistance, 0, 0};
}

// ---- How it is played

void CareerStageData::ParseStarsConfiguration(const std::vector<int>& scoresList) {
    StarsDataList.clear();
    for (int score : scoresList)
        StarsDataList.push_back({CareerStarsRewardType::score, CareerStarsType::bronze, score});
}

namespace {

// Reads the rules of a mini-game. Numbers may be written as texts. Number() without a default throws if it finds none.
class Rules {
public:
    using Key = std::string_view;

    explicit Rules(const Json& rules) : rules_(rules) {}
    Rules operator[](Key key) const { return Rules(rules_[key]); }

    bool Has(Key key) const { return rules_.Object().contains(key); }
    std::string Text(Key key) const { return ConfigurationValues::TextOf(rules_[key]); }
    bool IsOn(Key key) const { return SameIgnoringCase(Text(key), "true"); }
    float Number(Key key) const { return ConfigurationValues::ParseConfigFloat(Text(key)); }
    float Number(Key key, float otherwise) const {
        Parse(Text(key), otherwise);
        return otherwise;
    }
    int Whole(Key key, int otherwise) const {
        if (Has(key) && !Parse(Text(key), otherwise)) Log::Error(Str("ERROR PARSING INT ", Text(key)));
        return otherwise;
    }
    std::vector<std::string> Texts(Key key) const {
        return Has(key) ? ConfigurationValues::extractStringArrayFromString(Text(key)) : std::vector<std::string>();
    }

private:
    const Json& rules_;
};

template <class Config>
void ReadMovement(const Rules& rules, Config& config) {
    config.moving = rules.IsOn("moving");
    config.displacementMin = rules.Number("dispMin");
    config.displacementMax = rules.Number("dispMax");
    config.speedMin = rules.Number("speedMin");
    config.speedMax = rules.Number("speedMax");
}

MiniGameType TypeOf(const Rules& rules) {
    static constexpr std::pair<const char*, MiniGameType> types[] = {{"shootingrace", MiniGameType::TargetShoting},
                                                                     {"crossbar", MiniGameType::Crossbar},
                                                                     {"goalkeeper", MiniGameType::Goalkeeper},
                                                                     {"boxtakedown", MiniGameType::BoxTakedown}};
    for (auto [name, type] : types)
        if (Lower(rules.Text("type")) == name) return type;
    throw ConfigError(Str("there is no '", rules.Text("type"), "'"), "type");
}

void ReadTargets(const Rules& rules, MiniGameData& game) {
    game.useMovingTargets = rules.IsOn("movingTargets");
    game.useAnimatedTargets = rules.IsOn("animatedTargets");
    game.randomAnimatedTargets = rules.IsOn("randomTargets");
    game.animatedTargetsPattern = rules.Texts("targetsPattern");
    float speed;
    for (const std::string& part : rules.Texts("targetsSpeeds"))
        if (Parse(part, speed)) game.animatedTargetsSpeeds.push_back(speed);
    game.animatedTargetsLifes = rules.Whole("targetsLifes", 3);

    game.useWaves = rules.Has("wave");
    if (!game.useWaves) return;
    Rules wave = rules["wave"];
    game.waveConfig = {wave.Whole("targetCountMin", 1), wave.Whole("targetCountMax", 1), wave.Whole("spawnAt", 0)};
}

void ReadBoxes(const Rules& rules, BoxTakedownChallengeConfig& boxes) {
    boxes.boxTakedownSets = rules.Texts("boxsets");
    boxes.useSequence = rules.Whole("useSequence", 0) == 1;
    std::string rule = rules.Text("ruleType");
    if (rule == "allButRed") boxes.RuleType = BoxTakedownRuleType::KeepRedsUp;
    if (rule == "points") boxes.RuleType = BoxTakedownRuleType::Points;
    boxes.boxPoint = rules.Whole("boxPoint", 1);
    boxes.redBoxPoints = rules.Has("redBoxPoint") ? rules.Whole("redBoxPoint", 1) : -1;
}

void ReadObstacles(const Rules& rules, MiniGameData& game) {
    game.useFireRing = rules.Has("fireRing");
    if (game.useFireRing) ReadMovement(rules["fireRing"], game.fireRingConfig);
    game.useWall = rules.Has("wall");
    if (game.useWall) {
        ReadMovement(rules["wall"], game.wallConfig);
        game.wallConfig.wallConfig = rules["wall"].Whole("wallConfig", 0);
    }
    game.useWind = rules.Has("wind");
    if (game.useWind) {
        Rules wind = rules["wind"];
        game.windConfig = {wind.Number("accelerationMin"), wind.Number("accelerationMax"), wind.Number("speedMax")};
    }
}

void ReadBotShots(const Rules& rules, MiniGameData& game) {
    if (rules.Has("redAndBlue")) {
        Rules shots = rules["redAndBlue"];
        game.redBlueConfig = {true, shots.Whole("shotCount", 0), shots.Number("blueChance"),
                              shots.Number("maxSameColor")};
        game.canDoSpecialMoves = shots.IsOn("canDoSpecialMoves");
    }
    if (rules.Has("botShoot")) {
        game.redBlueConfig = {false, rules["botShoot"].Whole("shotCount", 0), 0, 0};
        game.canDoSpecialMoves = rules["botShoot"].IsOn("canDoSpecialMoves");
    }
}

void ReadCrossbar(const Rules& bar, CrossbarChallengeConfig& config) {
    config.crossbarActivePortion = bar.Number("activePortion", 1);
    config.crossbarActivePortionVariance = bar.Number("variance", 0);
    config.crossbarActivePortionReductionStep = bar.Number("reductionStep", 0);
    config.crossbarActivePortionMinValue = bar.Number("minValue", 0.05f);
    config.activePortionSpeed = bar.Number("speed", 0);
    config.activePortionSpeedIncrementStep = bar.Number("speedIncrementStep", 0);
    config.activePortionMaxSpeed = bar.Number("maxSpeed", 1);
    config.activePortionMaxMovement = bar.Number("maxMovement", 0.5f);
}

}  // namespace

void CareerStageData::parseGameplayConfiguration() {
    Json json;
    std::string problem;
    ParseJson(gameplayConfigJson, json, &problem);
    Rules rules(json);
    if (stageType == CareerStageTypes::multi) {
        if (!rules.Has("tierId")) Log::Error(Str("ERROR PARSING JSON of stage ", ID, ": it has no tierId ", problem));
        multiPlayerTierId = rules.Whole("tierId", 1);
        return;
    }

    try {
        if (!json.IsObject()) throw ConfigError("is no JSON object " + problem, "gamePlayJson");
        auto game = std::make_shared<MiniGameData>();
        minigameData = game;
        game->minigameType = TypeOf(rules);
        if (StarsDataList.empty()) throw ConfigError("there is no score to reach");
        game->completeScore = StarsDataList[0].value;
        ReadTargets(rules, *game);
        game->useTimeLimit = rules.Has("timeLimit");
        if (game->useTimeLimit) game->timeLimit = static_cast<float>(rules.Whole("timeLimit", 20));
        game->useLifesLimit = rules.Has("livesLimit");
        if (game->useLifesLimit) game->lifesLimit = rules.Whole("livesLimit", 3);
        ReadBoxes(rules, game->boxTakedownConfig);
        ReadObstacles(rules, *game);
        ReadBotShots(rules, *game);
        if (rules.Has("crossbar")) ReadCrossbar(rules["crossbar"], game->crossbarChallengeConfig);
        tryAgainValue = rules.Has("tryAgain") ? rules.Number("tryAgain") : game->useLifesLimit ? 1.0f : 15.0f;
        tryAgainCost = rules.Has("tryAgainCost") ? rules.Number("tryAgainCost") : 5.0f;
    } catch (const ConfigError& error) {
        Log::Error(Str("ERROR PARSING JSON MINIGAME of stage ", ID, ": ", error.what()));
    }
}
