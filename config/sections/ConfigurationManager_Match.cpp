// Tuning of the match.
#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "match/skills/Skill.h"
#include "match/TargetData.h"
#include "match/wall/WallManager.h"

using namespace engine;

void ConfigurationManager::ParseSkills() {
    skillList.clear();
    ForEachEntry("skillsList", [&](const Json& entry) {
        if (!IsNewEnough(entry)) return;
        auto data = std::make_shared<SkillData>();
        data->ID = ExtractIntFromDictionary("id", entry, 0);
        data->QuantityId = ExtractIntFromDictionary("quantityId", entry, 0);
        data->Type = RequiredEnum<SkillTypes>("type", entry);
        data->MaxValuePerLevelString = TextOrNothing("maxValuePerLevel", entry);
        data->Icon = TextOrNothing("icon", entry);
        data->TitleTag = TextOrNothing("title", entry);
        data->DescTag = TextOrNothing("desc", entry);
        data->SkillColor = ExtractColorFromString("skillColor", entry).ToColor();
        data->productData = otherProductsDictionaryByProductId.Get(data->ID);
        if (!data->productData) throw ConfigError(Str("there is no upgrade ", data->ID), "id");
        data->UpgradeCosts = data->productData->priceList;

        auto skill = std::make_shared<Skill>();
        skill->skillData = data;
        skill->ID = data->ID;
        skill->Type = data->Type;
        skillList.push_back(skill);
    });
}

void ConfigurationManager::ParseTargets() {
    targetsDictionary.clear();
    ForEachEntry("targetsData", [&](const Json& entry) {
        if (!IsNewEnough(entry)) return;
        auto type = RequiredEnum<TargetType>("targetType", entry);
        int inner = RequiredInt("innerPoints", entry), outer = RequiredInt("outerPoints", entry);
        targetsDictionary.Add(type, std::make_shared<TargetData>(TargetData{type, inner, outer}));
    });
}

void ConfigurationManager::ParseAISkills() {
    auto parse = [&]<class Skills>(Key section, ConfigTable<std::string, Skills>& table, auto read) {
        table.clear();
        ForEachEntry(section, [&](const Json& level) {
            auto skills = std::make_shared<Skills>();
            read(*skills, [&](Key name, auto otherwise) { return ExtractAISkill(level, name, otherwise); });
            table.Add(RequiredText("skillLevel", level), skills);
        });
    };
    using Numbers = std::vector<float>;
    parse("AISkillsStrikerSR", AISkillsStrikerSR_Dictionary, [](auto& skills, auto read) {
        skills.baseAngleAccuracy = read("baseAngleAccuracy", Numbers{77, 69, 64});
        skills.baseBullseyeFixedAccuracy = read("baseBullseyeFixedAccuracy", Numbers{80, 75, 70});
        skills.baseBullseyeFixedPerfectChance = read("baseBullseyeFixedPerfectChance", Numbers{69, 65, 60});
        skills.nextShotDelayMin = read("nextShotDelayMin", 0.37f);
        skills.nextShotDelayMax = read("nextShotDelayMax", 0.6f);
        skills.nextShotDelayMinWallsCoeff = read("nextShotDelayMinWallsCoeff", 1.13f);
        skills.nextShotDelayMaxWallsCoeff = read("nextShotDelayMaxWallsCoeff", 1.17f);
        skills.nextShotDelayMinMovingWallsCoeff = read("nextShotDelayMinMovingWallsCoeff", 1.16f);
        skills.nextShotDelayMaxMovingWallsCoeff = read("nextShotDelayMaxMovingWallsCoeff", 1.32f);
    });
    parse("AISkillsStrikerFK", AISkillsStrikerFK_Dictionary, [](auto& skills, auto read) {
        skills.slowShotChance = read("slowShotChance", 20.0f);
        skills.normalShotChance = read("normalShotChance", 50.0f);
        skills.willGoalChance = read("willGoalChance", 76.0f);
    });
    parse("AISkillsGoalkeeper", AISkillsGoalkeeper_Dictionary,
          [](auto& skills, auto read) { skills.baseSaveChance = read("baseSaveChance", 59.0f); });
}

float ConfigurationManager::ExtractAISkill(const Json& level, Key name, float defaultValue) const {
    return ExtractFloatFromDictionary(name, level, defaultValue);
}

std::vector<float> ConfigurationManager::ExtractAISkill(const Json& level, Key name,
                                                        std::vector<float> defaultValue) const {
    std::string text = ExtractStringFromDictionary(name, level, "");
    return text.empty() ? defaultValue : ParseFloatArray(text);
}

// Reads "[0,1,1,0,0];[1,1,0,0,0]".
static std::vector<std::vector<int>> WallPatterns(const std::string& text) {
    std::vector<std::vector<int>> patterns;
    for (const std::string& pattern : Split(text, ';')) {
        if (pattern.size() < 2) throw ConfigError(Str("'", pattern, "' is no pattern of a wall"));
        patterns.push_back(
            ConfigurationValues::extractIntArrayFromString(std::string_view(pattern).substr(1, pattern.size() - 2)));
    }
    return patterns;
}

// If there are several entries, the last one is used.
void ConfigurationManager::ParseWalls() {
    WallManager* walls = WallManager::Get();
    ForEachEntry("wallsConfigurationList", [&](const Json& entry) {
        auto targetRace = WallPatterns(RequiredText("targetRace", entry));
        auto freeKicks = WallPatterns(RequiredText("freeKicks", entry));
        if (!walls) return;
        walls->ResetWallConfigTargetRace();
        walls->ResetWallConfigFreeKicks();
        for (const std::vector<int>& pattern : targetRace) walls->SetWallConfigTargetRace(pattern);
        for (const std::vector<int>& pattern : freeKicks) walls->SetWallConfigFreeKicks(pattern);
    });
}

// ---- Getters

template <class Skills>
static Skills SkillsOf(const std::shared_ptr<Skills>& skills) {
    return skills ? *skills : Skills();
}

AISkillsStrikerSR ConfigurationManager::GetAISkillsStrikerSR(Key skillLevel) const {
    auto skills = AISkillsStrikerSR_Dictionary.Get(skillLevel);
    if (!skills) ReportMissing(Str("bot striker '", skillLevel, "' for shooting races"));
    return SkillsOf(skills);
}

AISkillsStrikerFK ConfigurationManager::GetAISkillsStrikerFK(Key skillLevel) const {
    auto skills = AISkillsStrikerFK_Dictionary.Get(skillLevel);
    if (!skills) ReportMissing(Str("bot striker '", skillLevel, "' for free kicks"));
    return SkillsOf(skills);
}

float ConfigurationManager::GetAISkillsGoalkeeper(Key skillLevel) const {
    auto skills = AISkillsGoalkeeper_Dictionary.Get(skillLevel);
    if (!skills) ReportMissing(Str("bot keeper '", skillLevel, "'"));
    return SkillsOf(skills).baseSaveChance;
}

int ConfigurationManager::GetTargetPoints(TargetType type, TargetPart part) const {
    std::shared_ptr<TargetData> target = targetsDictionary.Get(type);
    if (!target) {
        ReportMissing("target '" + NameOf(type) + "'");
        return 0;
    }
    return part == TargetPart::Inner ? target->innerPoints : target->outerPoints;
}

void ConfigurationManager::SetTargetPoints(TargetType type, TargetPart part, int points) {
    if (std::shared_ptr<TargetData> target = targetsDictionary.Get(type))
        (part == TargetPart::Inner ? target->innerPoints : target->outerPoints) = points;
}

float ConfigurationManager::GetParsedHeightForDirectShot(GameType gameType) const {
    return gameType == GameType::PenaltyKicks ? heightForDirectShotFK : heightForDirectShotSR;
}

float ConfigurationManager::GetBotReplayChance(bool shouldCatch) {
    if (botReplayChanceBase < 0)
        botReplayChanceBase = ExtractFloatFromDictionary("BReplayChance", generalDictionary, 0);
    if (botReplayChanceIncremented < 0)
        botReplayChanceIncremented = ExtractFloatFromDictionary("BReplayChanceIncremented", generalDictionary, 0);
    return shouldCatch ? botReplayChanceBase : botReplayChanceIncremented;
}

int ConfigurationManager::GetBotNameRandomMin() const {
    return ExtractIntFromDictionary("b_name_min", generalDictionary, 1000000);
}

int ConfigurationManager::GetBotNameRandomMax() const {
    return ExtractIntFromDictionary("b_name_max", generalDictionary, 10000000);
}

bool ConfigurationManager::FlawLessBounceCheck() const {
    return SwitchOr("flawLessBounceCheck", generalDictionary, false);
}

int ConfigurationManager::FlawLessBounceCheckCount() const {
    return ExtractIntFromDictionary("flawLessBounceCheckCount", generalDictionary, 4);
}
