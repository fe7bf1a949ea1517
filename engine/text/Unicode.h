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

// Below, at or above 0 as a comes before, with or after b in a list that a player looks through: accents and capitals
// count only between texts that are the same without them, and Persian letters follow their alphabet.
int CompareAsListed(std::string_view a, std::string_view b);

}  // namespace engine
