// How long something takes, as screens write it.
#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "engine/base/Math.h"

using namespace engine;

static std::string TwoDigits(int number) {
    return (number <= 9 ? "0" : "") + ToText(number);
}
static std::string Unit(const char* key, const std::string& number) {
    const LocalizationManager* texts = LocalizationManager::Instance();
    return Replace(texts ? texts->GetLocaleString(key) : "$", "$", number);
}

std::string GameManager::GetLimitedTimeString(double span, bool showWeeks, bool useClockFormatIfOnlyDaytime) {
    int left = std::max(0, ToInt(span));
    int days = left / 86'400, hours = left / 3600 % 24, minutes = left / 60 % 60, seconds = left % 60;
    if (useClockFormatIfOnlyDaytime && days == 0) {
        std::string text = TwoDigits(seconds);
        if (hours > 0 || minutes > 0) text = TwoDigits(minutes) + "." + text;
        return hours > 0 ? TwoDigits(hours) + ":" + text : text;
    }
    int weeks = showWeeks ? days / 7 : 0;
    days -= weeks * 7;
    std::string text;
    if (weeks > 0) text += Unit("time_week_text", ToText(weeks)) + ":";
    if (days > 0) text += Unit("time_day_text", ToText(days)) + ":";
    if (hours > 0) text += Unit("time_hour_text", ToText(hours)) + ":";
    if (weeks > 0) return text;
    if (hours > 0 || minutes > 0) text += Unit("time_minute_text", TwoDigits(minutes)) + ":";
    if (days > 0) return text;
    return text + Unit("time_second_text", TwoDigits(seconds));
}
