#pragma once
// The whole game, logged in to its local backend, for what happens before and after matches.
#include <gtest/gtest.h>

#include <functional>

#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/storage/TemporaryData.h"
#include "engine/ui/Text.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/results/UIRewardPage.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

class PlayedMatchTest : public testing::Test {
protected:
    void SetUp() override {
        *TutorialManager::TUTORIAL = false;
        ASSERT_TRUE(engine::World::LoadSceneNow("preloader"));
        ASSERT_TRUE(WaitForPage("MainPage"));
        LocalizationManager::Instance()->ChangeLanguage("en");
        world.Run(1);
    }
    void TearDown() override { EXPECT_EQ(log.Lines(engine::LogLevel::Error), std::vector<std::string>()); }

    bool RunUntil(const std::function<bool()>& holds, int seconds = 15) {
        for (int frame = 0; frame < 60 * seconds && !holds(); ++frame) {
            engine::Workers::WaitForAll();
            world.Run(1.0 / 60);
        }
        return holds();
    }
    bool WaitForPage(const std::string& name, int seconds = 15) {
        return RunUntil([&] { return UIManager::Get() && UIManager::Get()->ActivePageName() == name; }, seconds);
    }

    // The shooting race of the first league: 50 coins for a prize of 120.
    void LookForOpponent() {
        GameManager::Instance()->CurrentTierId = 1;
        GameManager::Instance()->StartGameplay(ConfigurationManager::Instance()->tiersData.Get(1), 1);
        ASSERT_TRUE(WaitForPage("MatchMakingPage"));
    }
    void StartRace() {
        LookForOpponent();
        ASSERT_TRUE(WaitForPage("IngamePage"));
        ASSERT_TRUE(RunUntil([] { return UIRoot::Instance()->IngamePage->Page->IsActive(); }));
    }
    // Up to the first frame of its results.
    void PlayRace(bool wins) {
        StartRace();
        UIIngamePage& match = *UIRoot::Instance()->IngamePage;
        wins ? match.SetPlayerHits(99) : match.SetOpponentHits(99);
        ASSERT_TRUE(WaitForPage("RewardPage", 80));
    }

    static UIRewardPage& Results() { return *UIRoot::Instance()->RewardPage; }
    static uint64_t Coins() { return PlayerData::Instance()->userData.softCurrency; }
    static std::string ShownCoins() { return CurrencyBarManager::Get()->CurrencyBar()->tfSoftCurrency->GetText(); }

    engine::TemporaryData data;
    engine::TestWorld world;
    engine::LogCapture log;
};
