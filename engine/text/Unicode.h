#pragma once
// Letters of all alphabets in text that players read and write. For our own names and keys, which are plain Latin,
// there are Lower, Upper and SameIgnoringCase in engine/base/Text.h.
#include <string>
#include <string_view>

namespace engine {

bool IsLetter(char32_t c);
bool IsDecimalDigit(char32_t c);  // of any script
std::string LowerLetters(std::string_view text);
std::string UpperLetters(std::string_view text);

// By these keys texts stand in a list that a player looks through: accents, capitals and half spaces don't count, and
// Persian letters follow their alphabet.
std::u32string ListingKey(std::string_view text);

}  // namespace engine
