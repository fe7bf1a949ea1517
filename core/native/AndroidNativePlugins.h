#pragma once
// Guards calls to the phone's own classes: if a class is missing or a call fails, a fallback is returned, with at most
// a warning. On any other device nothing is called.
#include <exception>
#include <string>
#include <string_view>

#include "engine/base/Json.h"

// A class of the phone whose static methods are called by name; a call throws when it can't be made.
struct NativeClass {
    std::string name;
    engine::Json Call(const std::string& method, const engine::JsonList& arguments = {}) const;
};

class AndroidNativePlugins {
public:
    static bool IsAndroidDevice();
    static bool ShouldUseNativePlugins() { return IsAndroidDevice(); }

    // With the local backend, all optional layers of the phone count as absent. Saved in the settings.
    static bool ShouldSkipOptionalNativeSdks();
    static void SetOfflineBackendActive(bool active);
    static void MarkOfflineNativeSkipEarly() { SetOfflineBackendActive(true); }

    // Whether the layer exists. It is looked up once in a run, with a warning if it is missing.
    static bool IsTessaronNativeAvailable();
    static bool IsTessaronMainActivityAvailable();
    static bool IsAdjustNativeAvailable();
    static bool IsGooglePlayNativeAvailable();

    static bool TryCreateJavaClass(const std::string& className, NativeClass& handle);

    template <class Call>
    static void SafeCall(const Call& call, std::string_view featureName) {
        SafeCall([&] { return call(), 0; }, 0, featureName);
    }
    template <class Call, class T>
    static T SafeCall(const Call& call, T fallback, std::string_view featureName) {
        if (!ShouldUseNativePlugins()) return fallback;
        try {
            return call();
        } catch (const std::exception& failure) {
            Warn(featureName, failure);
            return fallback;
        }
    }

private:
    static void Warn(std::string_view featureName, const std::exception& failure);
};
