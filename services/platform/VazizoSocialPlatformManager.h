#pragma once
// The phone's games service, with achievements and leaderboards of its own.
#include <memory>

#include "services/platform/GameSocialPlatformImplementation.h"

class VazizoSocialPlatformManager : public engine::Component {
public:
    using Done = std::function<void(bool success)>;  // false at once when nobody is signed in

    static constexpr const char* skipGooglePlayLogin = "SkipGooglePlayLogin";  // a saved setting

    static VazizoSocialPlatformManager* Instance();  // or nullptr

    std::unique_ptr<GameSocialPlatformImplementation> implementation;

    void OnCreate() override;
    void OnApplicationPause(bool paused) override;

    void Initialize();
    bool IsLoggedIn() const { return implementation->IsLoggedIn(); }
    void PreloaderLogin();  // unless the player has declined before
    void LogIn(Done callback);
    void UpdateGoogleLoginPref();

    // These sign in first if nobody is signed in.
    void ShowAchievementsUI();
    void ShowLeaderboardsUI(std::function<void()> onDismissed);  // the callback is never called

    void UnlockAchievement(const std::string& id, Done callback);
    void RevealAchievement(const std::string& id, Done callback);
    void ProgressAchievement(const std::string& id, float percent, Done callback);
    void ReportScore(const std::string& id, int64_t score, Done callback);

private:
    bool RefusesUnlessSignedIn(const Done& callback) const;
    void ShowSignedIn(const std::function<void(bool hasJustSignedIn)>& show);
    void OnScreenDismissed();

    bool initWasCalled_ = false;
};
