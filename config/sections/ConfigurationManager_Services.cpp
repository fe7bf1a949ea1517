// Consent, lag, languages, credits and video ads.
#include "config/ConfigurationManager.h"
#include "services/ads/VideoAdsData.h"
#include "services/platform/ZazudoVURO.h"

void ConfigurationManager::ParseLanguages() {
    auto language = [](const char* country, const char* name, const char* icon) {
        return LanguageData{{"countryCode", country}, {"languageName", name}, {"languageIcon", icon}};
    };
    languageDictionary.clear();
    if (HasSection("languageList")) {
        ForEachEntry("languageList", [&](const Json& entry) {
            LanguageData& data = languageDictionary[RequiredText("id", entry)];
            for (const char* id : {"countryCode", "languageName", "languageIcon"})
                data.Set(id, TextOrNothing(id, entry));
        });
    } else {
        languageDictionary = {{"en", language("en", "English", "UK")},  {"de", language("de", "Deutsch", "DE")},
                              {"es", language("es", "Español", "ES")},  {"fr", language("fr", "Français", "FR")},
                              {"it", language("it", "Italiano", "IT")}, {"pt", language("pt", "Português", "PT")},
                              {"ru", language("ru", "Русский", "RU")},  {"tr", language("tr", "Türkçe", "TR")}};
    }
    if (!languageDictionary.contains("fa")) languageDictionary.Set("fa", language("fa", "فارسی", "IR"));
}

void ConfigurationManager::ParseCredits() {
    creditsDictionary = LastTable("credits");
}

void ConfigurationManager::ParseVideoAds() {
    videoAdsDatas.clear();
    if (!HasSection("videoAds")) return;
    ForEachEntry("videoAds", [&](const Json& entry) {
        auto data = std::make_shared<VideoAdsData>();
        data->ID = RequiredInt("id", entry);
        data->Type = RequiredEnum<VideoAdsType>("type", entry);
        data->IsEnabled = ParseABTest("enabled", entry, false);
        data->Prize = RequiredInt("prize", entry);
        data->Chance = RequiredInt("chance", entry);
        data->DailyMax = ParseABTest("daylyMax", entry, 20);
        data->MinDay = RequiredInt("minDay", entry);
        data->TimeFromLast = RequiredInt("timeFromLast", entry);
        videoAdsDatas.Add(data->Type, data);
    });
}

void ConfigurationManager::ParseLagParams() {
    Json table = LastTable("lagParams");
    LagParamsStruct lag;
    auto read = [&](Key key, auto& field) {
        if constexpr (std::is_same_v<decltype(field), bool&>)
            field = ExtractBoolFromDictionary(key, table, field);
        else
            field = ExtractFloatFromDictionary(key, table, field);
    };
    read("inputLagEnabled", lag.InputLagEnabled);
    read("inputLagMaxRTT", lag.InputLagMaxRTT);
    read("inputLagMinRTT", lag.InputLagMinRTT);
    read("ballInputLagAttackerDefenderEnabled", lag.BallInputLagAttackerDefenderEnabled);
    read("ballInputLagAttackerDefenderThreshold", lag.BallInputLagAttackerDefenderThreshold);
    read("ballInputLagAttackerDefenderBigThreshold", lag.BallInputLagAttackerDefenderBigThreshold);
    read("ballInputLagAttackerDefenderFactor", lag.BallInputLagAttackerDefenderFactor);
    read("ballInputLagAttackerDefenderBigFactor", lag.BallInputLagAttackerDefenderBigFactor);
    read("ballInputLagShootingEnabled", lag.BallInputLagShootingEnabled);
    read("ballInputLagShootingLastShotWindow", lag.BallInputLagShootingLastShotWindow);
    read("ballInputLagShootingRTTLerpedAvg", lag.BallInputLagShootingRTTLerpedAvg);
    read("ballInputLagShootingFactor", lag.BallInputLagShootingFactor);
    read("stealInputLagEnabled", lag.StealInputLagEnabled);
    read("stealInputLagThreshold", lag.StealInputLagThreshold);
    read("stealInputLagFactor", lag.StealInputLagFactor);
    LagParams = lag;
}

void ConfigurationManager::ParseGdprParams() {
    ZazudoVURO* manager = ZazudoVURO::Instance();
    if (!manager || !HasSection("gdprParams")) return;
    Json table = LastTable("gdprParams");
    PrivacyPolicyParameters policy;
    policy.isEnabled = ExtractBoolFromDictionary("privacyPolicyPopupIsEnabled", table, true);
    policy.variationJustPolicyIsEnabled = ExtractBoolFromDictionary("enableVariationJustPrivacyPolicy", table, false);
    policy.variationPolicyWithAdConsentIsEnabled =
        ExtractBoolFromDictionary("EnableVariationPolicyWithAdConsent", table, true);
    policy.repetitionsMaxTimes = ExtractIntFromDictionary("privacyPolicyPopupRepetitionsMaxTimes", table, 5);
    policy.repetitionsSessionsInterval =
        ExtractIntFromDictionary("privacyPolicyPopupRepetitionsSessionsInterval", table, 2);
    AdConsentParameters consent;
    consent.denialTakesToVideo = ExtractBoolFromDictionary("adConsentDenialTakesToVideo", table, false);
    consent.repetitionsRequestsInterval =
        ExtractIntFromDictionary("adConsentPopupRepetitionsRequestsInterval", table, 1);
    manager->SetConfigurationParameters(policy, consent);
}

std::string ConfigurationManager::GetLanguageData(Key langId, Key id) const {
    const LanguageData* language = languageDictionary.Find(langId);
    const std::string* text = language ? language->Find(id) : nullptr;
    return text ? *text : "";
}

bool ConfigurationManager::ParseAreLanguageFlagsEnabled() const {
    return ExtractBoolFromDictionary("enableLanguageFlags_android", generalDictionary, true);
}

std::string ConfigurationManager::GetCredits(Key id) const {
    return ExtractNullableString(id, creditsDictionary);
}

std::shared_ptr<VideoAdsData> ConfigurationManager::VideoAds_Getdata(VideoAdsType type) const {
    return videoAdsDatas.Get(type);
}
bool ConfigurationManager::VideoAds_GetAreEnabled(VideoAdsType type) const {
    auto data = VideoAds_Getdata(type);
    return data && data->IsEnabled;
}
int ConfigurationManager::VideoAds_GetMinPerDay(VideoAdsType type) const {
    auto data = VideoAds_Getdata(type);
    return data ? data->MinDay : 0;
}
int ConfigurationManager::VideoAds_GetMaxPerDay(VideoAdsType type) const {
    auto data = VideoAds_Getdata(type);
    return data ? data->DailyMax : 0;
}
int ConfigurationManager::VideoAds_GetRewards(VideoAdsType type) const {
    auto data = VideoAds_Getdata(type);
    return data ? data->Prize : 0;
}
