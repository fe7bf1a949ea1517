#pragma once
// The real game in English, for what happens before and after matches.
#include "app/LocalizationManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/ui/Text.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/results/UIRewardPage.h"
#include "tests/support/GameTest.h"
#include "ui/shell/CurrencyBarManager.h"

class PlayedMatchTest : public GameTest {
protected:
    void SetUp() override {
        GameTest::SetUp();
        LocalizationManager::Instance()->ChangeLanguage("en");
        world.Run(1);
    }

    // The shooting race of the first league: 50 coins for a prize of 120.
    void LookForOpponent() {
        Game().CurrentTierId = 1;
        Game().StartGameplay(ConfigurationManager::Instance()->tiersData.Get(1), 1);
        ASSERT_TRUE(WaitForPage("MatchMakingPage"));
    }
    void StartRace() {
        LookForOpponent();
        ASSERT_TRUE(WaitForPage("IngamePage"));
        ASSERT_TRUE(RunUntil([] { return Root().IngamePage->Page->IsActive(); }));
    }
    // Up to the first frame of its results.
    void PlayRace(bool wins) {
        StartRace();
        UIIngamePage& match = *Root().IngamePage;
        wins ? match.SetPlayerHits(99) : match.SetOpponentHits(99);
        ASSERT_TRUE(WaitForPage("RewardPage", 80));
    }

    static UIRewardPage& Results() { return *Root().RewardPage; }
    static uint64_t Coins() { return Player().userData.softCurrency; }
    static std::string ShownCoins() { return CurrencyBarManager::Get()->CurrencyBar()->tfSoftCurrency->GetText(); }
};
