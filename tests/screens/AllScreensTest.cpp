// Every page, popup and panel is in the menu scene, and opens in both languages.
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

#include "app/LocalizationManager.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "economy/deals/DailyDealsManager.h"
#include "economy/deals/DailyOffer.h"
#include "economy/timedbags/TimedBagManager.h"
#include "engine/base/Installation.h"
#include "engine/storage/Files.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/ScreenView.h"
#include "events/cups/UISpecialEventCupCollectPopup.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "localbackend/OfflineBackendPersistence.h"
#include "match/skills/SkillsManager.h"
#include "promotions/game/panels/WhatsNewData.h"
#include "protocol/cup_event_status_data.h"
#include "protocol/item_won.h"
#include "protocol/leaderboard_result.h"
#include "protocol/referral_reward_info.h"
#include "protocol/user_data.h"
#include "protocol/user_info_update.h"
#include "screens/menu/main/UIMainPage.h"
#include "social/gifts/UIGiftPanel.h"
#include "tests/support/EventTables.h"
#include "tests/support/GameTest.h"
#include "ui/TouchSound.h"
#include "ui/UIMenuPage.h"
#include "ui/UIPage.h"
#include "ui/UIPanel.h"
#include "ui/UIPopup.h"
#include "ui/UIWindow.h"

using namespace engine;

namespace {

class AllScreens : public GameTest, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {
        ASSERT_TRUE(Files::Copy(TestsFolder() + "whole/profiles/midway.json", OfflineBackendPersistence::SavePath()));
        GameTest::SetUp();
    }

    static std::string TestsFolder() { return Installation::AuthoredContent() + "/../tests/"; }
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (SceneObject* object : UIManager::Get()->pagesRoot->Children())
            if (object->Get<UIPage>() || object->Get<UIPopup>() || object->Get<UIPanel>() || object->Get<UIWindow>())
                names.push_back(object->Name());
        return names;
    }

    static void OpenPlainly(SceneObject& screen) {
        if (auto* page = screen.Get<UIPage>()) return UIManager::Get()->GoToPage(page);
        if (auto* popup = screen.Get<UIPopup>()) return UIManager::Get()->PushPopup(popup);
        screen.SetActive(true);
        screen.Call("OnShow");
    }

    // A day of the championship league, with a pass for more prizes. It has begun unless seconds are given.
    static void BeginEvent(int secondsToStart = -1) {
        std::string text;
        Json tables;
        ASSERT_TRUE(Files::Read(TestsFolder() + "server/stories/league/tables.json", text) && ParseJson(text, tables));
        ConfigureEvents(tables["gameConfig"]);
        vazizo::cup_event_status_data status;
        status.current_chapter_id = 2002;
        status.current_stage_id = 401;
        status.secs_to_coming_soon = -1;
        status.secs_to_start = secondsToStart;
        status.secs_to_ui_end = status.secs_to_end_session = 86400;
        status.secs_to_end = status.secs_to_last_continue = 90000;
        status.lives = 2;
        status.is_playing = true;
        status.winnings_count = {0, 0, 0, 0};
        SpecialEventsManager::Get()->SetActiveEvent(status);
        *UISpecialEventCupCollectPopup::stageDescription =
            SpecialEventsManager::Get()->ActiveDescription()->GetStageByPosition(0);
    }

    // Screens that need data to show.
    std::map<std::string, std::function<void()>> Openers() {
        using Update = vazizo::user_info_update;
        using Result = vazizo::leaderboard_result;
        static const std::vector<Update> pack = {{Update::type_enum::coins, 500},
                                                 {Update::type_enum::product, 1, 1, 6001}};
        static const std::vector<Result> results = {{Result::result_type::world_t, 1, {{{}, 500}}}};
        static const auto skill = [] { return SkillsManager::Get()->GetSkillByType({}); };
        static const auto deal = [] { return DailyDealsManager::Get()->GetThisDealCard(0)->offerData.offerID; };
        static const auto tell = [](const char* name, const Value& words) {
            Screen(name).SetActive(true);
            Screen(name).Call("OnShow", words);
        };
        static const auto announce = [](const char* name) {
            BeginEvent(3600);
            OpenPlainly(Screen(name));
        };
        return {
            {"AchievementsPanel", [] { Root().ShowAchievementsMenu(true, {}); }},
            {"AcquisitionFeedbackPopup", [] { Root().ShowAcquisitionFeedback("A", "B", 500, false, 0, false, false); }},
            {"AcquisitionPackFeedback", [] { Root().ShowAcquisitionPackFeedback("", pack, {}); }},
            {"AlertDialog", [] { AlertDialog::Open({"1", "2", "3", {}}); }},
            {"BallsPanel", [] { Root().ShowBallsPanel(5001); }},
            {"CareerTierPanel", [] { Root().ShowCareerTierPanel(CareerManager::Instance()->GetFirstStage()); }},
            {"CareerUnlockedPopup",
             [] {
                 OpenPlainly(Screen("CareerUnlockedPopup"));
                 Screen("CareerUnlockedPopup").Call("OnShowForCareer");
             }},
            {"CompetitionPrizePanel", [] { Root().ShowCompetitionPrizePanel(results); }},
            {"ContinuePlayPanel", [] { Root().ShowContinuePlayPanel(1); }},
            {"DailyBonusPanel", [] { Root().ShowDailyBonusPanel("A", "B", 500, false, 1); }},
            {"DailyDealDescriptionPanel", [] { Root().ShowDailyDealDescriptionPanel(deal()); }},
            {"FacebookInviteRewardPanel", [] { Root().ShowFacebookInviteRewardPanel({{"f1", "Sara", 500}}); }},
            {"FeedbackMessage", [] { Root().ShowFeedbackMessage("A", "B", 1); }},
            {"FeedbackNegativeMessage", [] { Root().ShowFeedbackNegativeMessage("feedback_error"); }},
            {"GiftPanel", [] { Screen("GiftPanel").Get<UIGiftPanel>()->OnShow("A", "B", "C", "8000", {}); }},
            {"InfoSingleStat", [] { Root().ShowInfoSingleStatPanel(skill()); }},
            {"InfoTimedBagsPanel", [] { Root().ShowInfoTimedBagPanel(TimedBagManager::Get()->BagsSlots[1], nullptr); }},
            {"IngamePage", [this] { StartPractice(); }},
            {"LeaderboardInfoPanel", [] { Root().ShowLeaderboardInfoPanel(1); }},
            {"LevelUpPopup", [] { Root().ShowLevelUpPopup(3); }},
            {"PopupPromoConfirm", [] { Root().ShowPopupPromoConfirm(pack, 40, true, "A", {}, ""); }},
            {"ShopBagsDescriptionPanel",
             [] {
                 Root().ShowShopBagsDescriptionPanel(ConfigurationManager::Instance()->GetProductInfo("bag_vip"),
                                                     false);
             }},
            {"ShopBallsDescriptionPanel", [] { Root().ShowShopBallsDescriptionPanelForNewDeal(deal()); }},
            {"SkillsPanel", [] { Root().ShowSkillsPanel(skill()); }},
            {"SpecialEventStartPopup", [] { announce("SpecialEventStartPopup"); }},
            {"UnlockGameplay", [] { tell("UnlockGameplay", Values{"A", "B", "C"}); }},
            {"UpgradeGamePanel", [] { Root().ShowUpgradeGamePanel(true, "A", "B", "C", 500, false, 1); }},
            {"UserDataPanel", [] { Root().ShowUserInfoPanelForUserId(Player().userData.id, false); }},
            {"UserProfilePanel", [] { Root().ShowUserProfile(); }},
            {"VipPassBoughtPopup", [] { Root().ShowVipPassBoughtPopup({{8000, 500}, {3002, 1}}); }},
            {"WaitingDownloadPopup", [] { Screen("WaitingDownloadPopup").SetActive(true); }},
            {"WaitingMiniPanel", [] { tell("WaitingMiniPanel", Values{"A", 1}); }},
            {"WaitingPanel", [] { Root().ShowWaitingPanel("A"); }},
            {"WhatsNewPopup", [] { Root().ShowWhatsNewPopup(std::make_shared<WhatsNewConfigRulesData>()); }},
            {"YesOrNoPopup", [] { Root().ShowYesOrNo("menu_career", "menu_shop", "", "", {}); }},
            {"wcStartPopup", [] { announce("wcStartPopup"); }},
        };
    }

    void PutAway(SceneObject& screen) {
        if (screen.Get<UIPage>() || UIManager::Get()->ActivePageName() != "MainPage") return Restart();
        UIManager::Get()->ClearPopups();
        screen.SetActive(false);
    }

    static void ExpectGoodTexts(const SceneObject& screen) {
        static const std::regex raw(R"([a-z]+_[a-z0-9]+|\$[0-9]|\(empty\))");
        static const std::set<std::string> wordless = {"WaitingPage", "InputBlockingPopup", "LuckyShotIngame",
                                                       "WaitConnectionPanel"};
        bool hasWords = wordless.contains(screen.Name());
        for (const ScreenView::Label& label : ScreenView::Labels()) {
            EXPECT_FALSE(std::regex_search(label.text, raw)) << label.object->Path() << ": " << label.text;
            hasWords |= label.object->Path().starts_with(screen.Path() + "/");
        }
        EXPECT_TRUE(hasWords);
    }
};

}  // namespace

TEST_P(AllScreens, OpenWithoutAnErrorOrARawKey) {
    const auto openers = Openers();
    ASSERT_FALSE(ScreenView::Labels().empty());
    for (const std::string& name : Names()) {
        SCOPED_TRACE(name);
        LogCapture errors;
        BeginEvent();
        LocalizationManager::Instance()->ChangeLanguage(GetParam());
        const auto opener = openers.find(name);
        EXPECT_NO_THROW(opener != openers.end() ? opener->second() : OpenPlainly(Screen(name)));
        EXPECT_TRUE(Screen(name).IsActive());
        RunUntil([] { return false; }, 3);
        ExpectGoodTexts(Screen(name));
        EXPECT_EQ(errors.Lines(LogLevel::Error), std::vector<std::string>());
        PutAway(Screen(name));
    }
}

INSTANTIATE_TEST_SUITE_P(In, AllScreens, testing::Values("fa", "en"), [](const auto& info) { return info.param; });

// A screen takes no touches while it leaves. It must take them again if it is opened before it has left.
TEST_F(AllScreens, TakeTouchesAgainWhenTheyAreOpenedWhileTheyLeave) {
    const auto openers = Openers();
    for (const std::string& name : Names()) {
        SCOPED_TRACE(name);
        auto* window = Screen(name).Get<UIWindow>();
        auto* page = Screen(name).Get<UIMenuPage>();
        if (!window && !page) continue;
        const auto opener = openers.find(name);
        const auto open = [&] { opener != openers.end() ? opener->second() : OpenPlainly(Screen(name)); };
        BeginEvent();
        open();
        world.Run(0.5);
        window ? window->OnBackButtonAction() : page->GoToPageInternal(name == "MainPage" ? "HubPage" : "MainPage");
        world.Run(0.05);
        UIManager::Get()->PushPopup("ShopScrollerPage");
        UIManager::Get()->ClearPopups();
        open();
        EXPECT_TRUE(RunUntil([&] { return Screen(name).IsActive() && EventSystem::TakesTouches(Screen(name)); }, 1));
        PutAway(Screen(name));
    }
}

TEST_F(AllScreens, HaveButtonsThatAreHeardUnderTheFinger) {
    const std::set<std::string> grounds{"InputBlockingPopup", "Behind", "Outside", "Dim"};  // taps beside a window
    for (const Button* button : World::FindAll<Button>(true))
        EXPECT_TRUE(button->Get<TouchSound>() || grounds.contains(button->Owner().Name())) << button->Owner().Path();
}

// The game asks for screens by name, and UIRoot only warns of one that isn't there.
TEST_F(AllScreens, ThatTheSourcesAskForAreInTheScene) {
    namespace fs = std::filesystem;
    const std::regex asks(
        R"re((?:UIScreen(?:Of<\w+>)?(?: \w+\{|\()|(?:GoToPage\w*|PushPopup|EnqueuePopup)\()"(\w+)")re");
    std::set<std::string> names;
    for (const auto& folder : fs::directory_iterator(fs::path(Installation::AuthoredContent()).parent_path())) {
        const std::string name = folder.path().filename();
        if (!folder.is_directory() || name == "build" || name == "tests" || name[0] == '.') continue;
        for (const auto& file : fs::recursive_directory_iterator(folder)) {
            if (file.path().extension() != ".h" && file.path().extension() != ".cpp") continue;
            std::ifstream source(file.path());
            std::smatch match;
            for (std::string line; std::getline(source, line);)
                if (line.find('"') != line.npos && std::regex_search(line, match, asks)) names.insert(match[1]);
        }
    }
    EXPECT_TRUE(names.contains("WheelPanel") && names.contains("LoginPage"));
    names.erase("CharacterPage");  // belongs to a mode without a button
    for (const std::string& name : names) EXPECT_TRUE(UIScreen(name.c_str()).Object()) << name;

    Screen("MainPage").Call("PlayMultiplayer1VS1Click");
    world.Run(2);
    EXPECT_TRUE(Screen("MainPage").IsActive());
    EXPECT_FALSE(Screen("MainPage").Get<UIMainPage>()->IsLeaving());
}
