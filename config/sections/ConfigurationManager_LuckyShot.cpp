// The lucky shot.
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "progression/minigames/LuckyShotData.h"
#include "progression/minigames/LuckyShotPrize.h"

using namespace engine;
using PrizeType = vazizo::user_info_update::type_enum;

// Skips entries that can't be parsed.
void ConfigurationManager::ParseLuckyShotData() {
    if (!HasSection("luckyShotData")) return;
    luckyShotDataById.clear();
    ForEachEntry("luckyShotData", [&](const Json& entry) {
        if (!IsNewEnough(entry, "clientMinVersion")) return;
        auto number = [&](Key key) { return ExtractFloatFromDictionary(key, entry, 0); };
        auto readName = [&](Key key, auto& field) {
            std::string name = ExtractStringFromDictionary(key, entry, "");
            if (!ParseEnum(name, field, true)) throw ConfigError(Str("there is no '", name, "'"), std::string(key));
        };
        try {
            auto data = std::make_shared<LuckyShotData>();
            data->id = ExtractIntFromDictionary("id", entry, 0);
            data->windPower = number("windPower");
            readName("windDirection", data->windDirection);
            data->targetPosX = number("targetPosX");
            data->targetPosY = number("targetPosY");
            readName("distance", data->distance);
            readName("position", data->position);
            data->wallSpeed = number("wallSpeed");
            data->wallDisplacement = number("wallDisplacement");
            if (!HasKey("wallConfiguration", entry)) throw ConfigError("is missing", "wallConfiguration");
            data->wallConfiguration = extractIntArrayFromDictionary("wallConfiguration", entry);
            readName("wallPosition", data->wallPosition);
            data->clientMinVersion = ExtractIntFromDictionary("clientMinVersion", entry, 0);
            data->radiuses = extractFloatArrayFromDictionary("targetRadiuses", entry);
            data->stadiumId = ExtractIntFromDictionary("stadiumId", entry, 1);
            luckyShotDataById.Add(data->id, data);
        } catch (const ConfigError& error) {
            Log::Error(Str("Exception when parsing lucky shot data, check enum syntax! ", error.what()));
        }
    });
}

// `type` is "coins", "cash", or the id of a timed bag.
static PrizeData PrizeOf(const std::string& type, int amount, int iconId) {
    PrizeData prize{amount, PrizeType::timed_bag, 0, iconId};
    if (type == "coins")
        prize.prizeType = PrizeType::coins;
    else if (type == "cash")
        prize.prizeType = PrizeType::cash;
    else
        Parse(type, prize.bagId);
    return prize;
}

// If the lists have different lengths, the set has no prizes.
void ConfigurationManager::ParseLuckyShotPrize() {
    if (!HasSection("luckyShotPrizes")) return;
    luckyShotPrizeById.clear();
    ForEachEntry("luckyShotPrizes", [&](const Json& entry) {
        for (const char* key : {"PrizesAmount", "PrizesType", "PrizesIconID"})
            if (!HasKey(key, entry)) throw ConfigError("is missing", key);
        std::vector<int> amounts = extractIntArrayFromDictionary("PrizesAmount", entry);
        std::vector<std::string> types = extractStringArrayFromDictionary("PrizesType", entry);
        std::vector<int> icons = extractIntArrayFromDictionary("PrizesIconID", entry);

        auto set = std::make_shared<LuckyShotPrize>();
        set->id = ExtractIntFromDictionary("PrizeSetID", entry, 0);
        if (ExtractStringFromDictionary("PrizeTag", entry, "") != "daily_free")
            set->prizeTag = LuckyShotPrize::PrizeTagType::Premium;
        if (amounts.size() == types.size() && types.size() == icons.size())
            for (size_t i = 0; i < types.size(); ++i) set->prizes.push_back(PrizeOf(types[i], amounts[i], icons[i]));
        luckyShotPrizeById.Add(set->id, set);
    });
}

std::optional<LuckyShotData> ConfigurationManager::GetLuckyShotDataById(int id) const {
    auto data = luckyShotDataById.Get(id);
    return data ? std::optional(*data) : std::nullopt;
}

std::shared_ptr<LuckyShotPrize> ConfigurationManager::GetLuckyShotPrizeById(int id) const {
    return luckyShotPrizeById.Get(id);
}
