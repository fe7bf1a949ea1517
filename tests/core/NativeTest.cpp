#include <gtest/gtest.h>

#include "core/native/AlertDialog.h"
#include "core/native/AlertViewBindings.h"
#include "core/native/BackButtonManager.h"
#include "core/native/LocalNotificationsBindings.h"
#include "core/native/NativeDispatcher.h"
#include "core/native/NotchUtils.h"
#include "core/native/PluginsUtils.h"
#include "core/native/WhatsappUtils.h"
#include "core/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/device/DeviceProfile.h"
#include "engine/device/NativeHost.h"
#include "engine/draw/Screen.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/storage/TemporaryData.h"

namespace {

using engine::DeviceProfile;
using engine::Json;
using engine::JsonList;
using engine::NativeHost;
using Native = AndroidNativePlugins;

class NativeTest : public testing::Test {
protected:
    NativeTest() : device_(DeviceProfile::Current()) {}
    ~NativeTest() override {
        DeviceProfile::Current() = device_;
        NativeHost::Clear();
    }
    static void BeAPhone() { DeviceProfile::Current().platform = engine::Platform::Android; }
    static void RegisterActivities(const std::map<std::string, NativeHost::Method>& methods) {
        NativeHost::Register(PluginsUtils::GetAndroidBaseActivity(), methods);
        NativeHost::Register(PluginsUtils::GetAndroidMainActivity(), methods);
    }

    engine::TemporaryData data;
    engine::TestWorld world;
    engine::LogCapture log;

private:
    DeviceProfile device_;
};

TEST_F(NativeTest, OffThePhoneEveryQuestionHasItsAnswer) {
    DeviceProfile::Current().locale = "fa_IR";
    world.Run(2);
    using P = PluginsUtils;
    for (const std::string& text :
         {P::GetRemoteNotificationToken(), P::GetRemoteNotificationType(), P::GetRemoteNotificationRecipientId(),
          P::GetRemoteNotificationRecipientName(), P::GetOnStartFromNotificationType(),
          P::GetOnStartFromNotificationMessageId(), P::GetUserId(), P::GetNotchesData(), P::GetAppLinkReward()})
        EXPECT_EQ(text, "");
    for (bool answer : {P::GetRemoteNotificationDataIsAvailable(), P::AreNotificationsEnabled(), P::isNotchActive(),
                        P::DeviceIsTablet(), P::IsAppInstalled("x"), WhatsappUtils::IsAppInstalled(),
                        Native::IsTessaronNativeAvailable(), Native::IsAdjustNativeAvailable(),
                        Native::IsGooglePlayNativeAvailable()})
        EXPECT_FALSE(answer);
    EXPECT_EQ(P::GetRemoteNotificationTierId(), 0);
    EXPECT_TRUE(P::RequestInput().empty());
    EXPECT_EQ(P::GetVersionString(), DeviceProfile::Current().applicationVersion);
    EXPECT_EQ(P::GetVersionCode(), "1");
    EXPECT_EQ(P::GetLocale(), "fa");
    EXPECT_EQ(P::GetNativeScreenHeight(), static_cast<float>(engine::Screen::Height()));
    EXPECT_EQ(P::GetInternalDataPath(), data.Folder());
    EXPECT_EQ(P::GetNativeRealtimeSinceStartup(), 2);
    EXPECT_TRUE(P::AndroidHasFocus());
    P::InvalidateAppLinkReward();
    P::StartRegisterTouch();
    P::AndroidQuit();
    P::ShowPrivacyPolicy();
    LocalNotificationsBindings::Schedule("group", "1", "Come back", "View", 60, "Game");
    EXPECT_TRUE(NotchUtils::GetNotchesData().empty());
    EXPECT_EQ(log.Lines().size(), 4u);  // each layer that was asked for is missing
}

TEST_F(NativeTest, OnAPhoneItsClassesAnswerAndFailuresAreToldOnce) {
    BeAPhone();
    EXPECT_FALSE(Native::IsAdjustNativeAvailable());
    EXPECT_FALSE(Native::IsAdjustNativeAvailable());
    EXPECT_EQ(log.Lines().size(), 1u);

    RegisterActivities({{"getVersionCode", [](const JsonList&) { return Json(42); }},
                        {"getLocaleLanguage", [](const JsonList&) { return Json(""); }},
                        {"requestInput", [](const JsonList&) { return Json(JsonList{1, 2}); }},
                        {"isAppInstalled", [](const JsonList& of) { return Json(of[0].Text() == "com.whatsapp"); }},
                        {"getRemoteNotificationTierId", [](const JsonList&) { return Json("three"); }},
                        {"GetRealtimeSinceApplicationLaunch", [](const JsonList&) { return Json(7.5); }}});
    EXPECT_EQ(PluginsUtils::GetVersionCode(), "42");
    EXPECT_EQ(PluginsUtils::GetLocale(), "en");
    EXPECT_EQ(PluginsUtils::RequestInput(), (std::vector<int>{1, 2}));
    EXPECT_TRUE(WhatsappUtils::IsAppInstalled());
    EXPECT_EQ(PluginsUtils::GetNativeRealtimeSinceStartup(), 7.5f);
    EXPECT_TRUE(PluginsUtils::AndroidHasFocus());  // fails without a message
    EXPECT_EQ(log.Lines().size(), 1u);
    EXPECT_EQ(PluginsUtils::GetRemoteNotificationTierId(), 0);
    EXPECT_TRUE(log.Has("[AndroidNative] GetRemoteNotificationTierId failed: "));

    Native::MarkOfflineNativeSkipEarly();
    EXPECT_FALSE(Native::IsTessaronNativeAvailable());
    EXPECT_TRUE(PluginsUtils::RequestInput().empty());
    EXPECT_EQ(PluginsUtils::GetVersionCode(), "42");  // needs no optional layer
    Native::SetOfflineBackendActive(false);
    EXPECT_FALSE(Native::ShouldSkipOptionalNativeSdks());
}

TEST_F(NativeTest, MessagesAreSplitAtTheFirstBar) {
    std::string heard;
    auto hearing = [&](const char* name) {
        return [&heard, name](const std::optional<std::string>& payload) {
            heard += engine::Str(name, "(", payload.value_or("none"), ")");
        };
    };
    NativeDispatcher* dispatcher = NativeDispatcher::Instance();
    dispatcher->RegisterEvent("a", hearing("old"));
    dispatcher->RegisterEvent("a", hearing("a"));
    dispatcher->RegisterEvent("", hearing("nameless"));
    for (const char* message : {"a|b|c", "a|", "a", "|x", "unknown|x"})
        engine::World::Find("__dispatcher")->Send("dispatch", message);
    EXPECT_EQ(heard, "a(b|c)a()a(none)nameless(x)");
    dispatcher->RegisterEvent("a", [&](const auto&) {
        dispatcher->RemoveEvent("a");
        heard = "removed itself";
    });
    dispatcher->dispatch("a");
    dispatcher->dispatch("a");
    EXPECT_EQ(heard, "removed itself");

    dispatcher->RegisterEvent("fails", [](const auto&) { throw std::runtime_error("no luck"); });
    dispatcher->RegisterEvent("b", hearing("b"));
    for (const char* message : {"fails", "b|late"}) dispatcher->Post(message);
    world.Run(0);
    world.Run(0);
    EXPECT_EQ(heard, "removed itselfb(late)");
}

TEST_F(NativeTest, NotchesComeFromTheDevicesDescription) {
    using Position = NotchUtils::NotchPosition;
    DeviceProfile::Current().notches =
        R"({"top": 80, "left": 0, "middle": 9, "bottom": " 30 ", "Right": 80.5, "TOP": 7})";
    EXPECT_TRUE(NotchUtils::IsNotchActive());
    std::vector<std::pair<Position, int>> found;
    for (const auto& notch : NotchUtils::GetNotchesData()) found.emplace_back(notch.position, notch.height);
    EXPECT_EQ(found, (std::vector<std::pair<Position, int>>{{Position::Top, 80}, {Position::Bottom, 30}}));
}

class BackKey : public BackButtonManager {
public:
    std::string story;
    bool disabled = false, skipped = false;
    void HandleBackKeyPressed() override {
        story += "back ";
        QuitGame();
    }
    bool InputAreDisabled() override { return disabled; }
    bool ShouldSkipUpdate() override { return !skipped; }
    void SetInputDisabled(bool isDisabled) override { story += isDisabled ? "off " : "on "; }
    void OnQuitChosen() override { story += "quit"; }
    std::string GetQuitConfirmText() override { return "Leave the game?"; }
    std::string GetQuitNoText() override { return "No"; }
    std::string GetQuitYesText() override { return "Yes"; }
};
DESCRIBE(BackKey, BackButtonManager) {}

TEST_F(NativeTest, TheBackKeyAsksWhetherToLeave) {
    auto* key = engine::World::Create("Back")->AddComponent<BackKey>();
    EXPECT_EQ(BackButtonManager::Instance(), key);
    auto press = [&] {
        engine::Input::PressKey(engine::Key::Back);
        for (int frame = 0; frame < 3; ++frame) world.Run(0);
    };
    key->disabled = true;
    press();
    key->disabled = false;
    key->skipped = true;
    press();
    key->skipped = false;
    EXPECT_EQ(key->story, "");

    press();  // there is no dialog that could ask
    EXPECT_FALSE(engine::World::IsQuitting());
    std::vector<std::string> shown;
    AlertDialog::SetView([&](const AlertDialog::Content& content) { shown.push_back(content.message); });
    press();
    EXPECT_EQ(shown, std::vector<std::string>{"Leave the game?"});
    AlertDialog::Answer("No");
    world.Run(0);
    EXPECT_FALSE(engine::World::IsQuitting());
    EXPECT_FALSE(AlertDialog::IsOpen());
    AlertDialog::ScriptAnswer("Yes");
    press();
    EXPECT_EQ(key->story, "back back back quit");
    EXPECT_TRUE(engine::World::IsQuitting());
}

TEST_F(NativeTest, InputIsOffWhileThePhoneShowsSomethingElse) {
    BeAPhone();
    bool focus = true;
    RegisterActivities({{"hasFocus", [&](const JsonList&) { return Json(focus); }}});
    auto* key = engine::World::Create("Back")->AddComponent<BackKey>();
    for (bool now : {true, false, false, true, true}) {
        focus = now;
        world.Run(0);
    }
    EXPECT_EQ(key->story, "off off off on ");
}

TEST_F(NativeTest, AlertsHoldTheGameWhileTheyAreOpen) {
    TimeSource* master = TimeManager::Instance()->MasterSource();
    AlertDialog::SetView([](const AlertDialog::Content&) {});
    AlertViewBindings::AlertBox("Title", "First");
    AlertViewBindings::AlertBox("Title", "Second", "Fine");  // replaces the first one
    EXPECT_TRUE(master->IsPaused());
    std::string answer;
    NativeDispatcher::Instance()->RegisterEvent("alertButtonClicked", [&](const auto& button) { answer = *button; });
    AlertDialog::Answer("Fine");
    EXPECT_FALSE(master->IsPaused());
    world.Run(0);
    EXPECT_EQ(answer, "Fine");

    JsonList asked;
    NativeHost::Register("com.tessaron.AlertDialogBindings",
                         {{"open", [&](const JsonList& arguments) { return asked = arguments, Json(); }}});
    AlertViewBindings::AlertBox("Title", "On the phone");
    EXPECT_EQ(Json(asked).WriteCompact(), R"(["Title","On the phone","OK",[],0,1])");
    EXPECT_FALSE(AlertDialog::IsOpen());
}

}  // namespace
