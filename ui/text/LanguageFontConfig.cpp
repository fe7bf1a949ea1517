#include "ui/text/LanguageFontConfig.h"

#include "engine/base/Text.h"
#include "engine/scene/Type.h"

DESCRIBE_RECORD(LanguageFontConfig::LanguageFontEntry) {
    FIELDS(languageId, normalFont, outlineFont);
}

DESCRIBE(LanguageFontConfig) {
    FIELDS(entries, defaultNormalFont, defaultOutlineFont);
}

std::string LanguageFontConfig::TryGetEntryFont(std::string_view languageId, bool outline) const {
    const std::string id = engine::Replace(std::string(languageId), "_", "-");
    for (const std::string& wanted : {id, id.size() > 2 ? id.substr(0, 2) : std::string()})
        for (const LanguageFontEntry& entry : entries)
            if (!wanted.empty() && engine::SameIgnoringCase(entry.languageId, wanted))
                return outline ? entry.outlineFont : entry.normalFont;
    return {};
}

std::string LanguageFontConfig::GetFont(std::string_view languageId, bool outline) const {
    const std::string font = TryGetEntryFont(languageId, outline);
    return !font.empty() ? font : outline ? defaultOutlineFont : defaultNormalFont;
}
