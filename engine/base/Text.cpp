#include "engine/base/Text.h"

#include <charconv>
#include <cmath>

namespace engine {

template <class F>
static std::string FloatingText(F v) {
    if (std::isnan(v)) return "NaN";
    if (std::isinf(v)) return v < 0 ? "-Infinity" : "Infinity";
    if (v == 0) return "0";
    char buffer[512];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, v, std::chars_format::fixed).ptr;
    return {buffer, end};
}
std::string ToText(double v) {
    return FloatingText(v);
}
std::string ToText(float v) {
    return FloatingText(v);
}

template <class I>
static std::string WholeText(I v) {
    char buffer[24];
    return {buffer, std::to_chars(buffer, buffer + sizeof buffer, v).ptr};
}
std::string ToText(int64_t v) {
    return WholeText(v);
}
std::string ToText(uint64_t v) {
    return WholeText(v);
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view spaces = " \t\r\n\v\f";
    size_t first = text.find_first_not_of(spaces);
    return first == text.npos ? std::string_view{} : text.substr(first, text.find_last_not_of(spaces) - first + 1);
}

template <class N>
static bool ParseNumber(std::string_view text, N& value) {
    text = Trim(text);
    if (!text.empty() && text[0] == '+') {
        text.remove_prefix(1);
        if (!text.empty() && text[0] == '-') return false;
    }
    if (text.empty() || text.find_first_not_of("+-.0123456789eE") != text.npos) return false;
    N parsed;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    value = parsed;
    return true;
}
bool Parse(std::string_view text, int& value) {
    return ParseNumber(text, value);
}
bool Parse(std::string_view text, int64_t& value) {
    return ParseNumber(text, value);
}
bool Parse(std::string_view text, float& value) {
    return ParseNumber(text, value);
}
bool Parse(std::string_view text, double& value) {
    return ParseNumber(text, value);
}
bool Parse(std::string_view text, bool& value) {
    text = Trim(text);
    if (text == "true" || text == "1") return value = true, true;
    if (text == "false" || text == "0") return value = false, true;
    return false;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (;;) {
        size_t end = text.find(separator);
        parts.emplace_back(text.substr(0, end));
        if (end == text.npos) return parts;
        text.remove_prefix(end + 1);
    }
}

std::string Replace(std::string text, std::string_view from, std::string_view to) {
    if (from.empty()) return text;
    for (size_t at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
    return text;
}

static char LowerLetter(char c) {
    return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}
static char UpperLetter(char c) {
    return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c;
}

std::string Lower(std::string_view text) {
    std::string result(text);
    for (char& c : result) c = LowerLetter(c);
    return result;
}

std::string Upper(std::string_view text) {
    std::string result(text);
    for (char& c : result) c = UpperLetter(c);
    return result;
}

bool SameIgnoringCase(std::string_view a, std::string_view b) {
    if (a.size() != b.size()) return false;
    for (size_t i = 0; i < a.size(); ++i)
        if (LowerLetter(a[i]) != LowerLetter(b[i])) return false;
    return true;
}

// Removes the first character from the text and returns it; U+FFFD if it is broken.
static char32_t TakeCharacter(std::string_view& text) {
    auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    unsigned char first = byte(0);
    size_t length = first < 0x80             ? 1
                    : (first & 0xE0) == 0xC0 ? 2
                    : (first & 0xF0) == 0xE0 ? 3
                    : (first & 0xF8) == 0xF0 ? 4
                                             : 0;
    if (length == 1) return text.remove_prefix(1), first;
    char32_t c = length ? first & (0x7F >> length) : 0;
    size_t good = 1;
    while (good < length && good < text.size() && (byte(good) & 0xC0) == 0x80) c = c << 6 | (byte(good++) & 0x3F);
    text.remove_prefix(good);
    constexpr char32_t least[] = {0, 0, 0x80, 0x800, 0x10000};
    bool valid = length && good == length && c >= least[length] && c <= 0x10FFFF && (c < 0xD800 || c > 0xDFFF);
    return valid ? c : 0xFFFD;
}

static void Append(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += static_cast<char>(c);
    } else if (c < 0x800) {
        text += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
    } else if (c < 0x10000) {
        text += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
                 static_cast<char>(0x80 | (c & 0x3F))};
    } else {
        text += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3F)),
                 static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
    }
}

std::u32string ToUtf32(std::string_view utf8) {
    std::u32string result;
    while (!utf8.empty()) result += TakeCharacter(utf8);
    return result;
}

std::string ToUtf8(std::u32string_view utf32) {
    std::string result;
    for (char32_t c : utf32) Append(result, c > 0x10FFFF || (c >= 0xD800 && c <= 0xDFFF) ? 0xFFFD : c);
    return result;
}

std::u16string ToUtf16(std::string_view utf8) {
    std::u16string result;
    while (!utf8.empty()) {
        char32_t c = TakeCharacter(utf8);
        if (c < 0x10000)
            result += static_cast<char16_t>(c);
        else
            result += {static_cast<char16_t>(0xD7C0 + (c >> 10)), static_cast<char16_t>(0xDC00 | (c & 0x3FF))};
    }
    return result;
}

std::string ToUtf8(std::u16string_view utf16) {
    std::string result;
    for (size_t i = 0; i < utf16.size(); ++i) {
        char32_t c = utf16[i];
        if (c >= 0xD800 && c < 0xDC00 && i + 1 < utf16.size() && (utf16[i + 1] & 0xFC00) == 0xDC00)
            c = 0x10000 + ((c & 0x3FF) << 10) + (utf16[++i] & 0x3FF);
        else if (c >= 0xD800 && c <= 0xDFFF)
            c = 0xFFFD;
        Append(result, c);
    }
    return result;
}

int Utf16Length(std::string_view utf8) {
    return static_cast<int>(ToUtf16(utf8).size());
}

}  // namespace engine
