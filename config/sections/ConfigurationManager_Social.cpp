// Gifts, invitations, rating and chat.
#include "config/ConfigurationManager.h"
#include "net/ServerConnection.h"
#include "social/chat/BotChatAI.h"

void ConfigurationManager::ParseSocialList() {
    socialDictionary = LastTable("socialConfig");
}

void ConfigurationManager::ParseBotChat() {
    if (!HasSection("botChat")) return;
    Json chat = LastTable("botChat");
    *BotChatAI::botChatProb = ExtractIntFromDictionary("ChatProb", chat, 10);
    *BotChatAI::wonEmoticons = extractIntArrayFromDictionary("WonEmoticons", chat);
    *BotChatAI::wonPhrasesFK = extractIntArrayFromDictionary("WonPhrasesFK", chat);
    *BotChatAI::wonPhrasesSR = extractIntArrayFromDictionary("WonPhrasesSR", chat);
    *BotChatAI::loseEmoticons = extractIntArrayFromDictionary("LoseEmoticons", chat);
    *BotChatAI::losePhrasesFK = extractIntArrayFromDictionary("LosePhrasesFK", chat);
    *BotChatAI::losePhrasesSR = extractIntArrayFromDictionary("LosePhrasesSR", chat);
}

int ConfigurationManager::GetSocialParameter(Key parameter, int defaultValue) const {
    return ExtractIntFromDictionary(parameter, socialDictionary, defaultValue);
}
bool ConfigurationManager::GetSocialParameter(Key parameter, bool defaultValue) const {
    return SwitchOr(parameter, socialDictionary, defaultValue);
}
std::string ConfigurationManager::GetSocialParameter(Key parameter, const char* defaultValue) const {
    std::string text = TextOf(ExtractValue(parameter, socialDictionary));
    return text.empty() ? defaultValue : text;
}
int ConfigurationManager::GetAbTestedSocialParameter(Key parameter, int defaultValue) const {
    return ParseABTest(parameter, socialDictionary, defaultValue);
}

// The id of the account that sends free gifts; it depends on the server.
std::string ConfigurationManager::GetFreeGiftUserId() const {
    ServerConnection* connection = ServerConnection::Instance();
    switch (connection ? connection->currentServerData.category : ServerCategory::Local) {
        case ServerCategory::Live:
            return GetSocialParameter("freeGiftUserIdLive", "1");
        case ServerCategory::Staging:
            return GetSocialParameter("freeGiftUserIdStaging", "2");
        default:
            return GetSocialParameter("freeGiftUserIdDevelopment", "2");
    }
}
std::string ConfigurationManager::GetFreeGiftDisplayName() const {
    return GetSocialParameter("freeGiftDisplayName", "Quibbleton");
}
bool ConfigurationManager::FacebookLike_GetAreEnabled() const {
    std::string text = TextOf(ExtractValue("isFacebookLikeEnabled", socialDictionary));
    return text == "none" || engine::SameIgnoringCase(text, "true");
}
std::string ConfigurationManager::FacebookLike_GetFacebookLikePage() const {
    return {};
}
std::string ConfigurationManager::GetWhatsappUrl() const {
    return TextOr("whatsappUrl", socialDictionary, "https://quibbleton.example/share");
}

int ConfigurationManager::GetFacebookBonusValue() const {
    return NeededInt("facebookBonusCash", 0);
}
std::vector<int> ConfigurationManager::GetFacebookInviteLoginLevels() const {
    return WholeNumbers("facebookInviteLoginLevels");
}
std::vector<int> ConfigurationManager::GetFacebookInviteSpamRepeatIntervals() const {
    return WholeNumbers("facebookInviteSpamRepeatIntervals");
}
bool ConfigurationManager::IsInviteFriendPopupEnabled() const {
    return ExtractBoolFromDictionary("inviteFriendPopupEnabled", generalDictionary, false);
}
int ConfigurationManager::GetInviteFriendPopupLevelMin() const {
    return GetInt("inviteFriendPopupLevelMin", 4);
}
bool ConfigurationManager::IsFacebookInvitePrizePopupEnabled() const {
    return ExtractBoolFromDictionary("facebookInvitePrizePopupIsEnable", generalDictionary, false);
}

bool ConfigurationManager::GetRateIsEnabled() const {
    return GetGeneralParameter("rateIsEnabled", false);
}
int ConfigurationManager::GetRateMinGamesWonSinceStart() const {
    return GetInt("rateMinGamesWonSinceStart", 5);
}
int ConfigurationManager::GetRateMinGamesWonSinceLastPopup() const {
    return GetInt("rateMinGamesWonSinceLastPopup", 7);
}
int ConfigurationManager::GetRateMinConnectionTimeSeconds() const {
    return GetInt("rateMinConnectionTimeSeconds", 20);
}
int ConfigurationManager::GetRateNumMinimumSessionStarts() const {
    return GetInt("rateNumMinimumSessionStarts", 2);
}
int ConfigurationManager::GetRateMaxPopupsPerVersion() const {
    return GetInt("rateMaxPopupsPerVersion", 3);
}
int ConfigurationManager::GetRateDaysIntervalBeforeAskingAgain() const {
    return GetInt("rateDaysIntervalBeforeAskingAgain", 7);
}
bool ConfigurationManager::GetRateIntermediatePopupIsEnabledAndroid() const {
    return ExtractBoolFromDictionary("rateIntermediatePopupIsEnabledAndroid", generalDictionary, false);
}
bool ConfigurationManager::GetRateIntermediatePopupIsEnabledIos() const {
    return ExtractBoolFromDictionary("rateIntermediatePopupIsEnabledIos", generalDictionary, false);
}

int ConfigurationManager::ChatPhrasesCount() const {
    return GetInt("chatPhrasesCount", 6);
}
int ConfigurationManager::BotChatProb() const {
    return GetInt("botChatProb", 0);
}
std::vector<int> ConfigurationManager::NoDerisionChat() const {
    return WholeNumbers("noDerisionChat");
}
bool ConfigurationManager::NoDerisionChatEnabled() const {
    return GetGeneralParameter("noDerisionChatEnabled", true);
}
bool ConfigurationManager::MiniChatEnabled() const {
    return ParseABTest("miniChatEnabled", generalDictionary, true);
}
bool ConfigurationManager::MiniChatEnabledForFriendsOnly() const {
    return ParseABTest("miniChatEnabledForFriendsOnly", generalDictionary, false);
}

std::vector<int> ConfigurationManager::WholeNumbers(Key param) const {
    std::vector<int> numbers;
    for (const std::string& part : ParseStringArray(ExtractStringFromDictionary(param, generalDictionary, "none"))) {
        int number;
        if (engine::Parse(part, number))
            numbers.push_back(number);
        else
            ReportMissing("whole number in '" + part + "' of the general parameter '" + std::string(param) + "'");
    }
    return numbers;
}
