#include "customization/catalogue/CustomizationBotConfiguration.h"

#include <regex>

#include "customization/catalogue/CustomizationItemData.h"
#include "customization/Lists.h"

bool CustomizationBotConfiguration::CanBeUsed(CharacterFilterFlag characters, int level) const {
    return Overlap(characters, characterMask) && level >= fromLevel && (toLevel <= 0 || level < toLevel);
}

bool CustomizationBotConfiguration::CanEquipType(const CustomizationItemType& type) const {
    return !IsAmong(excludedTypeTags, type.typeTag);
}

float CustomizationBotConfiguration::GetPremiumProbability() const {
    return std::clamp(premiumPercentage, 0.0f, 100.0f);
}

float CustomizationBotConfiguration::GetVipProbability() const {
    return std::clamp(vipPercentage, 0.0f, 100.0f);
}

float CustomizationBotConfiguration::GetCommonProbability() const {
    return std::max(100 - vipPercentage - premiumPercentage, 0.0f);
}

void CustomizationBotConfiguration::ReadActiveSlotsPercentages(const std::string& activeSlotsPercentagesRaw) {
    static const std::regex pair(R"rx((\d+)\s*:\s*"\s*([^"]+)")rx");
    std::vector<StringPercentage> pairs;
    for (std::sregex_iterator found(activeSlotsPercentagesRaw.begin(), activeSlotsPercentagesRaw.end(), pair), none;
         found != none; ++found) {
        int percentage;
        if (engine::Parse((*found)[1].str(), percentage))
            pairs.push_back({static_cast<float>(percentage), (*found)[2].str()});
    }
    if (!pairs.empty() || activeSlotsPercentagesRaw.empty()) activeSlotsPercentages = pairs;
}
