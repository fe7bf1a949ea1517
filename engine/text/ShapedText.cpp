#include "engine/text/ShapedText.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>
#include <unordered_set>

#include "engine/base/Log.h"

namespace engine {

static bool IsDigit(char32_t c) {
    return c >= '0' && c <= '9';
}
static bool IsAnyDigit(char32_t c) {
    return IsDigit(c) || (c >= 0x6F0 && c <= 0x6F9);
}
static bool IsLatinLetter(char32_t c) {
    return ((c | 32) >= 'a' && (c | 32) <= 'z') || c == '_';
}
static bool IsSpace(char32_t c) {
    return c == ' ' || c == 0x3000 || (c >= 0x2000 && c <= 0x200A && c != 0x2007);
}

// Spaces, joiners and direction marks take their neighbour's font, or they would cut a word in two.
static bool FollowsNeighbour(char32_t c) {
    return IsSpace(c) || c == 0xA0 || (c >= 0x200B && c <= 0x200F) || (c >= 0x2028 && c <= 0x202E) ||
           (c >= 0x2060 && c <= 0x2069) || (c >= 0xFE00 && c <= 0xFE0F);
}

namespace {

class Shaper {
public:
    Shaper(ShapedText& text, const TextStyle& style) : text_(text), style_(style) {}
    void Shape(std::string_view source);

private:
    void ReadCharacters(std::string_view source);
    void UsePersianDigits();
    void FindBreaks();
    void ShapeParagraph(int start, int end);
    void ShapeRun(int start, int end, FontFace* face, int level);
    FontFace* FaceFor(int character, FontFace* before) const;
    char32_t Code(int i) const { return i >= 0 && i < static_cast<int>(codes_.size()) ? codes_[i] : 0; }

    ShapedText& text_;
    const TextStyle& style_;
    std::u32string codes_;
};

}  // namespace

void Shaper::Shape(std::string_view source) {
    ReadCharacters(source);
    if (style_.persianDigits) UsePersianDigits();
    FindBreaks();
    int count = static_cast<int>(codes_.size());
    for (int start = 0; start < count; ++start) {
        int end = static_cast<int>(std::find(codes_.begin() + start, codes_.end(), U'\n') - codes_.begin());
        ShapeParagraph(start, end);
        if (end < count) {
            ShapedGlyph lineEnd;
            lineEnd.character = end;
            lineEnd.characterEnd = end + 1;
            text_.glyphs.push_back(lineEnd);
        }
        start = end;
    }
    for (FontFace* face : FontFaces::Shared().For(style_, style_.bold, style_.italic)) {
        uint32_t id = face->GlyphOf(0x2026);
        if (!id) continue;
        text_.ellipsis.picture = face->Picture(id);
        text_.ellipsis.advance = face->AdvanceOf(id);
        break;
    }
}

void Shaper::ReadCharacters(std::string_view source) {
    TaggedText tagged;
    if (style_.tags)
        tagged = ReadTags(source);
    else
        tagged.text = source;
    text_.spans = std::move(tagged.spans);
    if (text_.spans.empty()) text_.spans.push_back({.end = static_cast<int>(tagged.text.size())});

    int index = 0, start = 0;
    for (size_t span = 0; span < text_.spans.size(); ++span) {
        std::string_view part = std::string_view(tagged.text).substr(start, text_.spans[span].end - start);
        start = text_.spans[span].end;
        for (char32_t c : ToUtf32(part)) {
            if (c < ' ' && c != '\n') c = c == '\r' ? 0x200B : ' ';
            codes_ += c;
            text_.characters.push_back({.index = index, .span = static_cast<int>(span), .space = IsSpace(c)});
            index += c > 0xFFFF ? 2 : 1;
        }
    }
    text_.characters.push_back({.index = index, .span = static_cast<int>(text_.spans.size()) - 1});
}

// Numbers inside Latin words stay as they are. The percent sign goes to the left of a Persian number.
void Shaper::UsePersianDigits() {
    int count = static_cast<int>(codes_.size());
    for (int start = 0; start < count; ++start) {
        if (!IsDigit(codes_[start])) continue;
        int end = start;
        while (IsDigit(Code(end)) || ((Code(end) == ',' || Code(end) == '.') && IsDigit(Code(end + 1)))) ++end;
        if (Code(start - 1) == 'x' && Code(start - 2) <= ' ') codes_[start - 1] = U'×';  // a count, not a word
        if (!IsLatinLetter(Code(start - 1)) && !IsLatinLetter(Code(end))) {
            bool isDecimal =
                Code(start - 1) != ':' && std::count(codes_.begin() + start, codes_.begin() + end, U'.') == 1;
            for (int i = start; i < end; ++i)
                if (IsDigit(codes_[i]))
                    codes_[i] += 0x6F0 - '0';
                else if (isDecimal && codes_[i] == '.')
                    codes_[i] = U'\u066B';
            if (Code(end) == '%') {
                codes_[end] = U'٪';
                std::rotate(codes_.begin() + start, codes_.begin() + end, codes_.begin() + end + 1);
                ++end;
            }
        }
        start = end;
    }
}

// A line may break after spaces, and after hyphens and dashes inside words. The Persian "and" stays with the next word.
void Shaper::FindBreaks() {
    for (int i = 0; i < static_cast<int>(codes_.size()); ++i) {
        char32_t c = codes_[i], before = Code(i - 1), after = Code(i + 1);
        bool dash = c == '-' || (c >= 0x2010 && c <= 0x2014 && c != 0x2011);
        bool insideWord = before > ' ' && after > ' ' && !IsAnyDigit(before) && !IsAnyDigit(after);
        bool afterAnd = before == U'و' && Code(i - 2) <= ' ';
        text_.characters[i].breakAfter = (IsSpace(c) && !afterAnd) || c == 0x200B || (dash && insideWord);
    }
}

// Splits a paragraph into stretches of one direction and one font.
void Shaper::ShapeParagraph(int start, int end) {
    int count = end - start;
    if (count == 0) return;
    std::vector<FriBidiCharType> types(count);
    std::vector<FriBidiBracketType> brackets(count);
    std::vector<FriBidiLevel> levels(count);
    std::vector<FriBidiChar> codes(codes_.begin() + start, codes_.begin() + end);
    fribidi_get_bidi_types(codes.data(), count, types.data());
    for (int i = 0; i < count; ++i) {  // a sign stays before its number
        char32_t next = Code(start + i + 1);
        if (!IsAnyDigit(next == U'٪' ? Code(start + i + 2) : next)) continue;
        bool sign = codes[i] == '+' || codes[i] == '-' || codes[i] == 0x2212 || codes[i] == 0xD7;
        if ((sign && (i == 0 || IsSpace(codes[i - 1]))) || codes[i] == U'٪') types[i] = FRIBIDI_TYPE_EN;
    }
    fribidi_get_bracket_types(codes.data(), count, types.data(), brackets.data());
    FriBidiParType direction = style_.rightToLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
    if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &direction, levels.data())) return;

    FontFace* face = nullptr;
    int runStart = start;
    for (int i = start; i < end; ++i) {
        FontFace* next = FaceFor(i, face);
        if (i > runStart && (next != face || levels[i - start] != levels[i - start - 1])) {
            ShapeRun(runStart, i, face, levels[i - start - 1]);
            runStart = i;
        }
        face = next;
    }
    ShapeRun(runStart, end, face, levels[count - 1]);
}

FontFace* Shaper::FaceFor(int character, FontFace* before) const {
    const TextSpan& span = text_.spans[text_.characters[character].span];
    const auto& faces = FontFaces::Shared().For(style_, style_.bold || span.bold, style_.italic || span.italic);
    if (faces.empty()) return nullptr;
    char32_t c = codes_[character];
    if (FollowsNeighbour(c)) return std::find(faces.begin(), faces.end(), before) != faces.end() ? before : faces[0];
    for (FontFace* face : faces)
        if (face->GlyphOf(c)) return face;
    static std::unordered_set<char32_t> told;
    if (told.insert(c).second)
        Log::Warning(Str("No font has the character ", static_cast<int>(c), ", ", ToUtf8(std::u32string(1, c))));
    return faces[0];
}

void Shaper::ShapeRun(int start, int end, FontFace* face, int level) {
    if (!face) return;
    static hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_clear_contents(buffer);
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(codes_.data()), static_cast<int>(codes_.size()),
                        start, end - start);
    bool backwards = level & 1;
    hb_buffer_set_direction(buffer, backwards ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, hb_language_from_string(backwards ? "fa" : "en", -1));
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(face->ForShaping(), buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    constexpr float em = FontFace::kUnitsPerEm;
    int characterEnd = end;
    size_t first = text_.glyphs.size();
    for (unsigned i = 0; i < count; ++i) {  // from the last in reading order to the first
        unsigned from = backwards ? i : count - 1 - i;
        ShapedGlyph glyph;
        glyph.picture = face->Picture(infos[from].codepoint);
        float room = face->IsPersianZero(infos[from].codepoint) ? face->ZeroGain() : 0;
        glyph.advance = positions[from].x_advance / em + room;
        glyph.x = positions[from].x_offset / em + room / 2;
        glyph.y = positions[from].y_offset / em;
        glyph.character = static_cast<int>(infos[from].cluster);
        if (i > 0 && glyph.character != text_.glyphs.back().character) characterEnd = text_.glyphs.back().character;
        glyph.characterEnd = characterEnd;
        glyph.span = text_.characters[glyph.character].span;
        glyph.level = level;
        text_.glyphs.push_back(glyph);
    }
    std::reverse(text_.glyphs.begin() + first, text_.glyphs.end());
}

// A cache of shaped texts. When `recent` is full, it replaces `before`, and a new one begins.
using Cache = std::unordered_map<std::string, std::shared_ptr<const ShapedText>>;
static Cache recent, before;

void ShapedText::ForgetAll() {
    recent.clear();
    before.clear();
}

std::shared_ptr<const ShapedText> ShapedText::Of(std::string_view text, const TextStyle& style) {
    int look = static_cast<int>(style.font) << 5 | style.bold << 4 | style.italic << 3 | style.tags << 2 |
               style.rightToLeft << 1 | static_cast<int>(style.persianDigits);
    std::string key = {static_cast<char>(look), static_cast<char>(style.ownFont)};
    key += text;
    auto found = recent.find(key);
    if (found != recent.end()) return found->second;

    std::shared_ptr<const ShapedText> shaped;
    auto old = before.find(key);
    if (old != before.end()) {
        shaped = old->second;
    } else {
        auto made = std::make_shared<ShapedText>();
        Shaper(*made, style).Shape(text);
        shaped = made;
    }
    if (recent.size() >= 1000) {
        before = std::move(recent);
        recent.clear();
    }
    recent.emplace(std::move(key), shaped);
    return shaped;
}

}  // namespace engine
