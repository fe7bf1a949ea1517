#include <algorithm>

#include "app/LocalizationManager.h"
#include "app/PlayerAvatars.h"
#include "app/settings/GameFeatureFlags.h"
#include "career/tiers/UITiersPage.h"
#include "engine/device/DeviceProfile.h"
#include "engine/storage/Files.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "protocol/item_won.h"
#include "protocol/prize_item.h"
#include "screens/menu/debug/AutomationHooks.h"
#include "screens/menu/debug/CheatEngineOverlay.h"
#include "screens/menu/debug/Loggy.h"
#include "screens/menu/debug/ScreenshotsMaker.h"
#include "screens/menu/debug/UIDebugPage.h"
#include "screens/menu/options/UIOptionsPopup.h"
#include "screens/menu/options/UIRateIntermediatePopup.h"
#include "screens/menu/rewards/UIDoubleCash.h"
#include "services/ads/ProgressiveRewardAdContent.h"
#include "social/profile/UIUserPanel.h"
#include "tests/support/GameTest.h"

namespace {

using MenuWindows = GameTest;

TEST_F(MenuWindows, TheOptionsShowTheAccountThatFitsTheLogin) {
    using Realm = vazizo::create_session::realm_enum;
    UIOptionsPopup& options = *Screen("OptionsPopup").Get<UIOptionsPopup>();
    UIManager::Get()->PushPopup("OptionsPopup");
    EXPECT_FALSE(options.accountCommon->IsActive());
    EXPECT_FALSE(options.debugPanel->IsActive());

    GameFeatureFlags::Current() = {};
    for (Realm realm : {Realm::facebook, Realm::guest}) {
        Player().loginData.realm = realm;
        options.OnPlayerDataReceived();
        EXPECT_EQ(options.accountPanelNotLoggedIn->IsActive(), realm == Realm::guest);
        EXPECT_EQ(options.accountPanelLoggedIn->FindChild("rowLogoutFB")->IsActive(), realm == Realm::facebook);
    }
    options.Signal_LogoutGuest();
    EXPECT_EQ(UIManager::Get()->ActivePageName(), "LoginPage");
}

TEST_F(MenuWindows, WhoeverConfirmsTheLanguageOfOneRunKeepsIt) {
    LocalizationManager::Instance()->savedLangId = "en";  // by --lang
    UIRoot::Instance()->ShowLanguagePanel();
    Screen("LanguagePanel").Call("Signal_OnConfirmRelease");
    Restart();
    EXPECT_EQ(LocalizationManager::Instance()->CurrentLangId(), "en");
}

TEST_F(MenuWindows, TheQuestionBeforeARatingIsAnsweredOnce) {
    auto& popup = *Screen("RateIntermediatePopup").Get<UIRateIntermediatePopup>();
    std::string answers;
    for (bool likes : {false, true}) {
        popup.Setup([&] { answers += "yes "; }, [&] { answers += "no "; });
        UIManager::Get()->PushPopup("RateIntermediatePopup");
        for (int press = 0; press < 2; ++press) likes ? popup.Signal_OnRateRelease() : popup.Signal_OnCancelRelease();
        EXPECT_EQ(popup.Owner().IsActive(), !likes);
        world.Run(1);
    }
    EXPECT_EQ(answers, "no yes ");
}

TEST_F(MenuWindows, ANewFaceShowsOnTheLeaguesPageToo) {
    GameManager::GoToPage("TiersPage");
    ASSERT_TRUE(WaitForPage("TiersPage"));
    PlayerAvatars::Select(7);
    EXPECT_EQ(Root().TiersPage->userPanel->avatarImage->GetSprite(), PlayerAvatars::Get(7));
}

TEST_F(MenuWindows, ARungIsLockedThenOfferedThenTaken) {
    Root().ShowFreeCashPopup(false);
    engine::SceneObject* row = engine::World::Clone("menu/Rung", &Screen("FreeCashPopup/content"));
    auto& rung = *row->Get<ProgressiveRewardAdContent>();
    rung.Setup(1, 1, {.type = "coins", .quantity = 500}, 1, false);
    EXPECT_TRUE(rung.locked->IsActive());
    rung.Animate(2, 1, {});
    EXPECT_TRUE(rung.collectButton->IsActive());
    rung.Animate(3, 1, {});
    world.Run(1);
    EXPECT_TRUE(rung.collected->IsActive());
    EXPECT_FALSE(rung.collectButton->IsActive());
}

TEST_F(MenuWindows, TheCheatsGrantWhatIsTypedOrAThousand) {
    engine::DeviceProfile::Current().isDebugBuild = true;
    Restart();
    world.Run(0.1);
    CheatEngineOverlay& cheats = *Screen("CheatEngine").Get<CheatEngineOverlay>();
    for (auto [typed, granted] : {std::pair{"25", 25u}, {"0", 1000u}, {"-5", 1000u}, {"", 1000u}}) {
        const uint64_t before = Player().userData.softCurrency;
        cheats.incrementInput->SetText(typed);
        cheats.AddCoins();
        EXPECT_EQ(Player().userData.softCurrency - before, granted) << typed;
    }
    cheats.TryForceMatchWin();
    EXPECT_TRUE(log.Has("Win match ignored"));

    for (int line = 0; line < 30; ++line) UIDebugPage::Log("line");
    EXPECT_EQ(std::ranges::count(Root().DebugPage->DebugTextWhite->GetText(), '\n'), UIDebugPage::MAX_LOG_LINES);
}

TEST_F(MenuWindows, AReleaseBuildHasNoDeveloperTools) {
    engine::DeviceProfile::Current().isDebugBuild = false;
    Restart();
    world.Run(0.1);
    EXPECT_FALSE(engine::World::FindFirst<CheatEngineOverlay>(true));
    EXPECT_FALSE(engine::World::FindFirst<UIDebugPage>(true));
    UIDebugPage::Log("nobody listens", true);
    UIOptionsPopup& options = *Screen("OptionsPopup").Get<UIOptionsPopup>();
    options.ShowDebugRows();
    EXPECT_FALSE(options.debugPanel->IsActiveSelf());
}

TEST(DeveloperTools, LoggyAppendsToItsFiles) {
    engine::TemporaryData data;
    engine::TestWorld world;
    engine::LogCapture log;
    Loggy& loggy = *engine::World::Create("Loggy")->AddComponent<Loggy>();
    EXPECT_TRUE(log.Has("owner Developer4 is not defined", engine::LogLevel::Error));
    loggy.Warning(Loggy::Owners::Default, "careful");
    EXPECT_TRUE(log.Has("<color=#FFFFFF>Loggy default: </color><color=yellow>careful</color>"));
    loggy.LogToFile("first");
    loggy.LogToFile("second");
    std::string lines;
    engine::Files::Read(engine::Files::DataPath("LoggyFile.txt"), lines);
    EXPECT_LT(lines.find(" - first\n"), lines.find(" - second\n"));
}

TEST(DeveloperTools, OpacityComesFromTwoBackgrounds) {
    EXPECT_EQ(ScreenshotsMaker::Unmix({0.25f, 0.25f, 0.25f, 1}, {0.75f, 0.75f, 0.75f, 1}),
              engine::Color(0.5f, 0.5f, 0.5f, 0.5f));
    EXPECT_EQ(ScreenshotsMaker::Unmix(engine::Color::Black(), engine::Color::White()).a, 0);
}

TEST(DeveloperTools, TheHarnessCountsFromTheTop) {
    engine::TestWorld world;
    EXPECT_EQ(CallNativeCode::ParsePoint("12.5:300"), engine::Vector2(12.5f, 660));
    for (const char* broken : {"12.5", "a:3", "3:"}) EXPECT_FALSE(CallNativeCode::ParsePoint(broken));
}

TEST(DoubleCash, ShowsNoLeadingUnitsThatAreZero) {
    for (auto [seconds, text] : {std::pair{3909, "1h 05m 09s"}, {59, "59s"}, {300, "05m 00s"}})
        EXPECT_EQ(UIDoubleCash::TimerText(seconds), text);
}

}  // namespace
