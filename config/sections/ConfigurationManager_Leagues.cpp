// Leaderboards: their leagues, ranks and prizes.
#include <set>

#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "events/league/WclManager.h"
#include "events/league/wcPrizeEntryData.h"
#include "protocol/leaderboard_entry.h"
#include "protocol/seasonal_leaderboard_response.h"

using namespace engine;

void ConfigurationManager::ParseLeagueData() {
    leaguesDictionary.clear();
    ForEachEntry("leaguesList",
                 [&](const Json& entry) { AddOnce(leaguesDictionary, RequiredInt("id", entry), entry); });
}

void ConfigurationManager::ParseLeaderboardPrizes() {
    leaderboardPrizeDictionary.clear();
    ForEachEntry("leaderboardsPrizesBonus",
                 [&](const Json& entry) { AddOnce(leaderboardPrizeDictionary, RequiredText("name", entry), entry); });
}

// ---- Leagues and ranks

int ConfigurationManager::GetLeagueLevelRangeMin(int leagueIdx) const {
    return leagueIdx == 0 ? 1 : GetLeagueLevelRangeMax(leagueIdx - 1) + 1;
}

int ConfigurationManager::GetLeagueLevelRangeMax(int leagueIdx) const {
    return NeededInt("leagueBracket", leaguesDictionary.Find(leagueIdx), Str("league ", leagueIdx));
}

int ConfigurationManager::GetLeagueIdFromLevel(int level) const {
    for (int league = 0; leaguesDictionary.contains(league); ++league)
        if (level <= GetLeagueLevelRangeMax(league)) return league;
    return 1;
}

std::string ConfigurationManager::GetRankTextId(int level) const {
    level = Clamp(level, 0, LastLevel());
    int rank = NeededInt("rankingID", progressDictionary.Find(level), Str("level ", level));
    return Str("rank_", rank < 10 ? "0" : "", rank, "_tag");
}

std::string ConfigurationManager::GetUserRank(int level) const {
    LocalizationManager* texts = LocalizationManager::Instance();
    return texts ? texts->GetLocaleString(GetRankTextId(level)) : "";
}
std::string ConfigurationManager::GetPlayerRank() const {
    return GetUserRank(PlayerLevel());
}
std::string ConfigurationManager::GetPlayerRankEn() const {
    LocalizationManager* texts = LocalizationManager::Instance();
    return texts ? texts->GetLocaleStringWithLocale("en", GetRankTextId(PlayerLevel())) : "";
}

// ---- Prizes. Invalid steps count as the first.

static std::string KeyOfStep(int step, const char* what) {
    static constexpr const char* names[] = {"first", "second", "third", "fourth"};
    return Str(names[step >= 1 && step <= 4 ? step - 1 : 0], what);
}
std::string ConfigurationManager::GetLeaderboardPrizeName(int step) {
    return KeyOfStep(step, "_prize_value");
}
std::string ConfigurationManager::GetLeaderboardPrizeTypeName(int step) {
    return KeyOfStep(step, "_prize_type");
}
std::string ConfigurationManager::GetLeaderboardPrizeBracketName(int step) {
    return KeyOfStep(step, "_bracket");
}

int ConfigurationManager::GetLeaderboardPrizeAmount(Key name, Key prizeName) const {
    return NeededInt(prizeName, leaderboardPrizeDictionary.Find(name), Str("the leaderboard '", name, "'"));
}
bool ConfigurationManager::GetLeaderboardPrizeType(Key name, Key prizeTypeName) const {
    const Json* prizes = leaderboardPrizeDictionary.Find(name);
    return prizes && TextOrNothing(prizeTypeName, *prizes) == "cash";
}
int ConfigurationManager::GetLeaderboardPrizePlacementMin(Key name, int step) const {
    return step == 1 ? GetLeaderboardPrizePlacementMax(name, 1) : GetLeaderboardPrizePlacementMax(name, step - 1) + 1;
}
int ConfigurationManager::GetLeaderboardPrizePlacementMax(Key name, int step) const {
    return GetLeaderboardPrizeAmount(name, GetLeaderboardPrizeBracketName(step));
}

int ConfigurationManager::GetLeaderboardWorldPrizeAmount(int step) const {
    return GetLeaderboardPrizeAmount("world", GetLeaderboardPrizeName(step));
}
bool ConfigurationManager::GetLeaderboardWorldPrizeType(int step) const {
    return GetLeaderboardPrizeType("world", GetLeaderboardPrizeTypeName(step));
}
int ConfigurationManager::GetLeaderboardWorldPrizePlacementMin(int step) const {
    return GetLeaderboardPrizePlacementMin("world", step);
}
int ConfigurationManager::GetLeaderboardWorldPrizePlacementMax(int step) const {
    return GetLeaderboardPrizePlacementMax("world", step);
}

int ConfigurationManager::GetLeaderboardCountryPrizeAmount(int step) const {
    return GetLeaderboardPrizeAmount("country", GetLeaderboardPrizeName(step));
}
bool ConfigurationManager::GetLeaderboardCountryPrizeType(int step) const {
    return GetLeaderboardPrizeType("country", GetLeaderboardPrizeTypeName(step));
}
int ConfigurationManager::GetLeaderboardCountryPrizePlacementMin(int step) const {
    return GetLeaderboardPrizePlacementMin("country", step);
}
int ConfigurationManager::GetLeaderboardCountryPrizePlacementMax(int step) const {
    return GetLeaderboardPrizePlacementMax("country", step);
}

int ConfigurationManager::GetLeaderboardFriendsPrizeAmount(int step) const {
    return GetLeaderboardPrizeAmount("friends", GetLeaderboardPrizeName(step));
}
bool ConfigurationManager::GetLeaderboardFriendsPrizeType(int step) const {
    return GetLeaderboardPrizeType("friends", GetLeaderboardPrizeTypeName(step));
}
int ConfigurationManager::GetLeaderboardFriendsPrizePlacementMin(int step) const {
    return GetLeaderboardPrizePlacementMin("friends", step);
}
int ConfigurationManager::GetLeaderboardFriendsPrizePlacementMax(int step) const {
    return GetLeaderboardPrizePlacementMax("friends", step);
}

std::string ConfigurationManager::GetLeagueName(int leagueIdx) const {
    const Json* league = leaguesDictionary.Find(leagueIdx);
    return league ? TextOrNothing("name", *league) : "";
}
int ConfigurationManager::GetLeaderboardLeaguePrizeAmount(int leagueIdx, int step) const {
    return GetLeaderboardPrizeAmount(GetLeagueName(leagueIdx), GetLeaderboardPrizeName(step));
}
bool ConfigurationManager::GetLeaderboardLeaguePrizeType(int leagueIdx, int step) const {
    return GetLeaderboardPrizeType(GetLeagueName(leagueIdx), GetLeaderboardPrizeTypeName(step));
}
int ConfigurationManager::GetLeaderboardLeaguePrizePlacementMin(int leagueIdx, int step) const {
    return GetLeaderboardPrizePlacementMin(GetLeagueName(leagueIdx), step);
}
int ConfigurationManager::GetLeaderboardLeaguePrizePlacementMax(int leagueIdx, int step) const {
    return GetLeaderboardPrizePlacementMax(GetLeagueName(leagueIdx), step);
}

bool ConfigurationManager::IsLeaderboardWorldEnabled() const {
    std::string enabled = ExtractStringFromDictionary("leaderboardWorldEnabled", generalDictionary, "true");
    return SameIgnoringCase(Trim(enabled), "true");
}
bool ConfigurationManager::IsLeaderboardFriendsEnabled() const {
    return GetLeaderboardFriendsPrizeAmount(1) > 0;
}

// ---- The season

void ConfigurationManager::ParseSeasonalCountryLeaderboard() {
    WclManager* league = WclManager::Get();
    std::string current = league ? league->serverScoreboard : "";
    seasonalCountryLeaderboard.emplace();
    for (const Json& entry : latestConfiguration["seasonalLeaderboardsCountries"].List()) {
        std::string leaderboard = ExtractNullableString("leaderboardID", entry);
        if (leaderboard == current || leaderboard == "all")
            seasonalCountryLeaderboard->push_back(ExtractNullableString("countryCode", entry));
    }
}

// The countries are parsed for the first response, and then kept until the game ends.
std::vector<vazizo::leaderboard_country_entry>& ConfigurationManager::GetSeasonalCountryLeaderboard(
    vazizo::seasonal_leaderboard_response& data, const vazizo::leaderboard_country_entry*& userCountry,
    int& realPlayerCountryRank) {
    if (!seasonalCountryLeaderboard) ParseSeasonalCountryLeaderboard();
    auto& countries = data.country_leaderboard;
    std::set<std::string> listed;
    for (const auto& country : countries) listed.insert(country.country_code.value_or(""));
    for (const std::string& code : *seasonalCountryLeaderboard) {
        if (!listed.insert(code).second) continue;
        vazizo::leaderboard_country_entry& country = countries.emplace_back();
        country.country_code = code;
        country.rank = static_cast<uint32_t>(listed.size());
    }

    PlayerData* player = PlayerData::Instance();
    userCountry = nullptr;
    realPlayerCountryRank = 0;
    for (const auto& country : countries) {
        if (data.user_leaderboard && data.user_leaderboard->country_code == country.country_code)
            userCountry = &country;
        if (player && country.country_code == player->userData.country_code)
            realPlayerCountryRank = static_cast<int>(country.rank);
    }
    return countries;
}

std::vector<wcPrizeEntryData> ConfigurationManager::GetSeasonalLeadeboardPrize(int id) const {
    OrderedMap<int, wcPrizeEntryData> byCountryRank;
    for (const Json& entry : latestConfiguration["seasonalLeaderboardsPrizes"].List()) {
        if (ExtractIntFromDictionary("specialEventId", entry, -1) != id) continue;
        int countryRank = ExtractIntFromDictionary("countryRank", entry, -1);
        bool isForTop100 = ExtractIntFromDictionary("playerRank", entry, -1) <= 100;
        wcPrizeEntryData& prize = byCountryRank[countryRank];
        prize.rank = ToText(countryRank);
        (isForTop100 ? prize.top100 : prize.others) = ToText(ExtractIntFromDictionary("productAmount", entry, -1));
        (isForTop100 ? prize.isTop100Cash : prize.isOthersCash) = ExtractNullableString("productId", entry) == "cash";
    }
    std::vector<wcPrizeEntryData> prizes;
    for (const auto& [rank, prize] : byCountryRank) prizes.push_back(prize);
    return prizes;
}
