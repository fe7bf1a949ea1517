#include "core/text/StringExtensions.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/text/Unicode.h"

using engine::Split;
using engine::Trim;

std::string StringExtensions::Capitalize(std::string_view str) {
    std::u32string letters = engine::ToUtf32(str);
    if (letters.empty()) return {};
    return engine::UpperLetters(engine::ToUtf8(letters.substr(0, 1))) + engine::ToUtf8(letters.substr(1));
}

int StringExtensions::CountChars(std::string_view str, std::string_view chars) {
    const std::u32string letters = engine::ToUtf32(str), counted = engine::ToUtf32(chars);
    return static_cast<int>(
        std::ranges::count_if(letters, [&](char32_t c) { return counted.find(c) != counted.npos; }));
}

int StringExtensions::N_IndexOf(std::string_view str, char character, int n) {
    size_t at = str.find(character);
    for (; n > 1 && at != str.npos; --n) at = str.find(character, at + 1);
    return at == str.npos ? -1 : static_cast<int>(at);
}

std::vector<std::string> StringExtensions::GetStringsFromCSV(std::string_view str, char separator, bool trimSpaces) {
    std::vector<std::string> parts = Split(str, separator);
    std::erase(parts, "");
    if (trimSpaces)
        for (std::string& part : parts) part = std::string(Trim(part));
    return parts;
}

template <class N>
static std::vector<N> Numbers(std::string_view str, char separator) {
    std::vector<N> numbers;
    for (const std::string& part : Split(str, separator))
        if (N number; engine::Parse(part, number)) numbers.push_back(number);
    return numbers;
}
std::vector<int> StringExtensions::GetIntsFromCSV(std::string_view str, char separator) {
    return Numbers<int>(str, separator);
}
std::vector<float> StringExtensions::GetFloatsFromCSV(std::string_view str, char separator) {
    return Numbers<float>(str, separator);
}

std::map<std::string, std::string> StringExtensions::GetStringDictionaryFromCNCSV(std::string_view str,
                                                                                  char keyValueSeparator,
                                                                                  char entrySeparator) {
    std::map<std::string, std::string> entries;
    for (const std::string& entry : Split(str, entrySeparator)) {
        size_t end = entry.find(keyValueSeparator);
        if (end == entry.npos) continue;
        std::string value = entry.substr(end + 1);
        std::erase(value, keyValueSeparator);
        entries.emplace(entry.substr(0, end), value);
    }
    return entries;
}

std::string StringExtensions::NoCache(std::string_view url) {
    return engine::Str(url, "?p=", engine::Random::Shared().Range(0, 800000000));
}
