#include "customization/figure/ShirtBack.h"

#include <algorithm>

#include "customization/figure/FigurePiece.h"
#include "engine/base/Text.h"
#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/gpu/Letters.h"
#include "engine/draw/Material.h"
#include "engine/draw/RenderTexture.h"
#include "engine/scene/Type.h"
#include "engine/text/TextLayout.h"
#include "ui/text/RtlTextEx.h"

using namespace engine;

DESCRIBE(ShirtBack) {
    type.Needs<FigurePiece>();
    PROPERTIES(Name, Number, Ink);
    METHODS(SetName, SetNumber);
}

namespace {

constexpr int kPixels = 256;
constexpr float kSide = 400, kWidest = 250;  // millimetres of cloth: the texture's side, and the widest line in it

// Writes one line, centred, `height` above the texture's lower edge.
void WriteLine(Batch2D& batch, const std::string& text, float size, float height, const Color& ink, float edge) {
    TextLayout layout(text, {.font = FontFamily::Headline,
                             .tags = false,
                             .persianDigits = RtlTextEx::IsCurrentLanguageRtl(),
                             .wrap = false,
                             .size = size,
                             .color = ink,
                             .alignment = TextAlignment::MiddleCenter});
    Geometry2D shape;
    AddText(shape, layout, true);
    auto material = LetterMaterial()->Copy();
    bool light = ink.r * 0.3f + ink.g * 0.59f + ink.b * 0.11f > 0.5f;
    material->Set("_OutlineColor", light ? Color{0.08f, 0.07f, 0.24f} : Color::White());
    material->Set("_OutlineWidth", edge);
    float narrow = kWidest / std::max(layout.bounds.width, kWidest);
    batch.Draw(shape, LetterTexture(), Matrix4::Placed({kSide / 2, height}, {}, {narrow, std::sqrt(narrow), 1}), {},
               material);
}

}  // namespace

void ShirtBack::OnLateFrame() {
    if (!GraphicsDevice::IsOpen() || !GraphicsDevice::IsScreenWatched()) return;
    if (due_ || isPersian_ != RtlTextEx::IsCurrentLanguageRtl()) Write();
    // The shirt may have been given another material since.
    auto material = Get<FigurePiece>()->OwnMaterial();
    if (material && material->GetTexture("_Writing") != writing_)
        material->Set("_Writing", std::shared_ptr<Texture>(writing_));
}

void ShirtBack::Write() {
    due_ = false;
    isPersian_ = RtlTextEx::IsCurrentLanguageRtl();
    if (!writing_) writing_ = std::make_shared<RenderTexture>(kPixels, kPixels, false, Texture::Options{.mipmaps = 3});
    writing_->Clear();
    RenderTexture::Target here(*writing_);
    Batch2D batch;
    batch.Begin(Matrix4::Orthographic(0, kSide, 0, kSide, -1, 1));
    WriteLine(batch, Upper(name_), 58, 335, ink_, 0.4f);
    WriteLine(batch, number_, 250, name_.empty() ? 215 : 185, ink_, 0.17f);
    batch.End();
}
