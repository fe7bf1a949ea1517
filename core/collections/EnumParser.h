#pragma once
// Finds an enumeration's value by its name in any case; E{} when no name fits.
#include "engine/base/EnumNames.h"

namespace Vosk::Core {

template <engine::NamedEnum E>
class EnumParser {
public:
    static E Parse(std::string_view text) {
        for (const auto& [name, value] : engine::EnumNames<E>::names)
            if (engine::SameIgnoringCase(name, text)) return value;
        return E{};
    }
    static E Parse(std::string_view text, int length) {  // compares only the first `length` letters
        for (const auto& [name, value] : engine::EnumNames<E>::names)
            if (engine::SameIgnoringCase(name.substr(0, length), text.substr(0, length))) return value;
        return E{};
    }
};

}  // namespace Vosk::Core
