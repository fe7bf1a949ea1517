#include "services/platform/GooglePlayServicesManager.h"

#include "core/native/AndroidNativePlugins.h"
#include "engine/scene/Type.h"

DESCRIBE(GooglePlayServicesManager) {
    METHODS(OnNativeAnswer);
}

void GooglePlayServicesJavaNativeImplementation::Init() {
    isAvailable_ = AndroidNativePlugins::IsGooglePlayNativeAvailable();
    NativeCall("Configure");
}

engine::Json GooglePlayServicesJavaNativeImplementation::NativeCall(const std::string& methodName,
                                                                    const engine::JsonList& arguments) const {
    if (!isAvailable_) return {};
    return AndroidNativePlugins::SafeCall([&] { return NativeClass{kBindings}.Call(methodName, arguments); },
                                          engine::Json(), "GooglePlay." + methodName);
}

void GooglePlayServicesManager::Ask(const std::string& method, engine::JsonList arguments, Done callback) {
    const int request = ++lastRequest_;
    waiting_[request] = std::move(callback);
    arguments.emplace_back(request);
    if (!native_.NativeCall(method, arguments).Bool()) OnNativeAnswer(request, false);
}

void GooglePlayServicesManager::AskSignedIn(const std::string& method, engine::JsonList arguments, Done callback) {
    if (IsLoggedIn())
        Ask(method, std::move(arguments), std::move(callback));
    else if (callback)
        callback(false);
}

void GooglePlayServicesManager::OnNativeAnswer(int request, bool success) {
    if (auto entry = waiting_.extract(request); entry && entry.mapped()) entry.mapped()(success);
}

void GooglePlayServicesManager::LogIn(Done callback) {
    Ask("SilentSignIn", {}, [this, callback](bool success) {
        if (!success)
            Ask("SignIn", {}, callback);
        else if (callback)
            callback(true);
    });
}

void GooglePlayServicesManager::ShowAchievementsUI(std::function<void()> onDismissed) {
    AskSignedIn("ShowAchievements", {}, [onDismissed](bool) {
        if (onDismissed) onDismissed();
    });
}

void GooglePlayServicesManager::ShowLeaderboardsUI(std::function<void()> onDismissed) {
    if (!IsLoggedIn()) return;
    Ask("ShowLeaderboards", {}, [onDismissed](bool) {
        if (onDismissed) onDismissed();
    });
}

void GooglePlayServicesManager::ProgressAchievement(const std::string& id, int steps, Done callback) {
    if (steps > 0)
        AskSignedIn("ProgressAchievement", {id, steps}, std::move(callback));
    else if (callback)
        callback(false);
}
