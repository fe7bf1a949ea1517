#pragma once
// What the game asks the phone that it runs on. Every call works on any device: what the phone doesn't answer comes
// from the engine, or is empty. Main thread only.
#include <functional>
#include <string>
#include <vector>

#include "core/native/AndroidNativePlugins.h"

class PluginsUtils {
public:
    static const char* GetAndroidBaseActivity() { return "com.tessaron.GameActivity"; }
    static const char* GetAndroidMainActivity() { return "com.tessaron.quibbleton.QuibbletonActivity"; }

    // `call` gets the activity's class, and may throw. It isn't called if the activity is missing.
    template <class Call, class T>
    static T CallMainActivity(const Call& call, T fallback, std::string_view featureName) {
        if (!AndroidNativePlugins::IsTessaronMainActivityAvailable()) return fallback;
        return AndroidNativePlugins::SafeCall([&] { return T(call(NativeClass{GetAndroidMainActivity()})); }, fallback,
                                              featureName);
    }
    template <class Call, class T>
    static T CallBaseActivity(const Call& call, T fallback, std::string_view featureName) {
        if (!AndroidNativePlugins::IsTessaronNativeAvailable()) return fallback;
        return AndroidNativePlugins::SafeCall([&] { return T(call(NativeClass{GetAndroidBaseActivity()})); }, fallback,
                                              featureName);
    }
    template <class Call>
    static void CallMainActivity(const Call& call, std::string_view featureName) {
        CallMainActivity([&](const NativeClass& activity) { return call(activity), 0; }, 0, featureName);
    }
    template <class Call>
    static void CallBaseActivity(const Call& call, std::string_view featureName) {
        CallBaseActivity([&](const NativeClass& activity) { return call(activity), 0; }, 0, featureName);
    }

    // The application and the device
    static std::string GetVersionString();
    static std::string GetVersionCode();  // in decimal
    static std::string GetVersionType();  // "DBG" or "DST"
    static std::string GetBundleIdentifier() { return "com.tessaron.quibbleton"; }
    static bool IsDebugBuild();
    static bool IsDevelopmentBuild() { return false; }
    static bool IsNotLiveServer() { return false; }
    static bool IsIos9orNewer() { return false; }
    static bool IsIos11orNewer() { return false; }
    static std::string GetLocale();
    static std::string GetUserId();  // for advertising
    static std::string GetIosIdfa() { return {}; }
    static bool DeviceIsTablet();
    static float GetNativeScreenWidth();
    static float GetNativeScreenHeight();
    static bool isNotchActive();
    static std::string GetNotchesData();  // JSON, see NotchUtils.h
    static std::string GetInternalDataPath();
    static std::string GetInternalDataPathNative();
    static bool IsAppInstalled(const std::string& appId);
    static double GetNativeRealtimeSinceStartup();  // the clock of countdowns; it runs on during sleep
    static double GetBaseRealtimeSinceStartup();    // the same, from the base activity
    static bool AndroidHasFocus();
    static void AndroidQuit();
    static void OpenUrl(const std::string& address);  // in the browser or the store

    // Push notifications, and links that opened the game
    static std::string GetRemoteNotificationToken();
    static bool GetRemoteNotificationDataIsAvailable();
    static void InvalidateRemoteNotificationData();
    static std::string GetRemoteNotificationType();
    static std::string GetRemoteNotificationRecipientId();
    static std::string GetRemoteNotificationRecipientName();
    static int GetRemoteNotificationTierId();
    static std::string GetOnStartFromNotificationType();
    static std::string GetOnStartFromNotificationMessageId();
    static bool AreNotificationsEnabled();
    static std::string GetAppLinkReward();
    static void InvalidateAppLinkReward();

    // Touches as the phone records them
    static void StartRegisterTouch();
    static void StopRegisterTouch();
    static std::vector<int> RequestInput();

    // Pages of the maker. The company-information service installs the function that shows them.
    enum class CompanyPage { MoreGames, CorporateInfo, PrivacyPolicy, TermsAndConditions };
    static inline std::function<void(CompanyPage)> displayCompanyPage;
    static void ShowMoreGames() { Show(CompanyPage::MoreGames); }
    static void ShowCorporateInfo() { Show(CompanyPage::CorporateInfo); }
    static void ShowPrivacyPolicy() { Show(CompanyPage::PrivacyPolicy); }
    static void ShowTermsAndConditions() { Show(CompanyPage::TermsAndConditions); }

    // Without effect here
    static void EnablePortraitForcing() {}
    static void DisablePortraitForcing() {}
    static void SetCookiesAlwaysAcceptPolicy() {}
    static void ConsoleLog(std::string_view /*logStr*/) {}
    static void Log(std::string_view /*logStr*/) {}

private:
    static void Show(CompanyPage page) {
        if (displayCompanyPage) displayCompanyPage(page);
    }
};
