#pragma once
// A games service: the phone's own, or a fake one that always succeeds. Callbacks may be empty.
#include "engine/base/Math.h"
#include "services/platform/GooglePlayServicesManager.h"

class GameSocialPlatformImplementation {
public:
    using Done = std::function<void(bool success)>;
    using Dismissed = std::function<void()>;
    using Id = const std::string&;

    virtual ~GameSocialPlatformImplementation() = default;
    virtual bool IsLoggedIn() const = 0;
    virtual void Init() {}
    virtual void LogIn(Done callback) = 0;
    virtual void OnApplicationResumed() {}
    virtual void ShowAchievementsUI(Dismissed onDismissed) = 0;
    virtual void RevealAchievement(Id id, Done callback) = 0;
    virtual void UnlockAchievement(Id id, Done callback) = 0;
    virtual void ProgressAchievement(Id id, float value, Done callback) = 0;
    virtual void ShowLeaderboardsUI(Dismissed onDismissed) = 0;
    virtual void ReportScore(Id id, int64_t score, Done callback) = 0;
};

class AndroidGameSocialPlatformImplementation : public GameSocialPlatformImplementation {
public:
    explicit AndroidGameSocialPlatformImplementation(GooglePlayServicesManager* service) : service_(service) {}

    bool IsLoggedIn() const override { return service_->IsLoggedIn(); }
    void Init() override { service_->Init(); }
    void LogIn(Done callback) override { service_->LogIn(callback); }
    void ShowAchievementsUI(Dismissed onDismissed) override { service_->ShowAchievementsUI(onDismissed); }
    void RevealAchievement(Id id, Done callback) override { service_->RevealAchievement(id, callback); }
    void UnlockAchievement(Id id, Done callback) override { service_->UnlockAchievement(id, callback); }
    void ProgressAchievement(Id id, float value, Done callback) override {
        service_->ProgressAchievement(id, engine::FloorToInt(value), callback);
    }
    void ShowLeaderboardsUI(Dismissed onDismissed) override { service_->ShowLeaderboardsUI(onDismissed); }
    void ReportScore(Id id, int64_t score, Done callback) override { service_->ReportScore(id, score, callback); }

private:
    engine::Ref<GooglePlayServicesManager> service_;
};

class FakeGameSocialPlatformImplementation : public GameSocialPlatformImplementation {
public:
    bool IsLoggedIn() const override { return true; }
    void LogIn(Done callback) override { Answer(callback, true); }
    void ShowAchievementsUI(Dismissed onDismissed) override { Answer(onDismissed); }
    void RevealAchievement(Id, Done callback) override { Answer(callback, true); }
    void UnlockAchievement(Id, Done callback) override { Answer(callback, true); }
    void ProgressAchievement(Id, float, Done callback) override { Answer(callback, true); }
    void ShowLeaderboardsUI(Dismissed onDismissed) override { Answer(onDismissed); }
    void ReportScore(Id, int64_t, Done callback) override { Answer(callback, true); }

private:
    static void Answer(const auto& callback, auto... result) {
        if (callback) callback(result...);
    }
};
