#pragma once
// The real game for a test: from an empty data folder through the preloader and the login to the main page.
#include <gtest/gtest.h>

#include <functional>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "engine/storage/TemporaryData.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

class GameTest : public testing::Test {
protected:
    // A fixture that needs another profile or other settings writes them before it calls this.
    void SetUp() override {
        engine::Settings::Shared().SetInt(UIRoot::ChangeUsernameShownPrefsKey, 1);
        Boot();
    }
    void TearDown() override {
        engine::Workers::WaitForAll();
        EXPECT_EQ(log.Lines(engine::LogLevel::Error), std::vector<std::string>());
    }

    void Boot(const std::string& firstPage = "MainPage") {
        *TutorialManager::TUTORIAL = withTutorial;
        ASSERT_TRUE(engine::World::LoadSceneNow("preloader"));
        ASSERT_TRUE(WaitForPage(firstPage));
    }
    void Restart(const std::string& firstPage = "MainPage") {  // with what was saved
        engine::World::Quit();
        engine::Workers::WaitForAll();
        engine::World::Clear();
        engine::Settings::RestartShared();
        Boot(firstPage);
    }
    void StartPractice() {
        Screen("MainPage").Call("PlayPracticeClick");
        ASSERT_TRUE(WaitForPage("IngamePage"));
        ASSERT_TRUE(RunUntil([] { return !UIFader::IsActive(); }));
    }
    // The shooting race of the first league: 50 coins for a prize of 120.
    void LookForOpponent() {
        Game().CurrentTierId = 1;
        Game().StartGameplay(ConfigurationManager::Instance()->tiersData.Get(1), 1);
        ASSERT_TRUE(WaitForPage("MatchMakingPage"));
    }
    void StartMatch() {
        LookForOpponent();
        ASSERT_TRUE(WaitForPage("IngamePage"));
    }

    bool RunUntil(const std::function<bool()>& holds, int seconds = 10) {
        for (int frame = 0; frame < 60 * seconds && !holds(); ++frame) {
            engine::Workers::WaitForAll();
            world.Run(1.0 / 60);
        }
        return holds();
    }
    bool WaitForPage(const std::string& name, int seconds = 10) {
        return RunUntil([&] { return UIManager::Get() && UIManager::Get()->ActivePageName() == name; }, seconds);
    }

    static GameManager& Game() { return *GameManager::Instance(); }
    static PlayerData& Player() { return *PlayerData::Instance(); }
    static UIRoot& Root() { return *UIRoot::Instance(); }
    // A page, popup or panel, or a path into one; also while it is hidden.
    static engine::SceneObject& Screen(std::string_view path) {
        return *engine::Ref<engine::SceneObject>(UIManager::Get()->pagesRoot->FindChild(path));
    }

    bool withTutorial = false;  // at the next start
    engine::LogCapture log;
    engine::TemporaryData data;
    engine::TestWorld world;
};
