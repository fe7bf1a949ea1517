#pragma once
// Numbers and times as the player reads them.
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Math.h"

namespace Vosk::Core {

class StringUtils {
public:
    static std::function<bool()> IsPersianLanguageCheck;  // installed by the translations
    static bool IsPersianLanguage() { return IsPersianLanguageCheck && IsPersianLanguageCheck(); }
    static const char* ListComma() { return IsPersianLanguage() ? "، " : ", "; }  // between the words of a list

    // 1,234,567; plain digits in Persian.
    template <class Whole>
    static std::string FormatGroupSeparator(Whole number, std::string_view separator = ",") {
        static_assert(std::is_integral_v<Whole>);
        return Grouped(number < 0, Magnitude(number), separator);
    }

    // 999, 1,50K, 12,34M. The pattern "F2" asks for two decimals. In Persian, a point separates them.
    template <class Whole>
    static std::string FormatGroupSeparatorMK(Whole number, std::string_view decimalFormatting) {
        static_assert(std::is_integral_v<Whole>);
        return Shortened(number < 0, Magnitude(number), decimalFormatting);
    }

    static std::string TwoDigits(int number);                                  // 05
    static std::string MillisecondsToTime(float seconds, bool printCents);     // 02:05 or 02:05:50; minutes may pass 59
    static std::string MillisecondsToHours(float seconds, bool printSeconds);  // 01:02 or 01:02:05
    static std::string GetHexColorString(const engine::Color& c);              // #RRGGBB

private:
    template <class Whole>
    static uint64_t Magnitude(Whole number) {
        return number < 0 ? 0 - static_cast<uint64_t>(number) : static_cast<uint64_t>(number);
    }
    static std::string Grouped(bool negative, uint64_t magnitude, std::string_view separator);
    static std::string Shortened(bool negative, uint64_t magnitude, std::string_view decimalFormatting);
};

}  // namespace Vosk::Core
