#include "app/Translate.h"

#include "app/LocalizationManager.h"

std::string Translate(std::string_view key) {
    const LocalizationManager* texts = LocalizationManager::Instance();
    return texts && !key.empty() ? texts->GetLocaleString(key) : std::string(key);
}

std::string FillIn(std::string_view text, std::initializer_list<std::string> values) {
    std::string filled;
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] != '$' || values.size() == 0) {
            filled += text[at];
            continue;
        }
        size_t number = at + 1 < text.size() ? text[at + 1] - '0' : 0;
        bool isNumbered = number >= 1 && number <= values.size();
        filled += values.begin()[isNumbered ? number - 1 : 0];
        at += isNumbered;
    }
    return filled;
}
