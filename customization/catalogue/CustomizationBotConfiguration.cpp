#include "customization/catalogue/CustomizationBotConfiguration.h"

#include <regex>

#include "engine/base/Text.h"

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
