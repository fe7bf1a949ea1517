#pragma once
// Small tools that many screens share.
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Random.h"
#include "engine/scene/DateTime.h"

namespace engine {
class ClipPlayer;
class SceneObject;
}  // namespace engine

class GameUtils {
public:
    // ==== Dates

    static double GetCurrentUnixTimestamp();  // seconds, with fractions
    static double GetUnixTimestampFromDateTime(engine::DateTime date);
    static engine::DateTime GetDateTimeFromUnixTimestamp(double unixTimestamp);
    // Whole days; one more where it is earlier in the day than it was then: from one evening to the next morning is 1.
    static int ComputeDayPassed(engine::DateTime dateTime, engine::DateTime startDate);

    // "2024_3_7_9_5", as dates are stored
    static std::string DateTimeToDateStr(engine::DateTime date);
    static bool TryDateStrToDateTime(std::string_view dateStr, engine::DateTime& result);
    static engine::DateTime DateStrToDateTime(std::string_view dateStr);  // now, where it is none
    // Also "2024-03-07 09:05:00" and "03/07/2024 09:05:00".
    static bool TryParseStoredDateTime(std::string_view value, engine::DateTime& result);

    // ==== Numbers and texts

    static std::string NormalizeNumericString(std::string_view value);  // Persian and Arabic digits become 0 to 9
    static bool TryParseCultureLooseDouble(std::string_view value, double& result);  // a comma may be the point

    // Beyond this there is no counting any more: the player has as much as he wants.
    static constexpr uint64_t kMostCurrency = 2'000'000'000;
    static constexpr bool IsCurrencyOver(uint64_t value) { return value > kMostCurrency; }
    static constexpr uint64_t CurrencyTrim(uint64_t value) { return IsCurrencyOver(value) ? kMostCurrency : value; }

    // Names have a number behind the separator that nobody wants to see. "_#" stands for "_".
    static std::string GetSubstringBeforeLastOcurrenceOf(const std::string& name, std::string_view splitString);

    // ==== Scenes

    static bool IsPointerOverUIObject(engine::Vector2 point);  // of the screen; a fade over all of it doesn't count
    static void DestroyChildren(engine::SceneObject& parent, bool immediate);
    static engine::SceneObject* ActivateChild(engine::SceneObject& parent, std::string_view name);  // that one alone
    static void Reset(engine::ClipPlayer& animation);  // to the first pose of its default clip

    // ==== Chance

    template <class T>
    static const T& Random(const std::vector<T>& list) {
        return list[static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(list.size())))];
    }
    // Nothing stays where it was.
    template <class T>
    static void Shuffle(std::vector<T>& list) {
        for (size_t i = list.size(); i-- > 1;)
            std::swap(list[i], list[static_cast<size_t>(engine::Random::Shared().Range(0, static_cast<int>(i)))]);
    }
};
