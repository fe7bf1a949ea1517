#include "app/HeldMoney.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "net/ServerConnection.h"
#include "protocol/leaderboard.h"
#include "protocol/user_data.h"
#include "social/leaderboards/UIBoardEmblem.h"
#include "social/leaderboards/UILeaderboardItem.h"
#include "social/leaderboards/UILeaderboardList.h"
#include "social/leaderboards/UILeaderboardPopup.h"
#include "social/profile/UIUserDataContent.h"
#include "social/profile/UIUserDataHeader.h"
#include "social/profile/UIUserDataPanel.h"
#include "social/profile/UIUserPanel.h"
#include "tests/support/GameTest.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/shell/UIData.h"

namespace {

class Boards : public GameTest {
protected:
    static vazizo::leaderboard_entry Entry(const std::string& id, uint32_t rank) {
        vazizo::leaderboard_entry entry;
        entry.user_id = id;
        entry.display_name = "<b>" + id;
        entry.rank = rank;
        entry.level = 1;
        return entry;
    }
    static UILeaderboardPopup& Popup() { return *Screen("LeaderboardPopup").Get<UILeaderboardPopup>(); }

    // Opens the popup after its data has arrived.
    void Open(const vazizo::leaderboard& answer) {
        Popup().LeaderboardDataResponse(answer);
        UIManager::Get()->PushPopup("LeaderboardPopup");
        ASSERT_TRUE(RunUntil([] { return !Popup().list->IsFilling(); }));
        world.Run(1);
    }
    static vazizo::leaderboard_result Result(uint32_t rank, vazizo::leaderboard_award::result_type pays) {
        vazizo::leaderboard_result result;
        result.type = vazizo::leaderboard_result::result_type::world_t;
        result.rank = rank;
        result.award.resize(4);
        for (auto& award : result.award) award.type = pays, award.amount = 70;
        return result;
    }
};

TEST_F(Boards, ALongBoardCostsOnlyTheRowsInViewAndPinsAPlayerWhoIsNotOnIt) {
    vazizo::leaderboard answer;
    answer.league = 77;  // which is missing in the tables
    for (uint32_t rank = 0; rank < 500; ++rank)
        answer.top_world_leaderboard.push_back(Entry(engine::Str("p", rank), rank));
    answer.user_world_leaderboard = {Entry(Player().userData.id, 9000)};
    Open(answer);
    EXPECT_EQ(Popup().list->Position(), 0);
    EXPECT_LT(Screen("LeaderboardPopup").GetAllBelow<UILeaderboardItem>(true).size(), 25u);
    EXPECT_TRUE(Popup().list->Owner().FindChild("player_item")->IsActive());
    EXPECT_FALSE(Popup().noResultsGo->IsActive());

    Popup().Signal_OnLeagueTabRelease();
    world.Run(1);
    EXPECT_TRUE(Popup().noResultsGo->IsActive());
    EXPECT_FALSE(Popup().list->Owner().FindChild("player_item")->IsActive());
}

TEST_F(Boards, TheFirstAnswerLeadsToTheBoardWithTheBestPrize) {
    UIManager::Get()->PushPopup("LeaderboardPopup");
    vazizo::leaderboard answer;
    answer.user_world_leaderboard = {Entry(Player().userData.id, 4)};    // coins
    answer.user_country_leaderboard = {Entry(Player().userData.id, 2)};  // cash
    answer.country = "FR";
    Popup().LeaderboardDataResponse(answer);
    EXPECT_EQ(Popup().CurrentLeaderboardCategory(), LeaderboardCategories::Country);
    EXPECT_EQ(Popup().emblem->countryFlag->GetSprite(), UIData::Get()->GetCountryFlagSprite("FR")) << "a frame late";
    answer.user_league_leaderboard = {Entry(Player().userData.id, 1)};
    answer.user_country_leaderboard.clear();
    answer.country = "DE";
    Popup().LeaderboardDataResponse(answer);
    EXPECT_EQ(Popup().CurrentLeaderboardCategory(), LeaderboardCategories::Country);
    EXPECT_EQ(Popup().emblem->countryFlag->GetSprite(), UIData::Get()->GetCountryFlagSprite("DE"))
        << "only when the popup has opened";
}

TEST_F(Boards, PrizesArePaidOnceHoweverThePanelGoes) {
    using Pays = vazizo::leaderboard_award::result_type;
    const std::vector results{Result(1, Pays::cash), Result(0, Pays::cash), Result(9999, Pays::coins)};
    *ServerConnection::UseOfflineBackend = false;  // it has no prizes, and would restore its own balance
    for (const char* way : {"Signal_OnContinueRelease", "Signal_OnFacebookShareRelease", "OnForcedRemove", "OnHide"}) {
        *GameManager::CompetitionPrizes = {std::make_shared<HeldMoney>(true, 70)};
        Root().ShowCompetitionPrizePanel(results);
        world.Run(1);
        const auto cash = Player().userData.hardCurrency, coins = Player().userData.softCurrency;
        Screen("CompetitionPrizePanel").Call(way);
        Root().RemoveCompetitionPrizePanel();
        EXPECT_EQ(Player().userData.hardCurrency, cash + 70) << way;
        EXPECT_EQ(Player().userData.softCurrency, coins) << way;
    }
}

TEST_F(Boards, TheLeaguesPromotionRemovesItself) {
    engine::SceneObject& panel = Screen("LeaguePromoPanel");
    panel.SetActive(true);
    panel.Call("OnShow", 2);
    world.Run(1);
    panel.Call("Signal_OnContinueRelease");
    EXPECT_TRUE(RunUntil([&] { return !panel.IsActive(); }));
}

TEST_F(Boards, AProfileTakesOnlyItsPlayersRecordAndShowsNoRankZero) {
    auto& panel = *Screen("UserDataPanel").Get<UIUserDataPanel>();
    Root().ShowUserInfoPanelForUserId("fake_0003", true);
    vazizo::user_data stranger;
    stranger.user_id = "somebody";
    panel.OnDataReceived(stranger);
    world.Run(1);
    EXPECT_NE(panel.userDataHeader->tfUserId->GetText().find("fake_0003"), std::string::npos);
    EXPECT_EQ(panel.userDataContent->tfWorldRank->GetText().find("#0"), std::string::npos);
    EXPECT_FALSE(panel.userDataContent->loadingInfo->IsActive());
    Root().RemoveUserInfoPanel(true);
    EXPECT_FALSE(panel.Owner().IsActive());
}

TEST_F(Boards, TheCurrencyBarComesBackFromTheProfileAsLargeAsItWas) {
    const engine::SceneObject& bar = CurrencyBarManager::Get()->CurrencyBar()->Owner();
    Root().ShowUserProfile();
    world.Run(1);
    Screen("UserProfilePanel").Call("OnBackButtonAction");
    world.Run(1);
    EXPECT_FLOAT_EQ(bar.LocalScale().x, 1);
}

TEST_F(Boards, ALevelThatIsGivenOnTheMainPageShowsThereAtOnce) {
    Player().UpdateProduct("", PlayerData::UpdateType::level, 7);
    EXPECT_EQ(Screen("MainPage").GetBelow<UIUserPanel>()->tfStarsValue->GetText(), "7");
}

TEST(Profiles, TheShareOfWinsRoundsHalvesToEven) {
    for (auto [won, played, share] : {std::array{0, 0, 0}, {1, 8, 12}, {3, 8, 38}, {1, 3, 33}, {9, 3, 100}})
        EXPECT_EQ(UIUserDataContent::WinPercentage(won, played), share);
}

}  // namespace
