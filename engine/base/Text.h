#pragma once
// Numbers and text, the same on every machine: nothing here looks at the system's locale.
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

// Numbers in the shortest form that reads back exactly, without exponents: 0.5, 2, 100000. Booleans: true, false.
std::string ToText(double v);
std::string ToText(float v);
std::string ToText(int64_t v);
std::string ToText(uint64_t v);
inline std::string ToText(bool v) {
    return v ? "true" : "false";
}
inline std::string ToText(char c) {
    return std::string(1, c);
}
inline std::string ToText(std::string_view v) {
    return std::string(v);
}
inline std::string ToText(const char* v) {
    return v ? v : "";
}
inline const std::string& ToText(const std::string& v) {
    return v;
}
template <class I>
    requires(std::is_integral_v<I> || std::is_enum_v<I>)
std::string ToText(I v) {
    if constexpr (std::is_signed_v<I> || std::is_enum_v<I>)
        return ToText(static_cast<int64_t>(v));
    else
        return ToText(static_cast<uint64_t>(v));
}

// Str("ball ", 3, " at ", 0.5f) is "ball 3 at 0.5".
template <class... Parts>
std::string Str(const Parts&... parts) {
    std::string result;
    (result.append(ToText(parts)), ...);
    return result;
}

// The whole text as a number, spaces around it allowed; false and `value` untouched when it isn't one or doesn't fit.
// No hexadecimal numbers, no "inf", no "nan", no group separators.
bool Parse(std::string_view text, int& value);
bool Parse(std::string_view text, int64_t& value);
bool Parse(std::string_view text, float& value);
bool Parse(std::string_view text, double& value);
bool Parse(std::string_view text, bool& value);  // true, false, 1, 0

std::string_view Trim(std::string_view text);
std::vector<std::string> Split(std::string_view text, char separator);  // keeps empty parts
std::string Replace(std::string text, std::string_view from, std::string_view to);
std::string Lower(std::string_view text);  // ASCII letters only
std::string Upper(std::string_view text);
bool SameIgnoringCase(std::string_view a, std::string_view b);  // ASCII letters only

// Player-visible text is UTF-8 here, and its lengths count in UTF-16 units.
std::u16string ToUtf16(std::string_view utf8);  // broken bytes become U+FFFD
std::string ToUtf8(std::u16string_view utf16);
std::u32string ToUtf32(std::string_view utf8);
std::string ToUtf8(std::u32string_view utf32);
int Utf16Length(std::string_view utf8);

}  // namespace engine
