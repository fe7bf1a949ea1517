#include "engine/text/TextLayout.h"

#include <algorithm>
#include <limits>

#include "engine/text/GlyphAtlas.h"
#include "engine/text/ShapedText.h"

namespace engine {

// Lines of one font size are equally high in all languages: they use the metrics of the Latin faces.
constexpr float kAscent = 1.069f, kDescent = 0.293f;  // ems

// Around each letter in its picture, in ems.
constexpr float kMargin = static_cast<float>(GlyphAtlas::kReach) / GlyphAtlas::kPixelsPerEm;

static const GlyphPicture& MadePicture(const ShapedGlyph& glyph) {
    if (!glyph.picture->made) glyph.picture->face->Make(*glyph.picture);
    return *glyph.picture;
}

// Puts a shaped text into lines and the lines into their box.
class TextSetter {
public:
    TextSetter(std::string_view text, const TextStyle& style, const Rect& box)
        : shaped_(ShapedText::Of(text, style)), text_(*shaped_), style_(style), box_(box) {}

    void BreakLines(float size);
    void FindSize();
    void BalanceLines();
    void CutToBox();
    void Place(TextLayout& layout);
    float Width() const;
    float Height() const;

private:
    struct Line {
        int first = 0, end = 0;            // characters
        int firstGlyph = 0, endGlyph = 0;  // without the spaces at which the line was broken
        float width = 0, ascent = 0, descent = 0;
        bool broken = false;  // its paragraph goes on in the next line
        bool ellipsis = false;
    };

    void BreakLines(float size, float width);
    float SizeOf(int span) const {
        float own = text_.spans[span].size;
        return own > 0 ? own * tagScale_ : size_;
    }
    float AdvanceOf(const ShapedGlyph& glyph) const { return glyph.advance * SizeOf(glyph.span); }
    bool IsSpace(const ShapedGlyph& glyph) const { return text_.characters[glyph.character].space; }
    bool Fits() const;
    bool LettersKeepApart() const { return style_.rightToLeft && style_.lineSpacing < 1; }
    float Distance(const Line& upper, const Line& lower) const;
    float Reach(const Line& line, bool above) const;
    void Add(Line line, int end, int endGlyph, float width);
    void Shorten(Line& line);
    void Arrange(const Line& line);
    void PlaceLine(TextLayout& layout, int index, float baseline);
    float Stretch(const Line& line) const;
    float Start(float width) const;

    std::shared_ptr<const ShapedText> shaped_;
    const ShapedText& text_;
    const TextStyle& style_;
    Rect box_;
    float size_ = 0, tagScale_ = 1;
    bool cut_ = false;
    std::vector<Line> lines_;
    std::vector<ShapedGlyph> visual_;  // the glyphs of one line from left to right
};

void TextSetter::Add(Line line, int end, int endGlyph, float width) {
    line.end = end;
    line.endGlyph = endGlyph;
    line.width = width;
    float size = 0;
    for (int i = line.firstGlyph; i < endGlyph; ++i) size = std::max(size, SizeOf(text_.glyphs[i].span));
    if (size == 0) size = SizeOf(text_.characters[line.first].span);
    line.ascent = size * kAscent;
    line.descent = size * kDescent;
    lines_.push_back(line);
}

void TextSetter::BreakLines(float size) {
    BreakLines(size, style_.wrap && box_.width > 0 ? box_.width : std::numeric_limits<float>::infinity());
}

void TextSetter::BreakLines(float size, float width) {
    const float limit = width * 1.0001f;
    size_ = size;
    lines_.clear();
    struct Chance {  // the last place at which the line may end
        int glyph = 0, endGlyph = 0;
        float width = 0;
    } chance;
    Line line;
    float x = 0, solidWidth = 0;  // with and without the spaces at the end
    int solidEnd = 0;
    auto next = [&](int character, int glyph) {
        line = {.first = character, .firstGlyph = glyph};
        x = solidWidth = 0;
        solidEnd = glyph;
        chance = {};
    };
    int count = static_cast<int>(text_.glyphs.size());
    for (int i = 0; i < count; ++i) {
        const ShapedGlyph& glyph = text_.glyphs[i];
        if (!glyph.picture) {
            Add(line, glyph.characterEnd, solidEnd, solidWidth);
            next(glyph.characterEnd, i + 1);
            continue;
        }
        x += AdvanceOf(glyph);
        if (IsSpace(glyph)) {
        } else if (x > limit && chance.glyph > line.firstGlyph) {
            line.broken = true;
            int character = text_.glyphs[chance.glyph].character;
            Add(line, character, chance.endGlyph, chance.width);
            i = chance.glyph - 1;
            next(character, chance.glyph);
            continue;
        } else {
            solidWidth = x;
            solidEnd = i + 1;
        }
        bool endsCharacter = i + 1 < count && text_.glyphs[i + 1].character != glyph.character;
        if (endsCharacter && text_.characters[glyph.characterEnd - 1].breakAfter)
            chance = {i + 1, solidEnd, solidWidth};
    }
    Add(line, static_cast<int>(text_.characters.size()) - 1, count, x);
}

float TextSetter::Width() const {
    float width = 0;
    for (const Line& line : lines_) width = std::max(width, line.width);
    return width;
}

// How far the line's letters reach above its baseline, or below it.
float TextSetter::Reach(const Line& line, bool above) const {
    float reach = 0;
    for (int i = line.firstGlyph; i < line.endGlyph; ++i) {
        const ShapedGlyph& glyph = text_.glyphs[i];
        const Rect& place = MadePicture(glyph).place;
        if (place.height <= 0) continue;
        const float edge = above ? glyph.y + place.Top() : -glyph.y - place.y;
        reach = std::max(reach, (edge - kMargin) * SizeOf(glyph.span));
    }
    return reach;
}

// From one baseline to the next. Where a small line spacing would let the dots of Persian letters touch the next line,
// and so make other letters of them, the lines stay a little apart.
float TextSetter::Distance(const Line& upper, const Line& lower) const {
    constexpr float kGap = 0.11f;  // of the smaller line's ascent
    const float distance = (upper.descent + lower.ascent) * style_.lineSpacing;
    if (!LettersKeepApart()) return distance;
    return std::max(distance, Reach(upper, false) + Reach(lower, true) + kGap * std::min(upper.ascent, lower.ascent));
}

float TextSetter::Height() const {
    float height = lines_.front().ascent + lines_.back().descent;
    for (size_t i = 1; i < lines_.size(); ++i) height += Distance(lines_[i - 1], lines_[i]);
    return height;
}

bool TextSetter::Fits() const {
    return (box_.width <= 0 || Width() <= box_.width * 1.0001f) &&
           (box_.height <= 0 || Height() <= box_.height * 1.0001f);
}

// Takes the largest of kSteps sizes at which the text fits, or else the smallest. Sizes in tags shrink with the text.
void TextSetter::FindSize() {
    constexpr int kSteps = 256;
    auto tryStep = [&](int step) {
        float size = style_.smallestSize + (style_.largestSize - style_.smallestSize) * step / kSteps;
        tagScale_ = size / style_.largestSize;
        BreakLines(size);
        if (LettersKeepApart()) BalanceLines();  // the height depends on where the lines break
        return Fits();
    };
    if (tryStep(kSteps)) return;
    int fits = 0, tooLarge = kSteps;
    while (tooLarge - fits > 1) {
        int middle = (fits + tooLarge) / 2;
        (tryStep(middle) ? fits : tooLarge) = middle;
    }
    tryStep(fits);
}

// Makes a few lines about equally long, so that no word is left alone in the last one.
void TextSetter::BalanceLines() {
    constexpr size_t kMostLines = 4;
    const size_t count = lines_.size();
    const int mode = HorizontalMode(style_.alignment);
    const bool fills =
        mode == static_cast<int>(TextAlignment::Justified) || mode == static_cast<int>(TextAlignment::Flush);
    const bool willBeCut = style_.overflow != TextOverflow::Show && !Fits();
    if (count > kMostLines || fills || willBeCut || std::ranges::none_of(lines_, &Line::broken)) return;
    float enough = box_.width, tooNarrow = 0;
    for (int step = 0; step < 7; ++step) {
        const float middle = (enough + tooNarrow) / 2;
        BreakLines(size_, middle);
        (lines_.size() == count && Width() <= middle * 1.0001f ? enough : tooNarrow) = middle;
    }
    BreakLines(size_, enough);
}

void TextSetter::CutToBox() {
    size_t before = lines_.size();
    while (lines_.size() > 1 && box_.height > 0 && Height() > box_.height * 1.0001f) lines_.pop_back();
    bool dropped = lines_.size() < before;
    cut_ = dropped;
    for (Line& line : lines_)
        if ((box_.width > 0 && line.width > box_.width * 1.0001f) || (dropped && &line == &lines_.back()))
            Shorten(line);
}

void TextSetter::Shorten(Line& line) {
    cut_ = true;
    line.ellipsis = style_.overflow == TextOverflow::Ellipsis && text_.ellipsis.picture;
    float dots = line.ellipsis ? text_.ellipsis.advance * size_ : 0;
    float room = box_.width > 0 ? box_.width * 1.0001f - dots : std::numeric_limits<float>::infinity();
    while (line.endGlyph > line.firstGlyph) {
        const ShapedGlyph& last = text_.glyphs[line.endGlyph - 1];
        if (line.width <= room && !IsSpace(last)) break;
        while (line.endGlyph > line.firstGlyph && text_.glyphs[line.endGlyph - 1].character == last.character)
            line.width -= AdvanceOf(text_.glyphs[--line.endGlyph]);
    }
    line.width += dots;
}

// Changes the glyphs' order from reading order to that on the screen: reverses each run once for each of its levels.
void TextSetter::Arrange(const Line& line) {
    visual_.assign(text_.glyphs.begin() + line.firstGlyph, text_.glyphs.begin() + line.endGlyph);
    int base = style_.rightToLeft ? 1 : 0;
    for (auto last = visual_.rbegin(); last != visual_.rend() && IsSpace(*last); ++last) last->level = base;
    if (line.ellipsis) {
        visual_.push_back(text_.ellipsis);
        visual_.back().level = base;
        visual_.back().character = visual_.back().characterEnd = -1;
    }
    int highest = 0;
    for (const ShapedGlyph& glyph : visual_) highest = std::max(highest, glyph.level);
    for (int level = highest; level > 0; --level) {
        for (auto start = visual_.begin(); start != visual_.end();) {
            start = std::find_if(start, visual_.end(), [&](const ShapedGlyph& g) { return g.level >= level; });
            auto end = std::find_if(start, visual_.end(), [&](const ShapedGlyph& g) { return g.level < level; });
            std::reverse(start, end);
            start = end;
        }
    }
}

// How much wider each space becomes so that a justified line fills the box.
float TextSetter::Stretch(const Line& line) const {
    int mode = HorizontalMode(style_.alignment);
    bool fills = mode == static_cast<int>(TextAlignment::Flush) ||
                 (mode == static_cast<int>(TextAlignment::Justified) && line.broken);
    if (!fills || line.width >= box_.width) return 0;
    auto spaces = std::count_if(visual_.begin(), visual_.end(),
                                [&](const ShapedGlyph& g) { return g.character >= 0 && IsSpace(g); });
    return spaces ? (box_.width - line.width) / static_cast<float>(spaces) : 0;
}

float TextSetter::Start(float width) const {
    float free = box_.width - width;
    switch (static_cast<TextAlignment>(HorizontalMode(style_.alignment))) {
        case TextAlignment::Center:
            return box_.x + free / 2;
        case TextAlignment::Right:
            return box_.x + free;
        case TextAlignment::Justified:
        case TextAlignment::Flush:
            return box_.x + (style_.rightToLeft ? free : 0);
        case TextAlignment::GeometryCenter:
            break;
        default:
            return box_.x;
    }
    float x = 0, left = std::numeric_limits<float>::max(), right = -left;
    for (const ShapedGlyph& glyph : visual_) {
        const Rect& place = MadePicture(glyph).place;
        float size = SizeOf(glyph.span), start = x + (glyph.x + place.x + kMargin) * size;
        if (place.width > 0) {
            left = std::min(left, start);
            right = std::max(right, start + (place.width - 2 * kMargin) * size);
        }
        x += AdvanceOf(glyph);
    }
    return left < right ? box_.x + (box_.width - left - right) / 2 : box_.x + free / 2;
}

void TextSetter::PlaceLine(TextLayout& layout, int index, float baseline) {
    const Line& line = lines_[index];
    Arrange(line);
    float stretch = Stretch(line);
    float start = Start(stretch > 0 ? box_.width : line.width), x = start;
    for (const ShapedGlyph& glyph : visual_) {
        float size = SizeOf(glyph.span), width = AdvanceOf(glyph);
        if (stretch > 0 && glyph.character >= 0 && IsSpace(glyph)) width += stretch;
        int first = glyph.character < 0 ? -1 : text_.characters[glyph.character].index;
        const GlyphPicture& picture = MadePicture(glyph);
        if (picture.atlas.width > 0) {
            const TextSpan& span = text_.spans[glyph.span];
            Color color = span.colored ? span.color.WithAlpha(span.color.a * style_.color.a) : style_.color;
            layout.glyphs.push_back(
                {{x + (glyph.x + picture.place.x) * size, baseline + (glyph.y + picture.place.y) * size,
                  picture.place.width * size, picture.place.height * size},
                 picture.atlas,
                 color,
                 first});
        }
        // Characters that share a glyph share its width.
        if (first >= 0 && (width != 0 || layout.characters_[first].line < 0)) {
            int count = text_.characters[glyph.characterEnd].index - first;
            for (int i = 0; i < count; ++i) {
                int slot = glyph.level & 1 ? count - 1 - i : i;
                layout.characters_[first + i] = {x + width * slot / count, width / count, index};
            }
        }
        x += width;
    }
    // Characters that aren't shown, such as the spaces at a line break, are placed at the line's end. So is the caret.
    int end =
        index + 1 < static_cast<int>(lines_.size()) ? text_.characters[line.end].index : layout.CharacterCount() + 1;
    for (int i = text_.characters[line.first].index; i < end; ++i)
        if (layout.characters_[i].line < 0) layout.characters_[i] = {style_.rightToLeft ? start : x, 0, index};
    layout.lines.push_back({text_.characters[line.first].index,
                            text_.characters[line.end].index,
                            baseline,
                            {start, baseline - line.descent, x - start, line.ascent + line.descent}});
}

void TextSetter::Place(TextLayout& layout) {
    layout.size = size_;
    layout.cut = cut_;
    layout.glyphs.reserve(text_.glyphs.size());
    layout.lines.reserve(lines_.size());
    layout.characters_.assign(text_.characters.back().index + 1, {0, 0, -1});
    float height = Height(), top = box_.Top();
    if (VerticalMode(style_.alignment) == static_cast<int>(TextAlignment::Middle)) top -= (box_.height - height) / 2;
    if (VerticalMode(style_.alignment) == static_cast<int>(TextAlignment::Bottom)) top = box_.y + height;

    float baseline = top - lines_[0].ascent;
    for (int i = 0; i < static_cast<int>(lines_.size()); ++i) {
        if (i > 0) baseline -= Distance(lines_[i - 1], lines_[i]);
        PlaceLine(layout, i, baseline);
    }

    float left = layout.lines[0].bounds.x, right = layout.lines[0].bounds.Right();
    for (const TextLine& line : layout.lines) {
        left = std::min(left, line.bounds.x);
        right = std::max(right, line.bounds.Right());
    }
    layout.bounds = {left, top - height, right - left, height};
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, const Rect& box) {
    TextSetter setter(text, style, box);
    if (style.autoSize)
        setter.FindSize();
    else
        setter.BreakLines(style.size);
    setter.BalanceLines();
    if (style.overflow != TextOverflow::Show) setter.CutToBox();
    setter.Place(*this);
}

Rect TextLayout::Character(int index) const {
    if (characters_.empty()) return {};
    const Place& place = characters_[std::clamp(index, 0, CharacterCount())];
    const Rect& line = lines[place.line].bounds;
    return {place.x, line.y, place.width, line.height};
}

bool FontsHave(char32_t character) {
    return std::ranges::all_of(std::initializer_list{FontFamily::Text, FontFamily::Headline}, [=](FontFamily family) {
        const std::vector<FontFace*>& faces = FontFaces::Shared().For({.font = family}, false, false);
        const auto has = [=](const FontFace* face) { return face->GlyphOf(character) != 0; };
        return faces.empty() || std::ranges::any_of(faces, has);
    });
}

Vector2 PreferredTextSize(std::string_view text, const TextStyle& style, float width) {
    TextSetter setter(text, style, {0, 0, width, 0});
    setter.BreakLines(style.size);
    return {setter.Width(), setter.Height()};
}

}  // namespace engine
