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

    bool isLoggingingFacebook = false;  // a login at the social network waits for the next session
    engine::DateTime firstSessionDate;
    double DaysFromFirstSession = 0;
    int DayOfGame = 0;  // on how many days he has played, from 1

    static LoginManager* Instance() { return Get(); }

    // Logs in with what is stored. In practice it tries without internet too, unless told to check.
    void PreloaderLogin(std::string_view motivation, bool forceCheckConnection);
    void LoginWithFacebook(ConnectionSituation connectionSituation, std::function<void(bool)> callback = {});
    void RenewFacebookLogin();  // when the network no longer vouches for the player
    void OnLogin();

    static bool IsInvariantCultureDouble(std::string_view value);
    static bool ContainsNonAsciiDigits(std::string_view value);

private:
    void CountDaysFromFirstSession(const std::string& user, engine::DateTime now);
    void CountDayOfGame(const std::string& user, engine::DateTime now);

    engine::RoutineHandle login_;
};
