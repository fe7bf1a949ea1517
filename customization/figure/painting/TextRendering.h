#pragma once
// Where and how TextToTexture writes a line.
#include <array>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/text/TextStyle.h"

namespace engine {
class Material;
}

struct TextRenderPosition {
    float cameraSize = 1;    // half of the texture's height, in the unit of all values below
    engine::Vector2 offset;  // from its middle
    engine::TextAlignment anchor = engine::TextAlignment::MiddleCenter;  // the point of the text that is placed there

    TextRenderPosition Clone() const { return *this; }
};

struct TextRenderDefinition {
    enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };

    static constexpr float DEFAULT_LINE_SPACING = 1.66f, DEFAULT_TAB_SIZE = 0.66f;
    static constexpr int DEFAULT_MAX_NUMBER_OF_CHARACTER = 18;
    static constexpr bool DEFAULT_ENABLE_RICH_TEXT = false;
    static constexpr std::array DEFAULT_FONT_SIZES{34, 48, 56};

    float characterSize = 1;  // the height of letters is this * font size / 10
    engine::TextAlignment alignment = engine::TextAlignment::MiddleCenter;  // of the lines to each other
    float widthBound = 0;                                                   // wider texts shrink
    std::vector<int> fontSizes;                                             // ascending; if empty, no text shrinks
    FontStyle fontStyle = FontStyle::Normal;
    std::shared_ptr<engine::Material> fontMaterial;
    engine::FontFamily font = engine::FontFamily::Text;
    engine::Color color;

    bool changeAdvancedSettings = false;  // false: the defaults are used instead of the next four
    float lineSpacing = DEFAULT_LINE_SPACING;
    float tabSize = DEFAULT_TAB_SIZE;
    int maxNumberOfCharacters = DEFAULT_MAX_NUMBER_OF_CHARACTER;
    bool enableRichText = DEFAULT_ENABLE_RICH_TEXT;

    bool showOutline = false, showOuterOutline = false;
    float outlineSize = 1, outerOutlineSize = 1;  // pixels at the largest font size
    engine::Color outlineColor{0, 0, 0, 1}, outerOutlineColor{0, 0, 0, 1};

    TextRenderDefinition Clone() const { return *this; }
};
