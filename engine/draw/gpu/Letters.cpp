#include "engine/draw/gpu/Letters.h"

#include <epoxy/gl.h>

#include "engine/draw/Geometry2D.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/TextLayout.h"

namespace engine {

namespace {

// GlyphAtlas as a texture: the distances are in the red channel, the top row comes first.
class DistanceTexture final : public Texture {
public:
    DistanceTexture() : Texture("letters", GlyphAtlas::kWidth, GlyphAtlas::kGreatestHeight, {}) {}

    unsigned Use() const override {
        if (!GraphicsDevice::IsOpen()) return 0;
        GlyphAtlas& atlas = GlyphAtlas::Shared();
        GlyphAtlas::Area area = atlas.TakeDirty();
        if (id_ && area.Empty()) return id_;
        glActiveTexture(GL_TEXTURE15);
        if (!id_) {
            glGenTextures(1, &id_);
            glBindTexture(GL_TEXTURE_2D, id_);
            glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, width_, height_);
            ApplyOptions();
            area = {0, 0, atlas.kWidth, atlas.Height()};
        }
        glBindTexture(GL_TEXTURE_2D, id_);
        glPixelStorei(GL_UNPACK_ROW_LENGTH, atlas.kWidth);
        if (!area.Empty())
            glTexSubImage2D(GL_TEXTURE_2D, 0, area.x, area.y, area.width, area.height, GL_RED, GL_UNSIGNED_BYTE,
                            atlas.Pixels() + static_cast<size_t>(area.y) * atlas.kWidth + area.x);
        glPixelStorei(GL_UNPACK_ROW_LENGTH, 0);
        return id_;
    }
};

}  // namespace

void AddText(Geometry2D& shape, const TextLayout& text, bool outlined, const Color& tint) {
    constexpr float kWidth = GlyphAtlas::kWidth, kHeight = GlyphAtlas::kGreatestHeight;
    for (int pass = outlined ? 0 : 1; pass < 2; ++pass) {
        float outline = pass == 0 ? 2.0f : 0.0f;  // added to u: tells the shader to draw the outline
        for (const TextGlyph& glyph : text.glyphs) {
            const Rect& a = glyph.atlas;
            Rect uv{a.x / kWidth + outline, a.Top() / kHeight, a.width / kWidth, -a.height / kHeight};
            shape.AddQuad(glyph.place, uv, glyph.color * tint);
        }
    }
}

const std::shared_ptr<Texture>& LetterTexture() {
    static const std::shared_ptr<Texture> texture = std::make_shared<DistanceTexture>();
    return texture;
}

const std::shared_ptr<Material>& LetterMaterial() {
    static const auto material = std::make_shared<Material>("Text");
    return material;
}

}  // namespace engine
