#pragma once
// Fonts for languages whose letters the game's fonts lack, or that read better in another font. A font is named by its
// files without the weight: "NotoSansThai". Letters that it lacks come from the game's fonts.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class LanguageFontConfig : public engine::Component {
public:
    struct LanguageFontEntry {
        std::string languageId;  // "pt-br", or "pt" for all its variants
        std::string normalFont, outlineFont;
    };
    std::vector<LanguageFontEntry> entries;
    std::string defaultNormalFont, defaultOutlineFont;  // for other languages

    // Empty: only the game's fonts.
    std::string TryGetEntryFont(std::string_view languageId, bool outline) const;
    std::string GetFont(std::string_view languageId, bool outline) const;
};
