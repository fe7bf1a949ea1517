#pragma once
// The names of an enumeration's values, for content, stored settings and logs. Beside the enumeration:
//
//     enum class Weather { Dry, Rain };
//     template <> struct engine::EnumNames<Weather> {
//         static constexpr EnumName<Weather> names[] = {{"Dry", Weather::Dry}, {"Rain", Weather::Rain}};
//     };
#include <string>
#include <string_view>

#include "engine/base/Text.h"

namespace engine {

template <class E>
struct EnumName {
    std::string_view name;
    E value;
};

template <class E>
struct EnumNames;  // specialise it with a table `names`

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires { EnumNames<E>::names[0]; };

// The first name of the value, or its number when it has none.
template <NamedEnum E>
std::string NameOf(E value) {
    for (const auto& [name, named] : EnumNames<E>::names)
        if (named == value) return std::string(name);
    return ToText(static_cast<int64_t>(value));
}

// From a name in exact case or, when asked, in any; numbers are accepted too.
template <NamedEnum E>
bool ParseEnum(std::string_view text, E& value, bool anyCase = false) {
    text = Trim(text);
    for (const auto& [name, named] : EnumNames<E>::names)
        if (anyCase ? SameIgnoringCase(name, text) : name == text) return value = named, true;
    int number;
    if (!Parse(text, number)) return false;
    value = static_cast<E>(number);
    return true;
}

}  // namespace engine
