#pragma once
// A text as glyphs in reading order, before its size and its lines are known. For the sources of this folder.
#include <memory>

#include "engine/text/FontFaces.h"
#include "engine/text/TextTags.h"

namespace engine {

struct ShapedGlyph {
    GlyphPicture* picture = nullptr;      // nullptr for "\n"
    float advance = 0, x = 0, y = 0;      // ems
    int character = 0, characterEnd = 0;  // the characters that it stands for
    int span = 0;
    int level = 0;  // odd: runs from right to left
};

struct ShapedCharacter {
    int index = 0;  // in UTF-16 units
    int span = 0;
    bool space = false;
    bool breakAfter = false;  // a new line may start after it
};

struct ShapedText {
    std::vector<ShapedCharacter> characters;  // and one more that ends the text
    std::vector<ShapedGlyph> glyphs;
    std::vector<TextSpan> spans;  // never empty
    ShapedGlyph ellipsis;

    // From the cache, or shaped now.
    static std::shared_ptr<const ShapedText> Of(std::string_view text, const TextStyle& style);
    static void ForgetAll();
};

}  // namespace engine
