#pragma once
// The games service of an Android phone, through its plug-in. Without the plug-in nobody is ever signed in.
#include <cstdint>
#include <functional>
#include <map>
#include <string>

#include "engine/base/Json.h"
#include "engine/scene/Component.h"

class GooglePlayServicesJavaNativeImplementation {
public:
    static constexpr const char* kBindings = "com.tessaron.googleplayservices.GooglePlayBindings";

    void Init();  // looks for the plug-in
    // A null value when there is no plug-in, or the call fails.
    engine::Json NativeCall(const std::string& methodName, const engine::JsonList& arguments = {}) const;

private:
    bool isAvailable_ = false;
};

class GooglePlayServicesManager : public engine::Component {
public:
    using Done = std::function<void(bool success)>;  // may be empty

    void Init() { native_.Init(); }
    bool IsLoggedIn() const { return native_.NativeCall("IsConnected").Bool(); }
    void LogIn(Done callback);  // silently, or else by asking the player
    void ShowAchievementsUI(std::function<void()> onDismissed);
    void ShowLeaderboardsUI(std::function<void()> onDismissed);
    void RevealAchievement(const std::string& id, Done callback) {
        AskSignedIn("RevealAchievement", {id}, std::move(callback));
    }
    void UnlockAchievement(const std::string& id, Done callback) {
        AskSignedIn("UnlockAchievement", {id}, std::move(callback));
    }
    void ProgressAchievement(const std::string& id, int steps, Done callback);
    void ReportScore(const std::string& id, int64_t score, Done callback) {
        AskSignedIn("ReportScore", {id, score}, std::move(callback));
    }

    // Each request has a number as its last argument. The plug-in returns true if it accepts the request, and later
    // calls this with the number and the result.
    void OnNativeAnswer(int request, bool success);

private:
    void Ask(const std::string& method, engine::JsonList arguments, Done callback);
    void AskSignedIn(const std::string& method, engine::JsonList arguments, Done callback);

    GooglePlayServicesJavaNativeImplementation native_;
    std::map<int, Done> waiting_;
    int lastRequest_ = 0;
};
