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

// The key for sorting texts in lists that players read. It ignores accents, capitals and half spaces, and sorts Persian
// letters by their alphabet.
std::u32string ListingKey(std::string_view text);

}  // namespace engine
