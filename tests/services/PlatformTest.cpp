// The game's rules on top of scripted services of the phone.
#include "core/native/PluginsUtils.h"
#include "engine/device/DeviceProfile.h"
#include "engine/device/NativeHost.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Button.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/platform/VazizoLocalNotifications.h"
#include "services/platform/VazizoNewsfeed.h"
#include "services/platform/VazizoRewardedLinks.h"
#include "services/platform/VazizoSocialPlatformManager.h"
#include "services/platform/ZororuVuruRu.h"
#include "tests/support/GameTest.h"
#include "ui/UIPopup.h"

namespace {

using PhoneServices = GameTest;

std::string FrontPopupName() {
    const UIPopup* popup = UIManager::Get()->FrontPopup();
    return popup ? popup->Owner().Name() : "";
}

TEST_F(PhoneServices, ARatingIsAskedForAfterFiveVictoriesThenAfterSevenAndAWeek) {
    struct Service : RateService {
        bool CanShowPopup() const override { return true; }
        void ShowPopup() override { ZororuVuruRu::Instance()->ShowRatePopupBehaviour({}, {}); }
    };
    ZororuVuruRu& rating = *ZororuVuruRu::Instance();
    rating.service = std::make_unique<Service>();
    const auto victoriesNeeded = [&] {
        int victories = 0;
        for (; victories < 20 && !rating.ConditionsAreMet(); ++victories) rating.OnMatchFinished(true);
        return victories;
    };
    EXPECT_EQ(victoriesNeeded(), 5);
    EXPECT_FALSE(rating.RateItWouldBeShow());  // off in this edition
    rating.OnApplicationPause(true);
    EXPECT_EQ(victoriesNeeded(), 1);

    rating.TriggerIntermediatePopup();
    world.Run(1);
    Screen("RateIntermediatePopup").Call("Signal_OnRateRelease");
    world.Run(1);
    EXPECT_EQ(FrontPopupName(), "UserRatePopup");
    EXPECT_EQ(rating.numPopupsShownInCurrentVersion(), 1);
    EXPECT_FALSE(rating.ElapsedEnoughDaysSinceLastPopup());
    rating.dayOfGameToday += 7;
    EXPECT_EQ(victoriesNeeded(), 7);
}

TEST_F(PhoneServices, NewsBlockTheMainPageAndNoOther) {
    struct Service : NewsfeedService {
        bool ShowUrgentBoard() override { return VazizoNewsfeed::Instance()->OnBoardDidAppear(), true; }
        void DismissBoard() override { VazizoNewsfeed::Instance()->OnBoardDidDisappear(); }
        int GetMessagesCount() const override { return 1; }
    };
    VazizoNewsfeed& news = *VazizoNewsfeed::Instance();
    news.StartService(std::make_unique<Service>());
    news.ShowUrgentBoard();
    EXPECT_EQ(FrontPopupName(), "InputBlockingPopup");
    news.DismissBoard();
    EXPECT_EQ(FrontPopupName(), "");
    EXPECT_TRUE(Screen("MainPage").Get<UIMainPage>()->btMail->interactable) << "the button counts them anew";

    GameManager::GoToPage("HubPage");
    ASSERT_TRUE(WaitForPage("HubPage"));
    news.ShowUrgentBoard();
    EXPECT_FALSE(news.isShowingNewsfeed() || news.isWaitingForUrgentToAppear);
}

TEST_F(PhoneServices, ALinksTokenIsFoundAndOnlyAClearRefusalIsTold) {
    for (auto [link, token] :
         {std::pair{"q://open?a=1&reward=x7&b=2", "x7"}, {"q://?reward=", ""}, {"q://?noreward=1", ""}})
        EXPECT_EQ(VazizoRewardedLinks::ParseRewardToken(link), token);
    VazizoRewardedLinks& links = *VazizoRewardedLinks::Instance();
    for (auto [answer, isTold] :
         {std::pair{R"({"code":0})", false}, {R"({"code":1500})", true}, {"{}", true}, {"<html>", false}}) {
        links.ClearShowPopupAction();
        links.HandleResponse(answer);
        EXPECT_EQ(links.showPopupAction != nullptr, isTold) << answer;
    }
}

TEST_F(PhoneServices, AFailedSignInIsRememberedUntilOneSucceeds) {
    VazizoSocialPlatformManager& games = *VazizoSocialPlatformManager::Instance();
    const auto skipsLogin = [] { return engine::Settings::Shared().GetInt("SkipGooglePlayLogin") == 1; };
    bool unlocked = true;
    games.UnlockAchievement("first", [&](bool success) { unlocked = success; });
    EXPECT_FALSE(unlocked);
    EXPECT_TRUE(skipsLogin());
    games.implementation = std::make_unique<FakeGameSocialPlatformImplementation>();
    games.ShowAchievementsUI();
    EXPECT_FALSE(skipsLogin());
}

TEST_F(PhoneServices, RemindersAvoidTheNightAndLastOnlyWhileTheGameIsAway) {
    std::map<std::string, int> delays;
    engine::NativeHost::Register(
        "com.tessaron.LNBindings",
        {{"scheduleLocalNotification",
          [&](const engine::JsonList& arguments) {
              delays[arguments[1].Text()] = static_cast<int>(arguments[4].Integer());
              return engine::Json();
          }},
         {"cancelAllLocalNotifications", [&](auto) { return delays.clear(), engine::Json(); }}});
    engine::DeviceProfile::Current().platform = engine::Platform::Android;
    VazizoLocalNotifications& reminders = *VazizoLocalNotifications::Instance();
    reminders.OnApplicationPause(true);
    EXPECT_TRUE(delays.contains("reminder_7") && delays.contains("leaderboards"));
    EXPECT_FALSE(delays.contains("lucky_shot") || delays.contains("timed_bags_ready"));
    reminders.OnApplicationPause(false);
    EXPECT_TRUE(delays.empty());

    constexpr int kHour = 3600, kDay = 24 * kHour;
    const int midnight = kDay - static_cast<int>(engine::Time::LocalTicks() / 10'000'000 % kDay);
    for (auto [hour, comesAt] : {std::pair{21, 21.0}, {22, 31.0}, {30, 31.5}, {31, 31.0}}) {
        reminders.ScheduleRandomNotification({{"test_", "Hello"}}, midnight + hour * kHour);
        EXPECT_EQ(delays["test_"] - midnight, comesAt * kHour) << hour;
    }
    engine::DeviceProfile::Current().platform = engine::Platform::Desktop;
    engine::NativeHost::Clear();
}

TEST_F(PhoneServices, TheMakersPagesNeedTheirLibrary) {
    int shown = 0;
    engine::NativeHost::Register("juskservices",
                                 {{"DisplayPrivacyPolicy", [&](auto) { return engine::Json(++shown); }}});
    Restart();
    PluginsUtils::ShowPrivacyPolicy();
    PluginsUtils::ShowMoreGames();  // which it lacks: the stub takes over
    PluginsUtils::ShowPrivacyPolicy();
    EXPECT_EQ(shown, 1);
    engine::NativeHost::Clear();
}

}  // namespace
