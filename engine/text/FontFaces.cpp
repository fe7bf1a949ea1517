#include "engine/text/FontFaces.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>

#include "engine/base/Log.h"
#include "engine/text/DistanceField.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/ShapedText.h"

namespace engine {

static FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

FontFace::FontFace(const std::string& path, const SyntheticStyle& style) : style_(style) {
    if (FT_New_Face(Library(), path.c_str(), 0, &outlines_)) return;
    FT_Set_Pixel_Sizes(outlines_, 0, GlyphAtlas::kPixelsPerEm);
    hb_blob_t* file = hb_blob_create_from_file(path.c_str());
    hb_face_t* face = hb_face_create(file, 0);
    font_ = hb_font_create(face);
    hb_font_set_scale(font_, RoundToInt(kUnitsPerEm * style.stretch), kUnitsPerEm);
    hb_face_destroy(face);
    hb_blob_destroy(file);
    zero_ = GlyphOf(U'۰');
}

FontFace::~FontFace() {
    if (font_) hb_font_destroy(font_);
    if (outlines_) FT_Done_Face(outlines_);
}

uint32_t FontFace::GlyphOf(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(font_, character, &glyph) ? glyph : 0;
}

float FontFace::AdvanceOf(uint32_t id) const {
    return hb_font_get_glyph_h_advance(font_, id) / static_cast<float>(kUnitsPerEm);
}

GlyphPicture* FontFace::Picture(uint32_t id) {
    GlyphPicture& picture = pictures_[id];
    picture.face = this;
    picture.id = id;
    return &picture;
}

namespace {

// Converts an outline to straight edges, in pixels.
struct Pen {
    std::vector<Edge> edges;
    Vector2 at;

    void LineTo(Vector2 to) {
        edges.push_back({at, to});
        at = to;
    }
    void CurveTo(Vector2 b, Vector2 c, Vector2 d) {
        Vector2 a = at;
        float bend = std::max((a - b * 2 + c).Length(), (b - c * 2 + d).Length());
        int steps = 1 + CeilToInt(std::sqrt(bend * 8));
        for (int i = 1; i <= steps; ++i) {
            float t = static_cast<float>(i) / steps, u = 1 - t;
            LineTo(a * (u * u * u) + b * (3 * u * u * t) + c * (3 * u * t * t) + d * (t * t * t));
        }
    }
};

}  // namespace

static std::vector<Edge> EdgesOf(FT_Outline& outline) {
    static constexpr auto point = [](const FT_Vector* v) { return Vector2(v->x / 64.0f, v->y / 64.0f); };
    static constexpr auto pen = [](void* user) -> Pen& { return *static_cast<Pen*>(user); };
    FT_Outline_Funcs follow = {};
    follow.move_to = [](const FT_Vector* to, void* user) { return pen(user).at = point(to), 0; };
    follow.line_to = [](const FT_Vector* to, void* user) { return pen(user).LineTo(point(to)), 0; };
    follow.conic_to = [](const FT_Vector* control, const FT_Vector* to, void* user) {
        Vector2 a = pen(user).at, b = point(control), c = point(to);
        return pen(user).CurveTo(a + (b - a) * (2 / 3.0f), c + (b - c) * (2 / 3.0f), c), 0;
    };
    follow.cubic_to = [](const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* user) {
        return pen(user).CurveTo(point(control1), point(control2), point(to)), 0;
    };
    Pen result;
    FT_Outline_Decompose(&outline, &follow, &result);
    return std::move(result.edges);
}

static void Apply(const SyntheticStyle& style, FT_Outline& outline) {
    auto transform = [&](float width, float slant, float height) {
        FT_Matrix matrix = {RoundToInt(width * 0x10000), RoundToInt(slant * 0x10000), 0, RoundToInt(height * 0x10000)};
        FT_Outline_Transform(&outline, &matrix);
    };
    transform(style.stretch, 0, 1);
    const Vector2 gain = style.embolden * (GlyphAtlas::kPixelsPerEm * 64.0f);
    FT_Outline_EmboldenXY(&outline, RoundToInt(gain.x), RoundToInt(gain.y));
    FT_Outline_Translate(&outline, -RoundToInt(gain.x / 2), 0);  // it has grown to the right only
    transform(1, style.slanted ? 0.1875f : 0, style.squeeze);
}

// These fonts draw the Persian zero as a dot, which is easily overlooked. Replaces it by a small ring in the same
// place: the Latin zero made smaller, with strokes as thick as before.
static void MakeRing(FT_Outline& latin, const FT_BBox& dot, bool bold) {
    FT_BBox box;
    FT_Outline_Get_CBox(&latin, &box);
    FT_Pos width = box.xMax - box.xMin, height = box.yMax - box.yMin, stroke = width / (bold ? 12 : 40);
    auto scale = [](double part) { return static_cast<FT_Fixed>(part * 0x10000); };
    double size = height * 0.57 - stroke;
    FT_Matrix smaller = {scale(size / width), 0, 0, scale(size / height)};
    FT_Outline_Transform(&latin, &smaller);
    FT_Outline_Embolden(&latin, stroke);
    FT_Outline_Get_CBox(&latin, &box);
    FT_Outline_Translate(&latin, (dot.xMin + dot.xMax - box.xMin - box.xMax) / 2,
                         (dot.yMin + dot.yMax - box.yMin - box.yMax) / 2);
}

void FontFace::Make(GlyphPicture& picture) {
    picture.made = true;
    constexpr FT_Int32 kPlain = FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP;
    if (FT_Load_Glyph(outlines_, picture.id, kPlain)) return;
    FT_Outline& outline = outlines_->glyph->outline;
    if (outline.n_points == 0) return;  // a space
    if (IsPersianZero(picture.id)) {
        FT_BBox dot;
        FT_Outline_Get_CBox(&outline, &dot);
        if (FT_Load_Glyph(outlines_, GlyphOf('0'), kPlain)) return;
        MakeRing(outline, dot, outlines_->style_flags & FT_STYLE_FLAG_BOLD);
    }
    SyntheticStyle style = style_;
    if (picture.id && picture.id == GlyphOf(U'۴')) style.embolden *= 0.5f;  // as bold as the others it looks like ۳
    Apply(style, outline);
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    constexpr int reach = GlyphAtlas::kReach;
    int left = FloorToInt(box.xMin / 64.0) - reach, right = CeilToInt(box.xMax / 64.0) + reach;
    int bottom = FloorToInt(box.yMin / 64.0) - reach, top = CeilToInt(box.yMax / 64.0) + reach;
    int width = right - left, height = top - bottom;
    std::vector<uint8_t> field = DistanceField(
        EdgesOf(outline), Vector2(static_cast<float>(left), static_cast<float>(bottom)), width, height, reach);
    GlyphAtlas::Area area = GlyphAtlas::Shared().Add(width, height, field.data());
    if (area.Empty()) return;
    constexpr float em = GlyphAtlas::kPixelsPerEm;
    picture.atlas = {static_cast<float>(area.x), static_cast<float>(area.y), static_cast<float>(width),
                     static_cast<float>(height)};
    picture.place = {left / em, bottom / em, width / em, height / em};
}

FontFaces& FontFaces::Shared() {
    static FontFaces faces;
    return faces;
}

void FontFaces::SetFolder(const std::string& folder) {
    ShapedText::ForgetAll();
    chains_.clear();
    faces_.clear();
    folder_ = folder;
}

FontFace* FontFaces::Load(const std::string& file, const SyntheticStyle& style) {
    std::unique_ptr<FontFace>& face = faces_[Str(file, style.slanted ? "/" : " ", style.embolden.x)];
    if (!face) {
        face = std::make_unique<FontFace>(folder_ + "/" + file, style);
        if (!face->Loaded())
            Log::Error(Str("The font ", folder_, "/", file,
                           " is missing: install the packages fonts-noto-core and fonts-noto-ui-core"));
    }
    return face->Loaded() ? face.get() : nullptr;
}

static std::vector<std::string> fontNames = {""};  // by number

int FontNumber(const std::string& name) {
    size_t number = 0;
    while (number < fontNames.size() && fontNames[number] != name) ++number;
    if (number == fontNames.size()) fontNames.push_back(name);
    return static_cast<int>(number);
}

const std::vector<FontFace*>& FontFaces::For(const TextStyle& style, bool bold, bool italic) {
    const int number = (style.ownFont * 2 + static_cast<int>(style.font)) * 4 + bold * 2 + italic;
    auto [chain, isNew] = chains_.try_emplace(number);
    if (!isNew) return chain->second;
    auto add = [&, &faces = chain->second](const std::string& file, const SyntheticStyle& look) {
        if (FontFace* face = Load(file, look)) faces.push_back(face);
    };
    const bool headline = style.font == FontFamily::Headline;
    const std::string weight = headline || bold ? "Bold" : "Regular";
    const std::string latin = !italic ? weight : headline || bold ? "BoldItalic" : "Italic";
    // Black weights come only in a package of 334 MB. With these numbers the bold ones become as heavy and as wide.
    const SyntheticStyle heavy = {false, 1.035f, {0.036f, 0.03f}, 0.96f};
    if (style.ownFont) {
        SyntheticStyle own = headline ? heavy : SyntheticStyle();
        own.slanted = italic;
        add(fontNames[style.ownFont] + "-" + weight + ".ttf", own);
    }
    if (headline) {
        add("NotoSans-" + latin + ".ttf", heavy);
        add("NotoKufiArabic-Bold.ttf", {italic, 1.07f, {0.03f, 0.028f}, 0.98f});
    } else {
        add("NotoSans-" + latin + ".ttf", {});
        add("NotoSansArabicUI-" + weight + ".ttf", {.slanted = italic});
    }
    add("NotoSansSymbols-" + weight + ".ttf", {.slanted = italic});
    add("NotoSansSymbols2-Regular.ttf", {.slanted = italic});
    return chain->second;
}

}  // namespace engine
