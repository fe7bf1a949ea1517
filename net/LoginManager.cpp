#include "net/LoginManager.h"

#include <algorithm>
#include <cmath>

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "core/TimeSource.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "progression/minigames/LuckyShotManager.h"
#include "screens/menu/connection/UINetworkError.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "services/platform/ZororuVuruRu.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::DateTime;
using engine::Settings;

DESCRIBE(LoginManager) {
    FIELDS(DayOfGame);
}

static constexpr float kSocialNetworkPatience = 5;  // seconds

static engine::Routine WaitForSingleSignOn(engine::Ref<ServerConnection> connection) {
    engine::Ref<ZireriZadoruzi> network = ZireriZadoruzi::Instance();
    if (!network || *ServerConnection::UseOfflineBackend) {
        connection->LoginWithCredentials(net::Realm::guest, false);
        co_return;
    }
    auto now = [] { return net::MasterClock().TotalTime(); };
    const double start = now();
    while (now() - start < kSocialNetworkPatience && !network->IsInitialized()) co_await engine::EndOfFrame();

    if (!network->IsInitialized()) {
        net::Menus().RemoveWaitConnectionPanel();
        net::GoToPage("LoginPage");
    } else if (network->IsLoggedIn()) {
        connection->LoginWithCredentials(net::Realm::facebook, false);
    } else {
        net::Needed(LoginManager::Instance()).RenewFacebookLogin();
    }
}

static engine::Routine LogIn(engine::Ref<ServerConnection> connection) {
    auto isSocial = [&] { return connection->CheckLastLoginCredentials() == ConnectionSituation::Facebook; };
    if (UIManager::Get()) {
        *UIWaitConnectionPanel::connectionSituation =
            isSocial() ? ConnectionSituation::Facebook : ConnectionSituation::Guest;
        net::Menus().ShowWaitConnectionPanel(false);
    }
    co_await engine::NextFrame();
    if (!UIManager::Get()) co_return;
    if (isSocial())
        connection->StartRoutine(WaitForSingleSignOn(connection));
    else
        connection->LoginWithCredentials(net::Realm::guest, false);
}

void LoginManager::PreloaderLogin(std::string_view /*motivation*/, bool forceCheckConnection) {
    net::Menus().RemovePanelsConnectionLost(true);
    if (LuckyShotManager* luckyShot = LuckyShotManager::Running()) luckyShot->QuitLuckyShot(false, true);
    login_.Stop();

    if (net::HasInternet() || (net::Game().IsInPracticeGameplay() && !forceCheckConnection)) {
        if (!isLoggingingFacebook) login_ = StartRoutine(LogIn(ServerConnection::Instance()));
        return;
    }
    net::Menus().ShowNetworkError(UINetworkError::NO_NETWORK);
    net::Game().OnConnectionLost(false, false);
    net::GoToPage("LoginPage");
}

void LoginManager::LoginWithFacebook(ConnectionSituation connectionSituation, std::function<void(bool)> callback) {
    *UIWaitConnectionPanel::connectionSituation = connectionSituation;
    *ServerConnection::initSessionStateArrived = false;
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance())
        network->LogIn(std::move(callback));
    else if (callback)
        callback(false);
}

void LoginManager::RenewFacebookLogin() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->ForceStopStateChecks();
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->LogOut();
    net::Menus().ShowWaitConnectionPanel(true);
    LoginWithFacebook(ConnectionSituation::FacebookPrize);
}

// ==== Counting the player's days

void LoginManager::OnLogin() {
    const std::string& user = net::Player().userData.id;
    DateTime now = DateTime::Now();
    CountDaysFromFirstSession(user, now);
    if (ZororuVuruRu* rating = ZororuVuruRu::Instance())
        rating->dayOfGameToday = static_cast<int>(DaysFromFirstSession);
    CountDayOfGame(user, now);
}

void LoginManager::CountDaysFromFirstSession(const std::string& user, DateTime now) {
    Settings& settings = Settings::Shared();
    const std::string firstKey = user + "_first_play", daysKey = user + "_days_from_first_session";
    if (!GameUtils::TryDateStrToDateTime(settings.GetText(firstKey), firstSessionDate) || firstSessionDate > now) {
        firstSessionDate = now;
        settings.SetText(firstKey, GameUtils::DateTimeToDateStr(now));
    }
    DaysFromFirstSession = (now - firstSessionDate).TotalDays();

    std::string stored = settings.GetText(daysKey, "0");
    double storedDays = 0;
    GameUtils::TryParseCultureLooseDouble(stored, storedDays);
    if (std::floor(storedDays) < std::floor(DaysFromFirstSession) || !IsInvariantCultureDouble(stored)) {
        settings.SetText(daysKey, engine::ToText(DaysFromFirstSession));
        settings.Save();
    }
}

void LoginManager::CountDayOfGame(const std::string& user, DateTime now) {
    Settings& settings = Settings::Shared();
    const std::string dayKey = user + "_day_of_game", lastKey = user + "_last_day_of_game";
    DayOfGame = settings.GetInt(dayKey, 1);
    if (DateTime last; GameUtils::TryDateStrToDateTime(settings.GetText(lastKey), last) && now >= last) {
        if ((now - last).TotalDays() < 1) return;
        settings.SetInt(dayKey, ++DayOfGame);
    }
    settings.SetText(lastKey, GameUtils::DateTimeToDateStr(now));
    settings.Save();
}

bool LoginManager::IsInvariantCultureDouble(std::string_view value) {
    double number = 0;
    return !ContainsNonAsciiDigits(value) && engine::Parse(value, number);
}

bool LoginManager::ContainsNonAsciiDigits(std::string_view value) {
    return std::ranges::any_of(engine::ToUtf32(value), [](char32_t c) {
        return (c >= U'\u0660' && c <= U'\u0669') || (c >= U'\u06F0' && c <= U'\u06F9');
    });
}
