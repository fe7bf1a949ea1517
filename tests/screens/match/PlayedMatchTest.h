#pragma once
// The real game in English, for what happens before and after matches.
#include "app/LocalizationManager.h"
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

    void StartRace() {
        StartMatch();
        ASSERT_TRUE(RunUntil([] { return Root().IngamePage->Page->IsActive(); }));
    }
    // Plays a race up to the first frame of its results.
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
