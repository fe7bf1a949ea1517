#pragma once
// Fonts for languages whose letters the game's own lack, or that read better in another one. A font is the name of its
// files without the weight: "NotoSansThai". It is asked first, and the game's fonts have what it lacks.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class LanguageFontConfig : public engine::Component {
public:
    struct LanguageFontEntry {
        std::string languageId;  // "pt-br", or "pt" for all of them
        std::string normalFont, outlineFont;
    };
    std::vector<LanguageFontEntry> entries;
    std::string defaultNormalFont, defaultOutlineFont;  // for other languages

    // Empty: the game's fonts alone.
    std::string TryGetEntryFont(std::string_view languageId, bool outline) const;
    std::string GetFont(std::string_view languageId, bool outline) const;
};
