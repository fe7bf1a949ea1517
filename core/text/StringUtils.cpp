#include "core/text/StringUtils.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace Vosk::Core {

using engine::Str;

std::function<bool()> StringUtils::IsPersianLanguageCheck;

std::string StringUtils::Grouped(bool negative, uint64_t magnitude, std::string_view separator) {
    std::string text = engine::ToText(magnitude);
    if (!IsPersianLanguage())
        for (int at = static_cast<int>(text.size()) - 3; at > 0; at -= 3) text.insert(at, separator);
    return negative ? "-" + text : text;
}

// With this many decimals; halves are rounded up.
static std::string Fixed(float value, int digits) {
    double scale = std::pow(10.0, digits);
    std::string text = engine::ToText(engine::ToInt64(std::floor(value * scale + 0.5)));
    if (digits == 0) return text;
    if (static_cast<int>(text.size()) <= digits) text.insert(0, digits + 1 - text.size(), '0');
    return text.insert(text.size() - digits, ".");
}

std::string StringUtils::Shortened(bool negative, uint64_t magnitude, std::string_view decimalFormatting) {
    if (negative || magnitude < 1000) return (negative ? "-" : "") + engine::ToText(magnitude);
    int digits = 2;
    if (!decimalFormatting.empty()) engine::Parse(decimalFormatting.substr(1), digits);
    bool millions = magnitude > 999999;
    float value = static_cast<float>(magnitude) / (millions ? 1000000.0f : 1000.0f);
    std::string text = Fixed(value, engine::Clamp(digits, 0, 6)) + (millions ? "M" : "K");
    if (!IsPersianLanguage()) std::replace(text.begin(), text.end(), '.', ',');
    return text;
}

std::string StringUtils::TwoDigits(int number) {
    return (number < 10 ? "0" : "") + engine::ToText(number);
}

std::string StringUtils::MillisecondsToTime(float seconds, bool printCents) {
    seconds = std::max(seconds, 0.0f);
    int minutes = engine::FloorToInt(seconds / 60);
    std::string text = Str(TwoDigits(minutes), ":", TwoDigits(engine::FloorToInt(seconds) % 60));
    return printCents ? Str(text, ":", TwoDigits(engine::FloorToInt(seconds * 100) % 100)) : text;
}

std::string StringUtils::MillisecondsToHours(float seconds, bool printSeconds) {
    seconds = std::max(seconds, 0.0f);
    int minutes = engine::FloorToInt(seconds / 60);
    std::string text = Str(TwoDigits(minutes / 60), ":", TwoDigits(minutes % 60));
    return printSeconds ? Str(text, ":", TwoDigits(engine::FloorToInt(seconds) % 60)) : text;
}

std::string StringUtils::GetHexColorString(const engine::Color& c) {
    std::string text = "#";
    for (float channel : {c.r, c.g, c.b}) {
        int byte = engine::Clamp(engine::ToInt(channel * 255), 0, 255);
        for (int digit : {byte >> 4, byte & 15}) text += "0123456789ABCDEF"[digit];
    }
    return text;
}

}  // namespace Vosk::Core
