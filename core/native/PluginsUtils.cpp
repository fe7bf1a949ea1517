#include "core/native/PluginsUtils.h"

#include <optional>
#include <stdexcept>

#include "engine/base/Text.h"
#include "engine/device/DeviceProfile.h"
#include "engine/draw/Screen.h"
#include "engine/program/Program.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Time.h"
#include "engine/storage/Files.h"

using engine::DeviceProfile;
using engine::Json;
using Native = AndroidNativePlugins;

// Throws if the answer has another type than expected.
template <class T>
static T As(const Json& answer) {
    auto checked = [](bool fits) {
        if (!fits) throw std::runtime_error("it answered with something else");
    };
    if constexpr (std::is_same_v<T, std::string>) {
        if (!answer.IsNull()) checked(answer.IsText());
        return answer.Text();
    } else if constexpr (std::is_same_v<T, bool>) {
        checked(answer.Kind() == engine::JsonKind::Bool);
        return answer.Bool();
    } else if constexpr (std::is_same_v<T, std::vector<int>>) {
        std::vector<int> numbers;
        for (const Json& number : answer.List()) numbers.push_back(static_cast<int>(number.Integer()));
        return numbers;
    } else {
        checked(answer.IsInteger() || answer.Kind() == engine::JsonKind::Double);
        return static_cast<T>(answer.Number());
    }
}

template <class T = std::string>
static T AskMain(const char* method, const char* featureName, T fallback = {}) {
    return PluginsUtils::CallMainActivity([&](const NativeClass& activity) { return As<T>(activity.Call(method)); },
                                          fallback, featureName);
}
static void TellMain(const char* method, const char* featureName) {
    PluginsUtils::CallMainActivity([&](const NativeClass& activity) { activity.Call(method); }, featureName);
}

// Calls the method without checking first whether the activity exists.
template <class T>
static T Ask(const char* className, const char* method, const char* featureName, T fallback) {
    return Native::SafeCall([&] { return As<T>(NativeClass{className}.Call(method)); }, fallback, featureName);
}

// For calls in every frame: doesn't log failures.
template <class T>
static T AskQuietly(bool available, const char* className, const char* method, T fallback) {
    if (available) {
        try {
            return As<T>(NativeClass{className}.Call(method));
        } catch (const std::exception&) {
        }
    }
    return fallback;
}

// --- The application and the device

std::string PluginsUtils::GetVersionString() {
    return Ask(GetAndroidBaseActivity(), "getVersionName", __func__, DeviceProfile::Current().applicationVersion);
}
std::string PluginsUtils::GetVersionCode() {
    return engine::ToText(
        Ask(GetAndroidBaseActivity(), "getVersionCode", __func__, DeviceProfile::Current().versionCode));
}
std::string PluginsUtils::GetVersionType() {
    return IsDebugBuild() ? "DBG" : "DST";
}
bool PluginsUtils::IsDebugBuild() {
    return DeviceProfile::Current().isDebugBuild;
}

std::string PluginsUtils::GetLocale() {
    std::string locale;
    if (Native::IsTessaronNativeAvailable())
        locale = Ask(GetAndroidBaseActivity(), "getLocaleLanguage", __func__, std::string());
    return locale.empty() ? DeviceProfile::Current().Language() : locale;
}

std::string PluginsUtils::GetUserId() {
    return AskMain("getAdvertisingId", __func__);
}
bool PluginsUtils::DeviceIsTablet() {
    return Ask(GetAndroidMainActivity(), "DeviceIsTablet", __func__, false);
}
float PluginsUtils::GetNativeScreenWidth() {
    return Ask(GetAndroidBaseActivity(), "getNativeScreenWidth", __func__, engine::Screen::Size().x);
}
float PluginsUtils::GetNativeScreenHeight() {
    return Ask(GetAndroidBaseActivity(), "getNativeScreenHeight", __func__, engine::Screen::Size().y);
}
bool PluginsUtils::isNotchActive() {
    return AskMain("isNotchActive", __func__, !DeviceProfile::Current().notches.empty());
}
std::string PluginsUtils::GetNotchesData() {
    return AskMain("getNotchesJSON", __func__, DeviceProfile::Current().notches);
}

std::string PluginsUtils::GetInternalDataPathNative() {
    const std::string& folder = engine::Files::DataFolder();
    return folder.empty() ? Ask(GetAndroidBaseActivity(), "GetInternalDataPath", __func__, folder) : folder;
}
std::string PluginsUtils::GetInternalDataPath() {
    static engine::PerRun<std::string> path;
    if (path->empty()) *path = GetInternalDataPathNative();
    return *path;
}

bool PluginsUtils::IsAppInstalled(const std::string& appId) {
    return CallBaseActivity(
        [&](const NativeClass& activity) { return As<bool>(activity.Call("isAppInstalled", {appId})); }, false,
        __func__);
}

// Includes the device's sleep, as these seconds are compared with the server's clock.
static double RealtimeSinceLaunch() {
    static engine::PerRun<std::optional<double>> launch;
    if (!*launch) *launch = engine::Time::SinceBoot() - engine::Time::SinceStartup();
    return engine::Time::SinceBoot() - **launch;
}

double PluginsUtils::GetNativeRealtimeSinceStartup() {
    return AskQuietly(Native::IsTessaronMainActivityAvailable(), GetAndroidMainActivity(),
                      "GetRealtimeSinceApplicationLaunch", RealtimeSinceLaunch());
}
double PluginsUtils::GetBaseRealtimeSinceStartup() {
    return AskQuietly(Native::IsTessaronNativeAvailable(), GetAndroidBaseActivity(),
                      "GetRealtimeSinceApplicationLaunch", RealtimeSinceLaunch());
}
bool PluginsUtils::AndroidHasFocus() {
    return AskQuietly(Native::IsTessaronNativeAvailable(), GetAndroidBaseActivity(), "hasFocus", true);
}
void PluginsUtils::AndroidQuit() {
    CallBaseActivity([](const NativeClass& activity) { activity.Call("quit"); }, __func__);
}

// --- Messages and links

std::string PluginsUtils::GetRemoteNotificationToken() {
    return AskMain("getRemoteNotificationToken", __func__);
}
bool PluginsUtils::GetRemoteNotificationDataIsAvailable() {
    return AskMain("getRemoteNotificationDataIsAvailable", __func__, false);
}
void PluginsUtils::InvalidateRemoteNotificationData() {
    TellMain("InvalidateRemoteNotificationData", __func__);
}
std::string PluginsUtils::GetRemoteNotificationType() {
    return AskMain("GetRemoteNotificationType", __func__);
}
std::string PluginsUtils::GetRemoteNotificationRecipientId() {
    return AskMain("getRemoteNotificationRecipientId", __func__);
}
std::string PluginsUtils::GetRemoteNotificationRecipientName() {
    return AskMain("getRemoteNotificationRecipientName", __func__);
}
int PluginsUtils::GetRemoteNotificationTierId() {
    return AskMain("getRemoteNotificationTierId", __func__, 0);
}
std::string PluginsUtils::GetOnStartFromNotificationType() {
    return AskMain("getOnStartFromNotificationType", __func__);
}
std::string PluginsUtils::GetOnStartFromNotificationMessageId() {
    return AskMain("getOnStartFromNotificationMessageId", __func__);
}
bool PluginsUtils::AreNotificationsEnabled() {
    return AskMain("arePushNotificationsEnabled", __func__, false);
}

// Without an activity, the link is the command line's.
static engine::PerRun<bool> linkIsForgotten;

std::string PluginsUtils::GetAppLinkReward() {
    return Ask(GetAndroidMainActivity(), "getAppLinkReward", __func__,
               *linkIsForgotten ? std::string() : engine::Program::Options().link);
}
void PluginsUtils::InvalidateAppLinkReward() {
    *linkIsForgotten = true;
    Native::SafeCall([] { NativeClass{GetAndroidMainActivity()}.Call("invalidateAppLinkReward"); }, __func__);
}

// --- Touches

void PluginsUtils::StartRegisterTouch() {
    TellMain("startRegisterTouch", __func__);
}
void PluginsUtils::StopRegisterTouch() {
    TellMain("stopRegisterTouch", __func__);
}
std::vector<int> PluginsUtils::RequestInput() {
    return AskMain("requestInput", __func__, std::vector<int>());
}

void PluginsUtils::OpenUrl(const std::string& address) {
    CallBaseActivity([&](const NativeClass& activity) { activity.Call("openUrl", {address}); }, __func__);
}
