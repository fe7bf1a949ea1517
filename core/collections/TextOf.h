#pragma once
// How the helpers of this folder write an element: numbers and texts as they are, objects by their ToString().
#include "engine/base/Text.h"

namespace Vosk::Core {

template <class T>
std::string TextOf(const T& value) {
    if constexpr (requires { engine::ToText(value); })
        return engine::ToText(value);
    else if constexpr (requires { *value; })
        return value ? TextOf(*value) : "";
    else
        return value.ToString();
}

// The items from first to last, with the separator between them.
template <class Iterator>
std::string Join(Iterator first, Iterator last, std::string_view separator) {
    std::string text;
    for (Iterator item = first; item != last; ++item) {
        if (item != first) text += separator;
        text += TextOf(*item);
    }
    return text;
}

}  // namespace Vosk::Core
