#pragma once
// The text of a key in the player's language, with values filled in: the first for "$" and "$1", the second for "$2"…
//     Translate("reward_exp", 24)
// A "$" inside a value is not replaced. Without translations, as in small tests, the text is the key.
#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/base/Text.h"

std::string FillIn(std::string_view text, std::initializer_list<std::string> values);
std::string Translate(std::string_view key);

template <class First, class... Others>
std::string Translate(std::string_view key, const First& first, const Others&... others) {
    return FillIn(Translate(key), {engine::Str(first), engine::Str(others)...});
}
