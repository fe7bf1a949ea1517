// Experience levels, and which levels are shown for opponents.
#include "app/LevelPerceptionConfiguration.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"

using engine::Str;

void ConfigurationManager::ParseProgressionList() {
    progressDictionary.clear();
    ForEachEntry("xpProgressionList",
                 [&](const Json& entry) { AddOnce(progressDictionary, RequiredInt("id", entry), entry); });
}

int ConfigurationManager::PlayerLevel() {
    PlayerData* player = PlayerData::Instance();
    return player ? player->userData.Level() : 0;
}

int ConfigurationManager::LastLevel() const {
    return std::max(static_cast<int>(progressDictionary.size()) - 1, 0);
}

int ConfigurationManager::GetXPToNextLevel() const {
    return GetXPToNextLevel(PlayerLevel());
}
int ConfigurationManager::GetXPToNextLevel(int level) const {
    return NeededInt("xpNeeded", progressDictionary.Find(level), Str("level ", level));
}
int ConfigurationManager::GetLevelUpGoldPrize(int playerLevel) const {
    return NeededInt("cashAward", progressDictionary.Find(playerLevel), Str("level ", playerLevel));
}
int ConfigurationManager::GetLevelUpCashPrize(int playerLevel) const {
    return NeededInt("coinsAward", progressDictionary.Find(playerLevel), Str("level ", playerLevel));
}

// Uses the last entry for this client. Consecutive ranges with the same player level are combined.
LevelPerceptionConfiguration ConfigurationManager::ParseLevelPerceptionConfiguration() const {
    LevelPerceptionConfiguration perception;
    const Json* chosen = nullptr;
    for (const Json& entry : latestConfiguration["levelPerception"].List())
        if (IsNewEnough(entry, "clientMinVersion")) chosen = &entry;
    if (!chosen || !HasSection("levelPerceptionRanges")) return perception;

    perception.maxDataInRam = ExtractIntFromDictionary("maxDataInRam", *chosen, 30);
    perception.maxDataOnDisk = ExtractIntFromDictionary("maxDataOnDisk", *chosen, 10);
    perception.recoveryPeriod = ExtractIntFromDictionary("recoveryPeriod", *chosen, 43200);
    perception.maxTimePeriod = ExtractIntFromDictionary("maxTimePeriod", *chosen, 86400);
    for (const Json& entry : latestConfiguration["levelPerceptionRanges"].List()) {
        int level = ExtractIntFromDictionary("fromPlayerLevel", entry, 0);
        auto& ranges = perception.levelRanges;
        if (ranges.empty() || ranges.back().playerLevel != level) ranges.push_back({level, {}});
        ranges.back().levelSpans.push_back(
            {ExtractIntFromDictionary("fromLevelDifference", entry, 5), ExtractIntFromDictionary("value", entry, -1)});
    }
    return perception;
}
