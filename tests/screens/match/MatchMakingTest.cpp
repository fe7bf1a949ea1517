// From the choice of a match to its start, or back.
#include "career/tiers/TierData.h"
#include "career/tiers/UITierItem.h"
#include "career/tiers/UITiersScroller.h"
#include "engine/text/TextTags.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "screens/match/UIMatchCard.h"
#include "tests/screens/match/PlayedMatchTest.h"

namespace {

class MatchMakingTest : public PlayedMatchTest {
protected:
    static UIMatchMakingPage& Page() { return *UIRoot::Instance()->MatchMakingPage; }
};

TEST_F(MatchMakingTest, TheRulesOfALockedLeagueCanBeRead) {
    ConfigurationManager::Instance()->tiersData.Get(1)->levelLock = 99;
    Screen("MainPage").Call("PlayMultiplayerShootingRace");
    ASSERT_TRUE(WaitForPage("TiersPage"));
    world.Run(1);
    UITierItem& card = *engine::World::FindFirst<UITiersScroller>()->CurrentCard();
    EXPECT_TRUE(card.LevelLockObject->IsActive());
    card.Signal_OnInfoPressed();
    world.Run(1);
    EXPECT_TRUE(card.tfRulesDescr->Owner().IsActive());
    EXPECT_FALSE(card.LevelLockObject->IsActive());
}

TEST_F(MatchMakingTest, TheFeesFlyIntoTheJackpotOnceTheOpponentIsRevealed) {
    LookForOpponent();
    EXPECT_TRUE(Page().backButton->IsActive());
    ASSERT_TRUE(RunUntil([] { return *UIMatchMakingPage::matchedOpponent; }));
    EXPECT_FALSE(Page().backButton->IsActive());
    EXPECT_EQ(Coins(), 950u);
    EXPECT_EQ(ShownCoins() + " " + Page().tfPlayerFee->GetText() + " " + Page().tfJackpot->GetText(), "1,000 50 0");
    world.Run(2.5);
    EXPECT_EQ(ShownCoins() + " " + Page().tfPlayerFee->GetText() + " " + Page().tfJackpot->GetText(), "950 0 120");
    EXPECT_TRUE(WaitForPage("IngamePage"));
}

TEST_F(MatchMakingTest, GoingBackInTimeCostsNothing) {
    LookForOpponent();
    Page().Signal_OnBackRelease();
    ASSERT_TRUE(WaitForPage("TiersPage", 1));
    world.Run(3);
    EXPECT_EQ(UIManager::Get()->ActivePageName(), "TiersPage");
    EXPECT_EQ(Coins(), 1000u);
}

TEST_F(MatchMakingTest, AMatchWithoutAFeeStartsToo) {
    ConfigurationManager::Instance()->tiersData.Get(1)->entryFee = 0;
    StartRace();
}

TEST_F(MatchMakingTest, ARaceBeginsWithNoSecondTooMany) {
    StartRace();
    EXPECT_EQ(Root().IngamePage->tfMatchClock->GetText(), "45");
}

TEST_F(MatchMakingTest, AnOpponentWhoLeavesBeforeTheMatchHasLost) {
    LookForOpponent();
    ASSERT_TRUE(RunUntil([] { return *UIMatchMakingPage::matchedOpponent; }));
    world.Run(1);
    Page().AbortMatching();
    world.Run(5);
    EXPECT_EQ(UIManager::Get()->ActivePageName(), "MatchMakingPage");
    EXPECT_TRUE(UIRoot::Instance()->feedbackMessageGo.IsActive());
    Page().AbortMatchingCallback();
    ASSERT_TRUE(WaitForPage("RewardPage"));
    EXPECT_EQ(Coins(), 1070u);
}

TEST_F(MatchMakingTest, NamesLoseTheirNumbers) {
    UIMatchCard& card = *Page().opponentCard;
    for (const auto& [name, shown] :
         {std::pair("Ali_Reza_77", "Ali_Reza"), {"Sara", "Sara"}, {"_Sara", "_Sara"}, {"Guest_12", "Guest_12"}}) {
        card.ShowOpponent(name, 3);
        EXPECT_EQ(card.tfName->GetText(), engine::NeutraliseTags(shown));
    }
}

}  // namespace
