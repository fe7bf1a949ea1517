#pragma once
// Starts logins, and counts the days of the player who has logged in.
#include <functional>
#include <string>
#include <string_view>

#include "core/Manager.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/Routine.h"
#include "net/types.h"

class LoginManager : public Manager<LoginManager> {
public:
    using ConnectionSituation = ::ConnectionSituation;

    bool isLoggingingFacebook = false;  // logged in with the social network; the server's login follows
    engine::DateTime firstSessionDate;
    double DaysFromFirstSession = 0;
    int DayOfGame = 0;  // number of days on which he has played, from 1

    static LoginManager* Instance() { return Get(); }

    // Logs in with the stored credentials. Practice modes try it even without internet, unless `forceCheckConnection`.
    void PreloaderLogin(std::string_view motivation, bool forceCheckConnection);
    void LoginWithFacebook(ConnectionSituation connectionSituation, std::function<void(bool)> callback = {});
    void RenewFacebookLogin();  // logs out of the social network, and in again
    void OnLogin();

    static bool IsInvariantCultureDouble(std::string_view value);
    static bool ContainsNonAsciiDigits(std::string_view value);

private:
    void CountDaysFromFirstSession(const std::string& user, engine::DateTime now);
    void CountDayOfGame(const std::string& user, engine::DateTime now);

    engine::RoutineHandle login_;
};
