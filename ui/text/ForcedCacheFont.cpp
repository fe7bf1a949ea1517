#include "ui/text/ForcedCacheFont.h"

#include "engine/scene/Type.h"
#include "engine/text/TextLayout.h"

using namespace engine;

DESCRIBE(ForcedCacheFont) {
    FIELDS(cacheFonts);
}

DESCRIBE_RECORD(ForcedCacheFont::CacheFont) {
    FIELDS(font, bold, italic);
}

const std::string ForcedCacheFont::kPrecacheFontGlyphsString =
    "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789!@#$%^&*()-_+=~`[]{}|\\:;\"'<>,.?/ ";

void ForcedCacheFont::OnStart() {
    for (const CacheFont& font : cacheFonts) StartRoutine(PrecacheFontGlyphs(font, kPrecacheFontGlyphsString));
}

Routine ForcedCacheFont::PrecacheFontGlyphs(CacheFont font, std::string glyphs) {
    for (char letter : glyphs) {
        TextLayout(std::string(1, letter),
                   {.font = font.font, .bold = font.bold, .italic = font.italic, .tags = false});
        co_await NextFrame();
    }
}
