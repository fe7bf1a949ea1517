#include "core/native/AndroidNativePlugins.h"

#include <optional>

#include "core/native/PluginsUtils.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/DeviceProfile.h"
#include "engine/device/NativeHost.h"
#include "engine/scene/PerRun.h"
#include "engine/storage/Settings.h"

using engine::Log;
using engine::NativeHost;
using engine::PerRun;
using engine::Settings;
using engine::Str;

static constexpr const char* kOfflineBackendActive = "offline_backend_active";

engine::Json NativeClass::Call(const std::string& method, const engine::JsonList& arguments) const {
    return NativeHost::Call(name, method, arguments);
}

bool AndroidNativePlugins::IsAndroidDevice() {
    return engine::DeviceProfile::Current().platform == engine::Platform::Android;
}

bool AndroidNativePlugins::ShouldSkipOptionalNativeSdks() {
    return Settings::Shared().GetInt(kOfflineBackendActive) == 1;
}

void AndroidNativePlugins::SetOfflineBackendActive(bool active) {
    Settings::Shared().SetInt(kOfflineBackendActive, active);
    Settings::Shared().Save();
}

// --- Layers of the phone

using Answer = PerRun<std::optional<bool>>;

static bool Probe(Answer& available, const char* className, const char* layer) {
    if (AndroidNativePlugins::ShouldSkipOptionalNativeSdks()) *available = false;
    if (!available->has_value()) {
        *available = NativeHost::HasClass(className);
        if (!available->value())
            Log::Warning(Str("[AndroidNative] ", layer, " unavailable: there is no class ", className));
    }
    return available->value();
}

bool AndroidNativePlugins::IsTessaronNativeAvailable() {
    static Answer available;
    return Probe(available, PluginsUtils::GetAndroidBaseActivity(), "Tessaron native layer");
}
bool AndroidNativePlugins::IsTessaronMainActivityAvailable() {
    static Answer available;
    return Probe(available, PluginsUtils::GetAndroidMainActivity(), "Tessaron main activity");
}
bool AndroidNativePlugins::IsAdjustNativeAvailable() {
    static Answer available;
    return Probe(available, "com.adjust.sdk.Adjust", "Adjust SDK");
}
bool AndroidNativePlugins::IsGooglePlayNativeAvailable() {
    static Answer available;
    return Probe(available, "com.tessaron.googleplayservices.GooglePlayBindings", "Google Play Services bindings");
}

// --- Calls

bool AndroidNativePlugins::TryCreateJavaClass(const std::string& className, NativeClass& handle) {
    handle = {};
    if (NativeHost::HasClass(className))
        handle.name = className;
    else
        Log::Warning(Str("[AndroidNative] Missing Java class ", className, ": it isn't part of this device"));
    return !handle.name.empty();
}

void AndroidNativePlugins::Warn(std::string_view featureName, const std::exception& failure) {
    Log::Warning(Str("[AndroidNative] ", featureName, " failed: ", failure.what()));
}
