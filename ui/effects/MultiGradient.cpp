#include "ui/effects/MultiGradient.h"

#include "engine/draw/Material.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"

DESCRIBE(MultiGradient) {
    FIELDS(gradient, textureSize, offset, angle);
}

void MultiGradient::OnFieldsChanged() {
    if (auto* graphic = Get<engine::Graphic>()) graphic->SetDirty();
}

void MultiGradient::Resample() {
    const int width = 1 << static_cast<int>(textureSize);
    engine::Image row(width, 1);
    for (int i = 0; i < width; ++i) row.Set(i, 0, gradient.At(static_cast<float>(i) / static_cast<float>(width - 1)));
    sampled_ = gradient;
    if (tex_)
        tex_->Write(std::move(row));
    else
        tex_ = std::make_shared<engine::Texture>(std::move(row));
}

std::string MultiGradient::EncodeTextureToPNG() {
    if (!tex_) Resample();
    return tex_->Read().EncodePng();
}

void MultiGradient::ApplyParametersToMaterial() {
    if (!sharedMaterial_) return;
    sharedMaterial_->Set("_OffsetX", offset.x);
    sharedMaterial_->Set("_OffsetY", offset.y);
    sharedMaterial_->Set("_Angle", angle);
}

std::shared_ptr<engine::Material> MultiGradient::GetModifiedMaterial(const std::shared_ptr<engine::Material>& base) {
    if (!tex_ || tex_->Width() != 1 << static_cast<int>(textureSize) || !(sampled_ == gradient)) Resample();
    sharedMaterial_ = base ? base->Copy() : std::make_shared<engine::Material>("GradientOverlay");
    sharedMaterial_->SetName("PIPPO");
    ApplyParametersToMaterial();
    sharedMaterial_->Set("_AddedTex", tex_);
    const auto* image = Get<engine::UIImage>();
    const engine::Rect uv = image && image->ShownSprite() ? image->ShownSprite()->uv : engine::Rect{0, 0, 1, 1};
    sharedMaterial_->Set("_SpriteRect", engine::Vector4{uv.x, uv.y, 1 / uv.width, 1 / uv.height});
    return sharedMaterial_;
}
