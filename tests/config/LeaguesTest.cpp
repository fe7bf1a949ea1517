// Leaderboards: their leagues, ranks and prizes.
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "engine/storage/Files.h"
#include "events/league/WclManager.h"
#include "events/league/wcPrizeEntryData.h"
#include "protocol/leaderboard_entry.h"
#include "protocol/seasonal_leaderboard_response.h"
#include "tests/config/SectionsTest.h"

using namespace engine;

namespace {

class Leagues : public SectionsTest {};

}  // namespace

TEST_F(Leagues, CoverLevelsAndPlacements) {
    Read(R"({"leaguesList": [{"id": 0, "leagueBracket": 10, "name": "bronze"}, {"id": 1, "leagueBracket": "20"},
                             {"id": 2, "leagueBracket": 35}],
             "leaderboardsPrizesBonus": [
                 {"name": "bronze", "first_bracket": 1, "second_bracket": 3, "third_bracket": 10, "fourth_bracket": 50,
                  "second_prize_value": 200, "second_prize_type": "cash", "first_prize_type": "coins"},
                 {"name": "friends", "first_prize_value": 0}]})");
    ParseLeagueData();
    ParseLeaderboardPrizes();
    EXPECT_EQ(GetLeagueLevelRangeMin(0), 1);
    EXPECT_EQ(GetLeagueLevelRangeMin(2), 21);
    EXPECT_EQ(GetLeagueLevelRangeMax(2), 35);
    for (auto [level, league] : {std::pair{1, 0}, {10, 0}, {11, 1}, {35, 2}, {36, 1}})
        EXPECT_EQ(GetLeagueIdFromLevel(level), league) << level;

    const std::pair<int, int> placements[] = {{1, 1}, {2, 3}, {4, 10}, {11, 50}};
    for (int step = 1; step <= 4; ++step) {
        EXPECT_EQ(GetLeaderboardLeaguePrizePlacementMin(0, step), placements[step - 1].first);
        EXPECT_EQ(GetLeaderboardLeaguePrizePlacementMax(0, step), placements[step - 1].second);
    }
    EXPECT_EQ(GetLeaderboardLeaguePrizeAmount(0, 2), 200);
    EXPECT_TRUE(GetLeaderboardLeaguePrizeType(0, 2));
    EXPECT_FALSE(GetLeaderboardLeaguePrizeType(0, 1));
    EXPECT_FALSE(IsLeaderboardFriendsEnabled());
    EXPECT_TRUE(IsLeaderboardWorldEnabled());
    EXPECT_FALSE(log.Has("", LogLevel::Warning));
    EXPECT_EQ(GetLeaderboardWorldPrizeAmount(1), 0);
    EXPECT_TRUE(log.Has("'first_prize_value' of the leaderboard 'world'", LogLevel::Warning));
}

TEST_F(Leagues, RanksHaveTitles) {
    Files::Write(Files::DataPath("translations.xml"),
                 R"(<texts><l id="fa"><rank_07_tag><![CDATA[fa 7]]></rank_07_tag>
                              <rank_10_tag><![CDATA[fa 10]]></rank_10_tag></l>
                           <l id="en"><rank_10_tag><![CDATA[en 10]]></rank_10_tag></l></texts>)");
    World::Create("Texts")->AddComponent<LocalizationManager>();
    World::Create("Player")->AddComponent<PlayerData>()->userData.SetLevel(9);
    progressDictionary = {{0, JsonObject{{"rankingID", JsonObject{{"_value", 7}}}}},
                          {1, JsonObject{{"rankingID", JsonObject{{"_value", 10}}}}}};
    EXPECT_EQ(GetUserRank(0), "fa 7");
    EXPECT_EQ(GetPlayerRank(), "fa 10");
    EXPECT_EQ(GetPlayerRankEn(), "en 10");
}

TEST_F(Leagues, CountriesWithoutPointsFollowTheOthers) {
    World::Create("League")->AddComponent<WclManager>()->serverScoreboard = "spring";
    World::Create("Player")->AddComponent<PlayerData>()->userData.country_code = "D";
    Read(R"({"seasonalLeaderboardsCountries": [
        {"leaderboardID": "spring", "countryCode": "B"}, {"leaderboardID": "all", "countryCode": "C"},
        {"leaderboardID": "autumn", "countryCode": "X"}, {"leaderboardID": "spring", "countryCode": "D"}]})");
    vazizo::seasonal_leaderboard_response response;
    response.country_leaderboard = {{1, "A", 70}, {2, "B", 5}};
    response.user_leaderboard.Make().country_code = "C";
    const vazizo::leaderboard_country_entry* userCountry = nullptr;
    int rank = 0;
    std::string countries;
    for (const auto& country : GetSeasonalCountryLeaderboard(response, userCountry, rank))
        countries += Str(country.rank, *country.country_code, country.winnings, " ");
    EXPECT_EQ(countries, "1A70 2B5 3C0 4D0 ");
    ASSERT_TRUE(userCountry);
    EXPECT_EQ(userCountry->country_code, "C");
    EXPECT_EQ(rank, 4);
}

TEST_F(Leagues, SeasonalPrizes) {
    Read(R"({"seasonalLeaderboardsPrizes": [
        {"specialEventId": 7, "countryRank": 2, "playerRank": 50, "productId": "coins", "productAmount": 9},
        {"specialEventId": 7, "countryRank": 1, "playerRank": 50, "productId": "cash", "productAmount": 100},
        {"specialEventId": 8, "countryRank": 1, "playerRank": 50, "productAmount": 1},
        {"specialEventId": 7, "countryRank": 1, "playerRank": 200, "productId": "coins", "productAmount": 20}]})");
    std::string prizes;
    for (const wcPrizeEntryData& prize : GetSeasonalLeadeboardPrize(7))
        prizes += Str(prize.rank, ": ", prize.top100, prize.isTop100Cash ? " cash, " : " coins, ", prize.others,
                      prize.isOthersCash ? " cash; " : " coins; ");
    EXPECT_EQ(prizes, "2: 9 coins,  cash; 1: 100 cash, 20 coins; ");
}
