// General parameters and ad breaks.
#include "app/opponent/BotProfileCreator.h"
#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "match/Vazizo.h"
#include "progression/minigames/LuckyShotManager.h"

void ConfigurationManager::ParseGeneralList() {
    generalDictionary = LastTable("generalList");
    DisableCameraFix = ParseDisableCameraFix();

    int careerUnlockLevel = GetInt("careerUnlockLevel", 2);
    *PlayerData::MORE_UNLOCK_LEVEL = careerUnlockLevel;
    *CareerManager::CAREER_UNLOCK_LEVEL = careerUnlockLevel;
    *LuckyShotManager::LS_UNLOCK_LEVEL = GetInt("luckyShotUnlockLvl", 4);
    *CareerManager::CAREER_TIER_POPUP_AUTO_OPEN = GetInt("careerTierPopupAutoOpen", 1) > 0;
    if (HasKey("targetWindowTime", generalDictionary)) *Vazizo::targetWindowTime = GetFloat("targetWindowTime", 0.1f);
    if (HasKey("enableOpponentProfile", generalDictionary))
        *BotProfileCreator::enableOpponentProfile =
            ExtractBoolFromDictionary("enableOpponentProfile", generalDictionary, false);
    heightForDirectShotSR =
        ExtractFloatFromDictionary("heightForDirectShotSR", generalDictionary, heightForDirectShotSR);
    heightForDirectShotFK =
        ExtractFloatFromDictionary("heightForDirectShotFK", generalDictionary, heightForDirectShotFK);
}

bool ConfigurationManager::ParseDisableCameraFix() const {
    return SwitchOr("disableCameraFix", generalDictionary, false);
}

void ConfigurationManager::ParseInterstitialsList() {
    interstitialsDictionary = engine::JsonObject();
    for (const Json& table : latestConfiguration["interstitialsList"].List()) {
        if (!table.IsObject()) continue;
        interstitialsDictionary = table;
        return;
    }
}

void ConfigurationManager::ParsePromotionPopupCooldownTime() {
    promotionPopupCooldownTime = NeededInt("promotionPopUpCooldownTime", 0);
}

int ConfigurationManager::NeededInt(Key param, int otherwise) const {
    int result;
    if (ConvertToInt(ExtractValue(param, generalDictionary), result)) return result;
    ReportMissing("whole number in the general parameter '" + std::string(param) + "'");
    return otherwise;
}

int ConfigurationManager::NeededInt(Key param, const Json* table, const std::string& owner) const {
    int result;
    if (table && ConvertToInt(ExtractValue(param, *table), result)) return result;
    ReportMissing(engine::Str("whole number in '", param, "' of ", owner));
    return 0;
}

bool ConfigurationManager::KeptSwitch(std::optional<bool>& kept, Key param, const Json& dictionary) {
    if (!kept || !abTestedDataReady) kept = ParseABTest(param, dictionary, false);
    return *kept;
}

int ConfigurationManager::GetInt(Key id, int defaultValue) const {
    return ExtractIntFromDictionary(id, generalDictionary, defaultValue);
}
float ConfigurationManager::GetFloat(Key id, float defaultValue) const {
    return NumberOr(id, generalDictionary, defaultValue);
}
bool ConfigurationManager::GetBool(Key id) const {
    float number;
    return SwitchOr(id, generalDictionary, false) ||
           (ConvertToFloat(ExtractValue(id, generalDictionary), number) && number != 0);
}
std::string ConfigurationManager::GetString(Key id) const {
    return TextOf(ExtractValue(id, generalDictionary));
}

int ConfigurationManager::GetGeneralParameter(Key parameter, int defaultValue) const {
    return GetInt(parameter, defaultValue);
}
float ConfigurationManager::GetGeneralParameter(Key parameter, float defaultValue) const {
    return GetFloat(parameter, defaultValue);
}
bool ConfigurationManager::GetGeneralParameter(Key parameter, bool defaultValue) const {
    return SwitchOr(parameter, generalDictionary, defaultValue);
}
std::string ConfigurationManager::GetGeneralParameter(Key parameter, const char* defaultValue) const {
    return TextOr(parameter, generalDictionary, defaultValue);
}

int ConfigurationManager::GetInterstitialsParameter(Key parameter, int defaultValue) const {
    return ExtractIntFromDictionary(parameter, interstitialsDictionary, defaultValue);
}
float ConfigurationManager::GetInterstitialsParameter(Key parameter, float defaultValue) const {
    return NumberOr(parameter, interstitialsDictionary, defaultValue);
}
bool ConfigurationManager::GetInterstitialsParameter(Key parameter, bool defaultValue) const {
    return SwitchOr(parameter, interstitialsDictionary, defaultValue);
}
int ConfigurationManager::GetInterstitialsTriggerPercent(Key id) const {
    return ParseABTest(id, interstitialsDictionary, 0);
}
bool ConfigurationManager::AdBreakIsEnabled() {
    return KeptSwitch(adBreakIsEnabled, "adBreakIsEnabled", interstitialsDictionary);
}

int ConfigurationManager::GetFakeAvatarIdCharsLimit() const {
    return NeededInt("newAvatarIdCharsLimit", 0);
}
bool ConfigurationManager::IsUpgradeInfoPopupEnabled() const {
    return ExtractBoolFromDictionary("upgradeInfoPopupEnabled", generalDictionary, false);
}

// These values are read once, and kept until the game ends, even if a newer configuration arrives.
int ConfigurationManager::GetMaxConcurrentImageRequests() {
    if (maxConcurrentImageRequests < 0) maxConcurrentImageRequests = GetInt("maxConcurrentImageRequests", 0);
    return maxConcurrentImageRequests;
}
const std::string& ConfigurationManager::GetUsernameLimitCharacters() {
    if (usernameLimitCharacters.empty()) usernameLimitCharacters = GetString("usernameLimitCharacters");
    return usernameLimitCharacters;
}
int ConfigurationManager::GetMaxPingInactivityTime() {
    if (!getMaxPingInactivityTime) getMaxPingInactivityTime = NeededInt("maxPingInactivityTime", 10);
    return *getMaxPingInactivityTime;
}
int ConfigurationManager::GetMinPingInactivityTime() {
    if (!getMinPingInactivityTime) getMinPingInactivityTime = NeededInt("minPingInactivityTime", 3);
    return *getMinPingInactivityTime;
}

int ConfigurationManager::GetMaxWaitingForMatching() const {
    return GetInt("maxWatingMatchTime", 60);
}
float ConfigurationManager::GetRttValueForCompensation() const {
    return static_cast<float>(GetInt("rttCompThreshold", 0));
}
float ConfigurationManager::GetRttValueForCompensationRemove() const {
    return static_cast<float>(GetInt("rttCompRemove", 0));
}
bool ConfigurationManager::IsRealPopulationForced() const {
    return GetString("realPopulation") == "1";
}

bool ConfigurationManager::NewUserPanelIsEnabled() {
    return KeptSwitch(showNewUserPanel, "useNewUserPanel", generalDictionary);
}
bool ConfigurationManager::ExclamationPointOnFooterIsEnabled() {
    return KeptSwitch(showExclamationPoint, "showExclamationPoint", generalDictionary);
}
bool ConfigurationManager::CollectRewardBalloonIsEnabled() {
    return KeptSwitch(collectRewardBalloonIsActive, "collectRewardBalloonIsActive", generalDictionary);
}
