// How long it is until the next free reward, and how screens write that.
#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "core/text/StringUtils.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/goods/WelcomeBonusManager.h"
#include "engine/base/Math.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "protocol/free_coins_bonus.h"
#include "screens/menu/main/MenuActions.h"

using Vosk::Core::StringUtils;
using namespace engine;

// --- Countdowns

static float UnlessPassed(float seconds) {
    return seconds < 0 ? -1 : seconds;
}

static float LeftOf(float seconds, double receiveTime) {
    return UnlessPassed(seconds - (PluginsUtils::GetNativeRealtimeSinceStartup() - receiveTime));
}

// nullptr until the server has sent it.
static const vazizo::free_coins_bonus* FreeCoinsData() {
    const ServerConnection* connection = ServerConnection::Instance();
    bool hasArrived = connection && connection->freeCoinsBonusData && connection->freeCoinsBonusDataReceiveTime > 0;
    return hasArrived ? &*connection->freeCoinsBonusData : nullptr;
}

float GameManager::TimeToNextFreeSpin() const {
    const ServerConnection* connection = ServerConnection::Instance();
    if (!connection || connection->freeSpinSecsUntilNext <= 0) return -1;
    return LeftOf(connection->freeSpinSecsUntilNext, connection->freeSpinDataReceiveTime);
}

float GameManager::TimeToNextCompetition() const {
    const ServerConnection* connection = ServerConnection::Instance();
    if (!connection || connection->competitionSecsUntilNext <= 0) return -1;
    return LeftOf(connection->competitionSecsUntilNext, connection->competitionDataReceiveTime);
}

float GameManager::TimeToNextFreeCoinsBonus() const {
    const vazizo::free_coins_bonus* bonus = FreeCoinsData();
    if (!bonus) return -1;
    return LeftOf(static_cast<float>(bonus->interval_in_secs) - static_cast<float>(bonus->secs_since_last),
                  ServerConnection::Instance()->freeCoinsBonusDataReceiveTime);
}

float GameManager::TimeToNextFreeLS() const {
    const LuckyShotManager* luckyShot = LuckyShotManager::Instance();
    return luckyShot ? UnlessPassed(luckyShot->GetRemainingTime()) : -1;
}

float GameManager::TimeToNextWelcomeBonus() const {
    const WelcomeBonusManager* bonus = WelcomeBonusManager::Get();
    return bonus ? UnlessPassed(bonus->GetRemainingTime()) : -1;
}

float GameManager::TimeToNextCompetitionNotification() const {
    const double seconds = (*CompetitionNotifDateTime - DateTime::Now()).TotalSeconds();
    return seconds > 0 ? static_cast<float>(seconds) : 3600;
}

bool GameManager::IsFreeCoinsBonusReady(bool checkInternet) const {
    return (!checkInternet || menus::HasInternet()) && FreeCoinsData() && ServerConnection::Instance()->IsConnected() &&
           TimeToNextFreeCoinsBonus() < 0;
}

bool GameManager::UpdateFreeSpinReady(bool checkInternet) const {
    const ServerConnection* connection = ServerConnection::Instance();
    return connection && connection->freeSpinSecsUntilNext > 0 && (!checkInternet || menus::HasInternet()) &&
           TimeToNextFreeSpin() <= 0;
}

int GameManager::FreeCoinsBonusAmount() const {
    if (*ServerConnection::UseOfflineBackend) return OfflineCurrencyHelper::GetFreeCoinsAmount();
    if (const auto* bonus = FreeCoinsData(); bonus && bonus->delta_amount > 0)
        return static_cast<int>(bonus->delta_amount);
    return ToInt(BallsBonuses::Get()->GetBallBonusValueByType(BallBonusType::coins)) +
           ConfigurationManager::Instance()->GetGeneralParameter("freeCoinsBonus", 500);
}

// --- Texts

namespace {

struct SpanParts {
    SpanParts(double span, bool withWeeks) {
        const int left = std::max(0, ToInt(span));
        weeks = withWeeks ? left / 86'400 / 7 : 0;
        days = left / 86'400 - weeks * 7;
        hours = left / 3600 % 24;
        minutes = left / 60 % 60;
        seconds = left % 60;
    }
    int weeks, days, hours, minutes, seconds;
};

template <class Number>
std::string Unit(const char* unit, const Number& number) {
    return Translate(Str("time_", unit, "_text"), number);
}

// In Persian a word follows the number; other languages have it in the unit's text.
template <class Number>
std::string WordedUnit(const char* unit, const Number& number) {
    const bool isPersian = StringUtils::IsPersianLanguage();
    return Unit(unit, number) + (isPersian ? Str(" ", Translate(Str("time_word_", unit)), " ") : " ");
}

}  // namespace

std::string GameManager::GetTimeString(double span) {
    const auto [weeks, days, hours, minutes, seconds] = SpanParts(span, true);
    std::string text;
    if (weeks > 0) text += WordedUnit("week", weeks);
    if (weeks > 0 || days > 0) text += WordedUnit("day", days);
    if (weeks > 0 || days > 0 || hours > 0) text += WordedUnit("hour", hours);
    if (weeks > 0) return text;
    if (hours > 0 || minutes > 0) text += WordedUnit("minute", StringUtils::TwoDigits(minutes));
    return days > 0 ? text : text + WordedUnit("second", StringUtils::TwoDigits(seconds));
}

std::string GameManager::GetLimitedTimeString(double span, bool showWeeks, bool useClockFormatIfOnlyDaytime) {
    const auto [weeks, days, hours, minutes, seconds] = SpanParts(span, showWeeks);
    if (useClockFormatIfOnlyDaytime && weeks == 0 && days == 0) {
        std::string text = StringUtils::TwoDigits(seconds);
        if (hours > 0 || minutes > 0) text = StringUtils::TwoDigits(minutes) + "." + text;
        return hours > 0 ? StringUtils::TwoDigits(hours) + ":" + text : text;
    }
    // Persian has no abbreviations for units. It writes weeks, days and hours in words, and less than a day as on a
    // clock, always with the hours: "22:53" would be read as 22 hours.
    const bool isPersian = StringUtils::IsPersianLanguage();
    const std::string twoMinutes = StringUtils::TwoDigits(minutes), twoSeconds = StringUtils::TwoDigits(seconds);
    if (isPersian && weeks == 0 && days == 0)
        return Str(Unit("hour", hours), ":", Unit("minute", twoMinutes), ":", Unit("second", twoSeconds));
    std::string text;
    if (weeks > 0) text += WordedUnit("week", weeks);
    if (days > 0) text += WordedUnit("day", days);
    if (hours > 0) text += WordedUnit("hour", hours);
    if (weeks == 0 && !isPersian) {
        if (hours > 0 || minutes > 0) text += WordedUnit("minute", twoMinutes);
        if (days == 0) text += WordedUnit("second", twoSeconds);
    }
    text.pop_back();  // the last space
    return text;
}
