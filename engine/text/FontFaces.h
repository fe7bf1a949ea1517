#pragma once
// The font files behind the families, for the sources of this folder.
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/Installation.h"
#include "engine/text/TextStyle.h"

typedef struct hb_font_t hb_font_t;
typedef struct FT_FaceRec_* FT_Face;

namespace engine {

class FontFace;

// A letter's picture, made when first laid out. `place` is in ems from the pen, `atlas` in pixels of GlyphAtlas.
struct GlyphPicture {
    FontFace* face = nullptr;
    uint32_t id = 0;
    bool made = false;
    Rect place;
    Rect atlas;
};

// A style that is computed from a font's outlines, where no file has it.
struct SyntheticStyle {
    bool slanted = false;
    float stretch = 1;      // of glyphs and advances
    Vector2 embolden = {};  // ems added to vertical (x) and horizontal (y) strokes
    float squeeze = 1;      // of the height, after emboldening
};

class FontFace {
public:
    FontFace(const std::string& path, const SyntheticStyle& style);
    ~FontFace();
    FontFace(const FontFace&) = delete;

    bool Loaded() const { return font_ && outlines_; }
    uint32_t GlyphOf(char32_t character) const;      // 0 when the font doesn't have it
    float AdvanceOf(uint32_t id) const;              // in ems
    hb_font_t* ForShaping() const { return font_; }  // in units of kUnitsPerEm
    bool IsPersianZero(uint32_t id) const { return id && id == zero_; }
    // How many ems the ring is wider than the font's dot. The ring is equally wide in all weights.
    float ZeroGain() const { return 0.47f * style_.stretch - AdvanceOf(zero_); }
    GlyphPicture* Picture(uint32_t id);  // the pointer stays valid until SetFolder
    void Make(GlyphPicture& picture);

    static constexpr int kUnitsPerEm = 65536;

private:
    hb_font_t* font_ = nullptr;
    FT_Face outlines_ = nullptr;
    SyntheticStyle style_;
    uint32_t zero_ = 0;
    std::unordered_map<uint32_t, GlyphPicture> pictures_;
};

class FontFaces {
public:
    static FontFaces& Shared();

    // The faces to search for a style's letters, the preferred ones first; empty when no font is installed.
    const std::vector<FontFace*>& For(const TextStyle& style, bool bold, bool italic);
    void SetFolder(const std::string& folder);  // unloads the faces loaded so far

private:
    FontFace* Load(const std::string& file, const SyntheticStyle& style);

    std::string folder_ = Installation::Fonts();
    std::unordered_map<std::string, std::unique_ptr<FontFace>> faces_;
    std::unordered_map<int, std::vector<FontFace*>> chains_;
};

}  // namespace engine
