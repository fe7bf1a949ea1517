#pragma once
// Renders common glyphs ahead of use, one a frame, so that no screen stutters when it first shows them.
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "engine/text/TextStyle.h"

class ForcedCacheFont : public engine::Component {
public:
    static const std::string kPrecacheFontGlyphsString;

    struct CacheFont {
        engine::FontFamily font = engine::FontFamily::Text;
        bool bold = false, italic = false;
    };
    std::vector<CacheFont> cacheFonts;

    engine::Routine PrecacheFontGlyphs(CacheFont font, std::string glyphs);

    void OnStart() override;
};
