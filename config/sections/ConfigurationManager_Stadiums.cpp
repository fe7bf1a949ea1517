// Stadiums, their scenes and their weather.
#include "config/ConfigurationManager.h"
#include "core/text/StringExtensions.h"
#include "engine/base/Random.h"
#include "stage/personalization/StadiumConfiguration.h"
#include "stage/weather/WeatherManager.h"

using namespace engine;

// If names repeat, the first fallback is kept, even from an earlier parse.
void ConfigurationManager::ParseWeatherFallbacks() {
    ForEachEntryIfAny("weatherFallbacks", [&](const Json& entry) {
        std::string original = TextOrNothing("original", entry), fallback = TextOrNothing("fallback", entry);
        if (original.empty() || fallback.empty()) return;
        original = StringExtensions::Capitalize(original);
        if (!WeatherManager::weatherNameFallbacks->contains(original))
            WeatherManager::weatherNameFallbacks->Set(original, StringExtensions::Capitalize(fallback));
    });
}

std::optional<std::vector<std::shared_ptr<StadiumConfiguration>>> ConfigurationManager::ParseStadiumConfigs() {
    if (!HasSection("stadiumConfig")) return std::nullopt;
    std::vector<std::shared_ptr<StadiumConfiguration>> stadiums;
    if (WeatherManager* weather = WeatherManager::Instance()) {
        weather->CareeWPS = ParseStadiumWeatherConfiguration();
        weather->CareerUpdateInterval = ExtractFloatFromDictionary("careerWeaterUpdateInterval", generalDictionary, 8);
        weather->minLevel = ExtractIntFromDictionary("minLevelForWeather", generalDictionary, 4);
    }
    ForEachEntry("stadiumConfig", [&](const Json& entry) {
        auto stadium = std::make_shared<StadiumConfiguration>();
        stadium->configName = TextOrNothing("configName", entry);
        stadium->id = ExtractIntFromDictionary("id", entry, 0);
        stadium->packageName = ExtractNullableString("package", entry);
        stadium->flagTextureId = TextOrNothing("flagTextureId", entry);
        stadium->flagUiUv = ExtractRectFromDictionary("flagUiUv", entry, {0.15f, 0.4f, 0.75f, 0.6f});
        stadium->bannerTextureId = TextOrNothing("bannerTextureId", entry);
        stadium->fieldTextureId = TextOrNothing("fieldTextureId", entry);
        stadium->particleTint = ExtractColorFromString("bengalaTint", entry).ToColor();
        stadium->enableOptionalElements = ExtractIntFromDictionary("optionalElements", entry, 1) > 0;
        stadium->isNight = ExtractIntFromDictionary("night", entry, 0) > 0;
        // Each name is also a key of this entry, which has up to three colours.
        for (const std::string& name : Split(ExtractNullableString("tintGroups", entry), ',')) {
            std::string tag(Trim(name)), colors = ExtractNullableString(tag, entry);
            if (colors.empty() || colors == "none") continue;
            StadiumConfiguration::RGBMaskTintGroup& group = stadium->tintGroups.emplace_back();
            group.groupTag = tag;
            Color* tints[] = {&group.tint1, &group.tint2, &group.tint3};
            std::vector<std::string> parts = Split(colors, ',');
            for (size_t i = 0; i < parts.size() && i < std::size(tints); ++i)
                *tints[i] = ExtractColorFromString(Trim(parts[i])).ToColor();
        }
        stadiums.push_back(stadium);
    });
    return stadiums;
}

OrderedMap<int, std::vector<StadiumWP>> ConfigurationManager::ParseStadiumWeatherConfiguration() const {
    OrderedMap<int, std::vector<StadiumWP>> weather;
    if (!HasSection("stadiumConfig")) return weather;
    ForEachEntry("weatherCareer", [&](const Json& entry) {
        weather[ExtractIntFromDictionary("chapterId", entry, 0)].push_back(
            {TextOrNothing("weatherType", entry), ExtractIntFromDictionary("weatherChance", entry, 0)});
    });
    return weather;
}

std::vector<std::pair<std::string, int>> ConfigurationManager::GetStadiumScenesChance(int id) const {
    std::vector<std::pair<std::string, int>> scenes;
    for (const Json& entry : latestConfiguration["stadiumSceneCareer"].List())
        if (ExtractIntFromDictionary("chapterId", entry, 0) == id)
            scenes.emplace_back(ExtractStringFromDictionary("sceneName", entry, ""),
                                ExtractIntFromDictionary("sceneChance", entry, 0));
    return scenes;
}

std::string ConfigurationManager::GetWeightedRandomSceneForStadium(int id, const std::string& defaultScene) const {
    std::vector<std::pair<std::string, int>> scenes = GetStadiumScenesChance(id);
    if (scenes.empty()) return defaultScene;
    int total = 0, reached = 0;
    for (const auto& [scene, weight] : scenes) total += weight;
    int drawn = Random::Shared().Range(0, total);
    for (const auto& [scene, weight] : scenes)
        if ((reached += weight) > drawn) return scene;
    return scenes[0].first;  // all weights are 0
}
