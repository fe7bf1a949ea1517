#include "services/platform/VazizoSocialPlatformManager.h"

#include <utility>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "progression/achievements/AchievementsManager.h"

DESCRIBE(VazizoSocialPlatformManager) {}

static void RememberSignIn(bool signedIn) {
    engine::Settings::Shared().SetInt(VazizoSocialPlatformManager::skipGooglePlayLogin, signedIn ? 0 : 1);
    engine::Settings::Shared().Save();
}

static ServerConnection* OpenConnection() {
    ServerConnection* connection = ServerConnection::Instance();
    return connection && connection->IsConnected() ? connection : nullptr;
}

static void InitializeAchievementsAnew() {
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!achievements || ConfigurationManager::ShouldSkipNativeAchievementsInit()) return;
    ConfigurationManager& config = *ConfigurationManager::Instance();
    achievements->Initialize(config.CurrentClientVersionId(), PlayerData::Instance()->userData.id,
                             config.GetParsedAchiList());
}

VazizoSocialPlatformManager* VazizoSocialPlatformManager::Instance() {
    return *engine::instanceOf<VazizoSocialPlatformManager>;
}

void VazizoSocialPlatformManager::OnCreate() {
    *engine::instanceOf<VazizoSocialPlatformManager> = this;
    engine::World::Keep(Owner());
    implementation =
        std::make_unique<AndroidGameSocialPlatformImplementation>(Owner().AddComponent<GooglePlayServicesManager>());
}

void VazizoSocialPlatformManager::OnApplicationPause(bool paused) {
    if (!paused) implementation->OnApplicationResumed();
}

// ---- Signing in

void VazizoSocialPlatformManager::Initialize() {
    if (!std::exchange(initWasCalled_, true)) implementation->Init();
}

void VazizoSocialPlatformManager::PreloaderLogin() {
    if (engine::Settings::Shared().GetInt(skipGooglePlayLogin) != 0) return;
    if (ServerConnection* connection = OpenConnection()) connection->DisableConnectionTimeout();
    LogIn([](bool) {
        if (ServerConnection* connection = OpenConnection()) connection->EnableConnectionTimeout();
    });
}

void VazizoSocialPlatformManager::LogIn(Done callback) {
    implementation->LogIn([callback](bool success) {
        RememberSignIn(success);
        if (callback) callback(success);
    });
}

void VazizoSocialPlatformManager::UpdateGoogleLoginPref() {
    RememberSignIn(IsLoggedIn());
}

// ---- The service's screens

void VazizoSocialPlatformManager::ShowSignedIn(const std::function<void(bool)>& show) {
    ServerConnection::Instance()->DisableConnectionTimeout();
    if (IsLoggedIn()) return show(false);
    LogIn([show](bool success) { success ? show(true) : ServerConnection::Instance()->EnableConnectionTimeout(); });
}

void VazizoSocialPlatformManager::OnScreenDismissed() {
    UpdateGoogleLoginPref();
    ServerConnection::Instance()->EnableConnectionTimeout();
}

void VazizoSocialPlatformManager::ShowAchievementsUI() {
    ShowSignedIn([this](bool hasJustSignedIn) {
        implementation->ShowAchievementsUI([this, hasJustSignedIn] {
            OnScreenDismissed();
            if (hasJustSignedIn && IsLoggedIn()) InitializeAchievementsAnew();
        });
    });
}

void VazizoSocialPlatformManager::ShowLeaderboardsUI(std::function<void()>) {
    ShowSignedIn([this](bool) { implementation->ShowLeaderboardsUI([this] { OnScreenDismissed(); }); });
}

// ---- Reports

bool VazizoSocialPlatformManager::RefusesUnlessSignedIn(const Done& callback) const {
    if (IsLoggedIn()) return false;
    if (callback) callback(false);
    return true;
}

void VazizoSocialPlatformManager::UnlockAchievement(const std::string& id, Done callback) {
    if (!RefusesUnlessSignedIn(callback)) implementation->UnlockAchievement(id, std::move(callback));
}

void VazizoSocialPlatformManager::RevealAchievement(const std::string& id, Done callback) {
    if (!RefusesUnlessSignedIn(callback)) implementation->RevealAchievement(id, std::move(callback));
}

void VazizoSocialPlatformManager::ProgressAchievement(const std::string& id, float percent, Done callback) {
    if (!RefusesUnlessSignedIn(callback)) implementation->ProgressAchievement(id, percent, std::move(callback));
}

void VazizoSocialPlatformManager::ReportScore(const std::string& id, int64_t score, Done callback) {
    if (!RefusesUnlessSignedIn(callback)) implementation->ReportScore(id, score, std::move(callback));
}
