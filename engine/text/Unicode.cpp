#include "engine/text/Unicode.h"

#include <hb.h>
#include <locale.h>
#include <wctype.h>

#include "engine/base/Text.h"

namespace engine {

static hb_unicode_general_category_t Category(char32_t c) {
    return hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
}

bool IsLetter(char32_t c) {
    switch (Category(c)) {
        case HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_MODIFIER_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_OTHER_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_TITLECASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_UPPERCASE_LETTER:
            return true;
        default:
            return false;
    }
}

bool IsDecimalDigit(char32_t c) {
    return Category(c) == HB_UNICODE_GENERAL_CATEGORY_DECIMAL_NUMBER;
}

// Unicode's default rules, which are the same on every system and for every language setting.
static locale_t Unicode() {
    static const locale_t unicode = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return unicode;
}

template <class Change>
static std::string Changed(std::string_view text, Change change) {
    std::u32string letters = ToUtf32(text);
    for (char32_t& c : letters) c = static_cast<char32_t>(change(static_cast<wint_t>(c), Unicode()));
    return ToUtf8(letters);
}
std::string LowerLetters(std::string_view text) {
    return Changed(text, towlower_l);
}
std::string UpperLetters(std::string_view text) {
    return Changed(text, towupper_l);
}

std::u32string ListingKey(std::string_view text) {
    constexpr std::u32string_view persian = U"آابپتثجچحخدذرزژسشصضطظعغفقکگلمنوهی";
    std::u32string key;
    for (char32_t c : ToUtf32(LowerLetters(text))) {
        // Removes accents. Korean syllables stay whole, because they consist of letters.
        hb_codepoint_t base, accent;
        while (c != U'آ' && hb_unicode_decompose(hb_unicode_funcs_get_default(), c, &base, &accent) &&
               !IsLetter(accent))
            c = base;
        const auto category = Category(c);
        if (category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || category == HB_UNICODE_GENERAL_CATEGORY_FORMAT)
            continue;
        if (c == U'ك') c = U'ک';  // the Arabic forms of two letters
        if (c == U'ي' || c == U'ى') c = U'ی';
        size_t place = persian.find(c);
        key += place == persian.npos ? c : static_cast<char32_t>(0x600 + place);
    }
    return key;
}

}  // namespace engine
