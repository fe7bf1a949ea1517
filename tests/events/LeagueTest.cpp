// The championship league's manager and widgets. Its screens are played in tests/server/stories/league/.
#include "app/Translate.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/Text.h"
#include "events/CustomViewManager.h"
#include "events/league/WclCountryRankPanel.h"
#include "events/league/WclTopContributorItem.h"
#include "net/ServerConnection.h"
#include "protocol/seasonal_leaderboard_response.h"
#include "tests/support/GameTest.h"

using namespace engine;

namespace {

class League : public GameTest {
protected:
    static WclManager& Manager() { return *WclManager::Get(); }

    // Replies with countries in the server's order, and their points. The player is from "IR", with 7 of its points.
    static void Answer(const std::vector<std::pair<std::string, uint64_t>>& countries) {
        vazizo::seasonal_leaderboard_response response;
        for (const auto& [code, points] : countries)
            response.country_leaderboard.push_back(
                {static_cast<uint32_t>(response.country_leaderboard.size() + 1), code, points});
        response.user_leaderboard = Entry(Player().userData.id, 12);
        response.secs_to_next_update = 60;
        Manager().OnLeaderboardReceived(response);
    }
    static vazizo::leaderboard_entry Entry(const std::string& userId, uint32_t rank) {
        vazizo::leaderboard_entry entry;
        entry.user_id = userId;
        entry.rank = rank;
        entry.winnings = 7;
        entry.country_code = "IR";
        return entry;
    }
    static std::string Table() {
        std::string table;
        for (const auto& country : Manager().GetLeaderboardCountries())
            table += Str(country->rank, *country->country_code, country->winnings, " ");
        return table;
    }

    // Twelve countries, ten points apart; the player's is the tenth.
    WclCountryRankPanel& ShowRanking() {
        std::vector<std::pair<std::string, uint64_t>> countries;
        for (const char* code : {"BR", "DE", "FR", "IT", "ES", "MX", "CA", "AU", "PT", "IR", "AR", "TR"})
            countries.emplace_back(code, 120 - 10 * countries.size());
        SceneObject& panel = *World::Clone("events/league/Ranking", &Screen("MainPage"))->FindChild("Panel");
        panel.SetActive(true);
        world.Run(0.1);  // the local backend answers, without countries
        Answer(countries);
        panel.SetActive(false);
        panel.SetActive(true);
        return *panel.Get<WclCountryRankPanel>();
    }
};

TEST_F(League, RanksNeedMorePointsToPass) {
    Answer({{"BR", 5'000'000'000}, {"DE", 30}, {"IR", 20}, {"FR", 20}, {"IT", 40}});
    EXPECT_EQ(Table(), "1BR5000000000 2IT40 3DE30 4IR20 5FR20 ");
    for (const auto& [points, rank] : {std::pair<uint64_t, int>{30, 4}, {31, 3}, {41, 2}, {6'000'000'000, 1}, {19, 5}})
        EXPECT_EQ(Manager().GetRankForWinnings(points, 4), rank) << points;

    Answer({});
    EXPECT_EQ(Manager().userCountry().rank, 4u);
    Answer({{"BR", 1}});
    EXPECT_EQ(Manager().userCountry().country_code, Player().userData.country_code);
}

TEST_F(League, PointsOutlastATableThatLacksThem) {
    Answer({{"BR", 110}, {"IR", 100}});
    std::vector<int> told;
    Manager().OnUserScoredPoints.Add([&](int points) { told.push_back(points); });
    Manager().OnPlayerPointsScored(5);
    Manager().OnPlayerPointsScored(15);
    EXPECT_TRUE(told.empty());

    Answer({{"BR", 110}, {"IR", 100}});
    EXPECT_EQ(told, std::vector{20});
    EXPECT_EQ(Table(), "1IR120 2BR110 ");

    Restart();
    Answer({{"BR", 110}, {"IR", 100}});
    EXPECT_EQ(Table(), "1IR120 2BR110 ");
    Answer({{"IR", 150}, {"BR", 110}});
    EXPECT_EQ(Table(), "1IR150 2BR110 ");
}

TEST_F(League, AsksAgainOnlyWhenTheServerHasNews) {
    Answer({{"IR", 1}});
    world.Run(59);
    EXPECT_FALSE(Manager().OnDesireLeaderboardUpdate());
    world.Run(2);
    EXPECT_TRUE(Manager().OnDesireLeaderboardUpdate());
}

TEST_F(League, ThePlayerIsAmongHisCountrysBest) {
    Answer({{"IR", 1}});
    int notices = 0;
    Manager().OnTopContributorsUpdate.Add([&] { ++notices; });
    const auto listed = [&](const char* country, std::vector<vazizo::leaderboard_entry> entries) {
        Manager().OnCountryLeaderboardReceived({std::move(entries), country});
        std::string ranks;
        for (const auto& entry : Manager().topContributorsData->top_contributors) ranks += Str(entry.rank, " ");
        return ranks;
    };
    EXPECT_EQ(listed("IR", {Entry("a", 1), Entry("", 2)}), "1 12 ");
    EXPECT_EQ(listed("IR", {Entry(Player().userData.id, 1), Entry("a", 2)}), "1 2 ");
    EXPECT_EQ(listed("IR", {}), "");
    listed("BR", {Entry("a", 1)});
    EXPECT_EQ(notices, 3);
}

TEST_F(League, RanksOfPlayersFitTheirRow) {
    auto& row = *World::Clone("events/league/PlayerRow", &Screen("MainPage"))->Get<WclTopContributorItem>();
    const std::pair<int, const char*> cases[] = {{0, ""},      {3, "medal"},     {100, "100"},
                                                 {101, "101"}, {10000, "10000"}, {10001, "10000+"}};
    for (const auto& [rank, expected] : cases) {
        row.SetRank(rank);
        std::string shown = row.importantRankGo->IsActive() ? "medal" : "";
        for (const Text* number : {row.tfMediumRank, row.tfNormalRank})
            if (number->Owner().IsActive()) shown += number->GetText();
        EXPECT_EQ(shown, expected);
    }
}

TEST_F(League, ALargeSumHoldsTheListForSecondsOnly) {
    WclCountryRankPanel& panel = ShowRanking();
    panel.Owner().SetActive(false);
    Manager().OnPlayerPointsScored(5000);
    panel.Owner().SetActive(true);
    const ScrollView& list = *panel.controller->Get<ScrollView>();
    world.Run(3);
    EXPECT_FALSE(list.IsEnabled());
    EXPECT_EQ(panel.footer->CurrentState(), league::PinState::Bottom);

    EXPECT_TRUE(RunUntil([&] { return list.IsEnabled(); }, 6));
    EXPECT_EQ(Manager().userCountry().rank, 1u);
    EXPECT_TRUE(Table().starts_with("1IR5030 2BR120 ")) << Table();
}

TEST_F(League, LeavingInTheMiddleOfTheClimbLosesNothing) {
    WclCountryRankPanel& panel = ShowRanking();
    for (const double seconds : {0.5, 2.0}) {  // while points are held back, and later
        panel.Owner().SetActive(false);
        Manager().OnPlayerPointsScored(15);
        panel.Owner().SetActive(true);
        world.Run(seconds);
        panel.Owner().SetActive(false);
    }
    EXPECT_EQ(Manager().userCountry().winnings, 60u);
    EXPECT_EQ(Manager().userCountry().rank, 8u);  // below the country that had 60 before
    EXPECT_EQ(Manager().userData().winnings, 37u);
}

TEST_F(League, TagsChooseScreens) {
    const CustomViewManager& views = *CustomViewManager::Get();
    using Names = std::vector<std::string>;
    EXPECT_EQ(views.GetAllPagesNames("world_final_phase"),
              (Names{"wcBufferRewardPage", "wcEndedPage", "wcEnterPage", "WCLProgressPage"}));
    EXPECT_EQ(views.GetAllPopupNames("world_group_phase"), (Names{"wcCollectPopup", "wcStartPopup"}));
    EXPECT_EQ(views.GetSpecialEventProgressPageName("unknown"), "");
    EXPECT_EQ(views.GetPageToGoAfterGoldCup("unknown"), "MainPage");
}

TEST_F(League, TheBoardsButtonFollowsTheConnection) {
    const SceneObject& button = *Screen("MainPage").FindBelow("Leaderboards");
    const Text& timer = *button.FindChild("Words/Timer")->Get<Text>();
    for (const bool isOffline : {true, false}) {
        Player().loginData.offlineMode = isOffline;
        world.Run(0.1);
        EXPECT_FALSE(timer.Owner().IsActive());  // the local backend ends no week; the story `week` has one that does
        EXPECT_EQ(button.Get<Button>()->interactable, !isOffline);
    }
}

}  // namespace
