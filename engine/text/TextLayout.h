#pragma once
// Text laid out: lines, and pictures of letters to draw. Needs neither a window nor a GPU.
#include <string_view>
#include <vector>

#include "engine/text/TextStyle.h"

namespace engine {

// A letter's picture. Both rectangles include the margin that outlines, shadows and glows are drawn in.
struct TextGlyph {
    Rect place;  // in the space of the box, y upwards
    Rect atlas;  // pixels of GlyphAtlas; y is the upper edge there, rows go down
    Color color;
    int index = 0;  // of the first character that it draws
};

struct TextLine {
    int first = 0, end = 0;  // characters, the spaces that end the line included
    float baseline = 0;
    Rect bounds;
};

// Indices count the UTF-16 units of the text as shown, without its tags.
class TextLayout {
public:
    // A box without width and height is a point, at which the text is anchored by its alignment.
    TextLayout() = default;
    TextLayout(std::string_view text, const TextStyle& style, const Rect& box = {});

    std::vector<TextLine> lines;    // from top to bottom
    std::vector<TextGlyph> glyphs;  // in the order of drawing
    Rect bounds;                    // around the lines
    float size = 0;                 // as styled, or as found by auto size
    bool cut = false;               // some of the text didn't fit and isn't shown

    // The place of a character, as high as its line. After the last one: the caret's place, without width.
    Rect Character(int index) const;
    int CharacterCount() const { return characters_.empty() ? 0 : static_cast<int>(characters_.size()) - 1; }

private:
    friend class TextSetter;
    struct Place {
        float x = 0, width = 0;
        int line = 0;
    };
    std::vector<Place> characters_;
};

bool FontsHave(char32_t character);  // both families do; other characters are shown as boxes

// The width and height that the text needs, with lines of at most `width` if that is above 0. Ignores auto size: the
// text is measured at `style.size`.
Vector2 PreferredTextSize(std::string_view text, const TextStyle& style, float width = 0);

}  // namespace engine
