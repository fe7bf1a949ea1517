#pragma once
// How a text looks and where it lies in its box.
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/base/Math.h"

namespace engine {

// A family covers Latin, Greek, Cyrillic and Persian letters, digits and the common symbols.
enum class FontFamily {
    Text,      // for reading
    Headline,  // heavy, for titles, buttons and scores
};
template <>
struct EnumNames<FontFamily> {
    static constexpr EnumName<FontFamily> names[] = {{"Text", FontFamily::Text}, {"Headline", FontFamily::Headline}};
};

// The number of a font by the name of its files: "NotoSerif" stands for NotoSerif-Regular.ttf and NotoSerif-Bold.ttf. 0
// for an empty name.
int FontNumber(const std::string& name);

// The low 8 bits are the horizontal alignment, the bits above them the vertical one.
enum class TextAlignment {
    Left = 1,
    Center = 2,
    Right = 4,
    Justified = 8,        // spaces widen until a wrapped line fills the box
    Flush = 16,           // the last line too
    GeometryCenter = 32,  // centres the visible shapes; Center uses the letters' advance widths
    Top = 0x100,
    Middle = 0x200,
    Bottom = 0x400,
    TopLeft = Top | Left,
    TopCenter = Top | Center,
    TopRight = Top | Right,
    MiddleLeft = Middle | Left,
    MiddleCenter = Middle | Center,
    MiddleRight = Middle | Right,
    BottomLeft = Bottom | Left,
    BottomCenter = Bottom | Center,
    BottomRight = Bottom | Right,
    TopJustified = Top | Justified,
    MiddleJustified = Middle | Justified,
    BottomJustified = Bottom | Justified,
};
template <>
struct EnumNames<TextAlignment> {
    using A = TextAlignment;
    static constexpr EnumName<A> names[] = {{"TopLeft", A::TopLeft},
                                            {"TopCenter", A::TopCenter},
                                            {"TopRight", A::TopRight},
                                            {"MiddleLeft", A::MiddleLeft},
                                            {"MiddleCenter", A::MiddleCenter},
                                            {"MiddleRight", A::MiddleRight},
                                            {"BottomLeft", A::BottomLeft},
                                            {"BottomCenter", A::BottomCenter},
                                            {"BottomRight", A::BottomRight},
                                            {"TopJustified", A::TopJustified},
                                            {"MiddleJustified", A::MiddleJustified},
                                            {"BottomJustified", A::BottomJustified}};
};
constexpr int HorizontalMode(TextAlignment a) {
    return static_cast<int>(a) & 0xFF;
}
constexpr int VerticalMode(TextAlignment a) {
    return static_cast<int>(a) & ~0xFF;
}

// Left and right change places; everything else stays.
constexpr TextAlignment Mirrored(TextAlignment a) {
    int horizontal = HorizontalMode(a);
    if (horizontal == 4)
        horizontal = 1;
    else if (horizontal == 1)
        horizontal = 4;
    return static_cast<TextAlignment>(VerticalMode(a) | horizontal);
}

enum class TextOverflow { Show, Ellipsis, Cut };  // of what doesn't fit into the box
template <>
struct EnumNames<TextOverflow> {
    static constexpr EnumName<TextOverflow> names[] = {
        {"Show", TextOverflow::Show}, {"Ellipsis", TextOverflow::Ellipsis}, {"Cut", TextOverflow::Cut}};
};

struct TextStyle {
    FontFamily font = FontFamily::Text;
    int ownFont = 0;  // a FontNumber, searched for letters before the family; 0: none
    bool bold = false;
    bool italic = false;
    bool tags = true;            // <b>, <i>, <size=…> and <color=…> are read, not shown
    bool rightToLeft = false;    // the direction of the sentence; each word keeps its own
    bool persianDigits = false;  // numbers are shown in Persian digits, except in Latin words
    bool wrap = true;            // long lines go on below; otherwise only "\n" ends a line
    bool autoSize = false;       // takes the largest size up to `largestSize` that fits, instead of `size`
    float size = 36;             // height of the letters' em, in units of the box
    float smallestSize = 10;
    float largestSize = 72;
    float lineSpacing = 1;  // factor on the distance between lines; Persian ones never touch
    Color color;
    TextAlignment alignment = TextAlignment::TopLeft;
    TextOverflow overflow = TextOverflow::Show;

    bool operator==(const TextStyle&) const = default;
};

}  // namespace engine
