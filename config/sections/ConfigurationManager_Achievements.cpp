// Achievements, the "What's new" popup, and the events that are reported to the server.
#include <limits>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "core/native/AndroidNativePlugins.h"
#include "engine/base/Log.h"
#include "net/ClientTriggersManager.h"
#include "net/ServerConnection.h"
#include "progression/achievements/Achievement.h"
#include "progression/achievements/AchievementsManager.h"
#include "promotions/game/panels/WhatsNewData.h"

using namespace engine;

// ---- Achievements

// If there are fewer types than amounts, the last type is repeated.
static std::vector<Achievement::AchiReward> Rewards(const std::vector<int>& amounts,
                                                    const std::vector<std::string>& types) {
    std::vector<Achievement::AchiReward> rewards;
    for (size_t i = 0; i < amounts.size(); ++i) {
        bool isCash = !types.empty() && SameIgnoringCase(Trim(types[std::min(i, types.size() - 1)]), "cash");
        rewards.push_back({amounts[i], isCash});
    }
    return rewards;
}

void ConfigurationManager::ParseAchievementsList() {
    *achievementsManagerInitialized = false;
    parsedAchiList.emplace();
    if (!latestConfiguration["achievementsList"].IsList()) return;
    ForEachEntry("achievementsList", [&](const Json& entry) {
        if (Lower(ParseABTest("enabled", entry, "No")) != "yes") return;
        auto text = [&](Key key) { return TextOf(ExtractValue(key, entry)); };
        auto achievement = std::make_shared<Achievement>();
        achievement->ID = RequiredInt("id", entry);
        achievement->hidden = ExtractIntFromDictionary("hidden", entry, 0) > 0;
        achievement->progressBar = ExtractIntFromDictionary("progressBar", entry, 0) > 0;
        achievement->TagTitle = ExtractNullableString("titleTag", entry);
        achievement->TagDesc = ExtractNullableString("descriptionTag", entry);
        achievement->ActionType = ExtractNullableString("actionType", entry);
        achievement->ActionData = ExtractNullableString("actionData", entry);
        achievement->LevelIds = ParseIntArray(text("levelIds"));
        achievement->AndroidID = ParseAndroidAchievementsIds(ParseStringArray(text("idAndroid")),
                                                             static_cast<int>(achievement->LevelIds.size()));
        achievement->LevelObjectives = ParseIntArray(text("levelObjectives"));
        achievement->AchiRewards = Rewards(ParseIntArray(text("prizes")), ParseStringArray(text("prizeTypes")));
        achievement->UISortingOrder = IntOrZero("sortingOrderUI", entry);
        achievement->minClientVersion = ExtractIntFromDictionary("minVersion", entry, 0);
        achievement->maxClientVersion = ExtractIntFromDictionary("maxVersion", entry, 0);
        parsedAchiList->push_back(achievement);
    });
    TryInitializeAchievementsManager();
}

const std::vector<std::shared_ptr<Achievement>>& ConfigurationManager::GetParsedAchiList() {
    if (!parsedAchiList) Try(&ConfigurationManager::ParseAchievementsList);
    return *parsedAchiList;
}

void ConfigurationManager::TryInitializeAchievementsManager() {
    ConfigurationManager* configuration = Instance();
    AchievementsManager* manager = AchievementsManager::Instance();
    if (*achievementsManagerInitialized || !configuration || !manager) return;
    if (!configuration->parsedAchiList || configuration->parsedAchiList->empty()) return;
    PlayerData* player = PlayerData::Instance();
    try {
        manager->Initialize(configuration->CurrentClientVersionId(), player ? player->userData.id : "",
                            *configuration->parsedAchiList);
        *achievementsManagerInitialized = true;
    } catch (const std::exception& error) {
        Log::Warning(Str("[Achievements] Failed to initialize achievements manager: ", error.what()));
    }
}

bool ConfigurationManager::ShouldSkipNativeAchievementsInit() {
    return *ServerConnection::UseOfflineBackend || AndroidNativePlugins::ShouldSkipOptionalNativeSdks();
}

// Parts are "2:id" for a level, or "id" for level 0; other parts are ignored.
std::vector<std::string> ConfigurationManager::ParseAndroidAchievementsIds(
    const std::vector<std::string>& androidIdsByLevel, int numberOfLevels) {
    std::vector<std::string> ids(numberOfLevels);
    for (const std::string& part : androidIdsByLevel) {
        std::vector<std::string> pair = Split(part, ':');
        int level = 0;
        if (part.empty() || pair.size() > 2 || (pair.size() == 2 && !Parse(pair[0], level))) continue;
        if (level >= 0 && level < numberOfLevels) ids[level] = pair.back();
    }
    return ids;
}

// ---- The "What's new" popup

// Uses the rule with the lowest priority number, from 0; of several, the first.
void ConfigurationManager::ParseWhatsNewRules() {
    *WHATSNEW_RULES_PARSE_NEEDED = false;
    if (!HasSection("whatsNewRules")) whatsNewRulesData = nullptr;
    int best = 10000;
    for (const Json& entry : latestConfiguration["whatsNewRules"].List()) {
        int priority = ExtractIntFromDictionary("priority", entry, -1);
        if (priority < 0 || priority >= best) continue;
        best = priority;

        constexpr int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
        auto number = [&](Key key, int otherwise) { return ExtractIntFromDictionary(key, entry, otherwise); };
        auto text = [&](Key key) { return ExtractStringFromDictionary(key, entry, ""); };
        auto rules = std::make_shared<WhatsNewConfigRulesData>();
        rules->clientMinVersion = number("clientMinVersion", lowest);
        rules->clientMaxVersion = number("clientMaxVersion", highest);
        rules->configMinVersion = number("configMinVersion", lowest);
        rules->configMaxVersion = number("configMaxVersion", highest);
        rules->playerMinLevel = number("playerMinLevel", 0);
        rules->playerMaxLevel = number("playerMaxLevel", 1000);
        rules->startDate = ExtractGDateFromDictionary("startDate", entry);
        rules->endDate = ExtractGDateFromDictionary("endDate", entry);
        rules->fadeToBlackBeforeAction = ExtractBoolFromDictionary("fadeToBlack", entry, false);
        rules->actionContinue = ExtractEnumFromDictionary("actionContinue", entry, rules->actionContinue);
        rules->canClose = ExtractBoolFromDictionary("canClose", entry, false);
        rules->headerPrefabName = text("headerPrefabName");
        rules->titleId = text("titleId");
        rules->descriptionId = text("descriptionId");
        rules->buttonId = text("buttonId");
        rules->updateVersion = ToText(ExtractFloatFromDictionary("updateVersion", entry, 0));
        rules->extraDataElement = text("extraDataElement");
        rules->extraDataButton = text("extraDataButton");
        rules->secondsBeforePopupClosing = ExtractFloatFromDictionary("secondsBeforePopupClosing", entry, 0);
        rules->showCollectParticles = ExtractBoolFromDictionary("showCollectParticles", entry, true);
        whatsNewRulesData = rules;
    }
}

std::shared_ptr<WhatsNewConfigRulesData> ConfigurationManager::GetWhatsNewRules() {
    if (*WHATSNEW_RULES_PARSE_NEEDED) ParseWhatsNewRules();
    return whatsNewRulesData;
}

// ---- Events that are reported to the server

void ConfigurationManager::ParseClientEventTriggers() {
    ClientTriggersManager* manager = ClientTriggersManager::Get();
    if (!manager || !latestConfiguration["clientTriggers"].IsList()) return;
    std::vector<std::shared_ptr<ClientTriggerDescription>> triggers;
    for (const Json& entry : latestConfiguration["clientTriggers"].List()) {
        if (!ExtractBoolFromDictionary("active", entry, false)) continue;
        auto trigger = std::make_shared<ClientTriggerDescription>();
        trigger->id = ExtractIntFromDictionary("id", entry, -1);
        trigger->eventType = ExtractEnumFromDictionary("eventType", entry, trigger->eventType);
        trigger->isSingle = ExtractBoolFromDictionary("isSingle", entry, false);
        trigger->rawParameters = ExtractStringFromDictionary("parameters", entry, "");
        if (trigger->id >= 0) triggers.push_back(trigger);
    }
    manager->SetData(triggers);
}
