#pragma once
// Lists of values in a text with separators, and other small text functions.
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/EnumNames.h"

class StringExtensions {
public:
    static std::string Capitalize(std::string_view str);  // the first letter in upper case
    static int CountChars(std::string_view str, std::string_view chars);
    static int N_IndexOf(std::string_view str, char character, int n);  // index of the n-th one, n from 1; or -1

    // Skip empty parts. The lists of numbers also skip parts that aren't numbers.
    static std::vector<std::string> GetStringsFromCSV(std::string_view str, char separator, bool trimSpaces);
    static std::vector<int> GetIntsFromCSV(std::string_view str, char separator);
    static std::vector<float> GetFloatsFromCSV(std::string_view str, char separator);
    // "a:1;b:2". The first entry of a key counts, and further separators inside an entry are dropped.
    static std::map<std::string, std::string> GetStringDictionaryFromCNCSV(std::string_view str, char keyValueSeparator,
                                                                           char entrySeparator);
    template <class T>
    static std::string AddCSVValue(std::string_view str, const T& value, char separator) {
        return str.empty() ? engine::ToText(value) : engine::Str(str, separator, value);
    }

    template <class E>
    static E ToEnum(std::string_view str) {  // in any case; throws when there is no such name
        E value;
        if (!engine::ParseEnum(str, value, true)) throw std::invalid_argument(engine::Str("no value '", str, "'"));
        return value;
    }

    static std::string NoCache(std::string_view url);  // adds a random number, so that no cache answers
};
