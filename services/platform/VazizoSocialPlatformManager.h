#pragma once
// The phone's games service, with achievements and leaderboards of its own.
#include <cstdint>
#include <functional>
#include <string>

#include "engine/scene/Component.h"

class VazizoSocialPlatformManager : public engine::Component {
public:
    using Done = std::function<void(bool success)>;  // false at once when nobody is signed in

    static VazizoSocialPlatformManager* Instance();  // or none

    void Initialize();
    bool IsLoggedIn() const;
    void PreloaderLogin();  // unless the player has declined before
    void LogIn(Done callback);
    void UpdateGoogleLoginPref();

    void ShowAchievementsUI();
    void ShowLeaderboardsUI(std::function<void()> onDismissed);
    void UnlockAchievement(const std::string& id, Done callback);
    void RevealAchievement(const std::string& id, Done callback);
    void ProgressAchievement(const std::string& id, float percent, Done callback);
    void ReportScore(const std::string& id, int64_t score, Done callback);
};
