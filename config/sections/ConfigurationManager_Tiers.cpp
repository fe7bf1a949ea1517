// Tiers: what a match costs and pays, and how and where it is played.
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"

using namespace engine;

void ConfigurationManager::ParseCostAndWinningsList() {
    tiersData.clear();
    ParseTiers(false);
    ParseTiers(true);
}

static bool IsComingSoon(const ConfigurationValues& values, const Json& entry) {
    return Lower(values.RequiredText("comingSoonFlag", entry)) == "yes";
}

void ConfigurationManager::ParseTiers(bool parseComingSoon) {
    std::vector<std::string> packages;
    ForEachEntry("playerMatchesList", [&](const Json& entry) {
        if (Lower(RequiredText("hidden", entry)) != "no" || !IsNewEnough(entry)) return;
        if (IsComingSoon(*this, entry) != parseComingSoon) return;
        auto tier = std::make_shared<TierData>();
        tier->id = RequiredInt("id", entry);
        ParseEnum(ExtractNullableString("package", entry), tier->package, true);
        tier->packageName = ExtractNullableString("packageName", entry);
        ParseTierData(entry, *tier);
        tiersData.Add(tier->id, tier);
        AddPackage(packages, tier->packageName);
    });
    if (!packages.empty()) RequestPackages("TiersAndStadiumsDownloadsManager", packages);
}

void ConfigurationManager::UpdateTiersData() {
    ForEachEntryIfAny("playerMatchesList", [&](const Json& entry) {
        auto tier = tiersData.Get(RequiredInt("id", entry));
        if (tier && !IsComingSoon(*this, entry)) ParseTierData(entry, *tier);
    });
}

void ConfigurationManager::ParseTierData(const Json& entry, TierData& tier) const {
    auto number = [&](Key key) { return RequiredInt(key, entry); };
    auto rate = [&](Key key) { return RequiredEnum<Rate>(key, entry); };

    tier.displayName = TextOrNothing("name", entry);
    if (HasKey("tierId", entry))
        tier.TierId = ExtractIntFromDictionary("tierId", entry, 0);
    else if (!Parse(tier.displayName.substr(std::max<size_t>(tier.displayName.size(), 1) - 1), tier.TierId))
        throw ConfigError("is missing, and the name ends in no digit", "tierId");
    tier.stageName = TextOrNothing("level", entry);
    tier.entryFee = ParseKVMap("feeAlternatives", entry, number("price"));
    tier.prize = ParseKVMap("prizeAlternatives", entry, number("prize"));
    tier.taxes = number("taxes");
    tier.pointsToWin = number("goalsNeeded");
    tier.gameplayType = RequiredEnum<GameplayTypes>("tierGameplay", entry);
    tier.gameplayRuleType = RequiredEnum<GameplayRuleTypes>("tierRule", entry);
    tier.turnTimeout = number("turnTimeout");
    tier.matchDuration = number("matchDuration");
    tier.rewardXpWin = number("xpRewardWin");
    tier.rewardXpLoss = number("xpRewardLose");
    tier.levelLock = ExtractIntFromDictionary("levelLock", entry, 0);
    tier.stadiumId = ExtractIntFromDictionary("stadiumId", entry, 0);

    tier.movingTargetsRate = rate("movingTargets");
    tier.luckyBallRate = rate("luckyBall");
    tier.tricks = number("tricks") == 1;
    tier.wallsRate = rate("walls");
    tier.movingWallSpeed = ExtractFloatFromDictionary("wallsSpeed", entry, 0);
    tier.movingWallDisplacement = ExtractFloatFromDictionary("wallsDisp", entry, 0);
    std::vector<std::string> pattern = Split(ExtractStringFromDictionary("wallPattern", entry, ""), ',');
    if (pattern.size() == 2)
        tier.wallPattern = {WholeNumber(pattern[0], "wallPattern"), WholeNumber(pattern[1], "wallPattern")};

    tier.isComingSoon = IsComingSoon(*this, entry);
    tier.titleBackgroundColor = ParseColor(RequiredText("backgroundColor", entry));
    tier.logoRect = ParseRect(RequiredText("logoRect", entry));
    tier.backgroundImage = ExtractNullableString("backgroundImage", entry);
    tier.logoImage = ExtractNullableString("logoImage", entry);
    tier.imagesBundleName = TextOrNothing("imagesBundleName", entry);
    tier.populationThresholds = ParseIntArray(RequiredText("populationThresholds", entry));
    tier.populationMultipliers = ParseFloatArray(RequiredText("populationMultipliers", entry));
    tier.populationRandomPlusPerc = ParseIntArray(RequiredText("populationRandomPlusPerc", entry));
}

std::string ConfigurationManager::GetTierName(int tierId) const {
    auto tier = tiersData.Get(tierId);
    if (!tier) ReportMissing(Str("tier ", tierId));
    return tier ? tier->stageName : "";
}

float ConfigurationManager::GetMaxExitTierTime() const {
    return GetFloat("maxExitTierTime", 0.5f);
}

bool ConfigurationManager::ShowPlayerLevelInMatchMaking() const {
    return ParseABTest("playerLevelInMatchMaking", generalDictionary, true);
}
