#include "economy/rewards/ItemIcon.h"

#include "customization/figure/CharacterCustomizationModelSO.h"
#include "engine/draw/RenderTexture.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

bool ItemIcon::Show(const CharacterCustomizationModelSO* model, const Parts& parts) {
    const bool isComposed =
        model && model->blitIcon && model->EquipIconTexture && model->EquipIconMask && model->EquipIconBlitMaterial;
    const auto picture = model && !isComposed ? model->EquipIcon() : nullptr;
    ::Show(parts.composed, isComposed);
    ::Show(parts.picture, picture != nullptr);
    ::Show(parts.overlay, model && model->EquipIconTint);
    if (!model) return false;

    if (isComposed) {
        const engine::Texture& source = *model->EquipIconTexture;
        if (!texture_ || texture_->Width() != source.Width() || texture_->Height() != source.Height())
            texture_ = model->GenerateRenderTextureForIcon();
        model->BlitIconOnRenderTexture(texture_.get());
        parts.composed->SetTexture(texture_);
        engine::RectTransform& rect = parts.composed->OwnRect();
        rect.SetHeight(rect.Width() * static_cast<float>(source.Height()) / static_cast<float>(source.Width()));
    }
    if (picture) parts.picture->SetSprite(picture);
    parts.overlay->SetSprite(model->EquipIconTint);
    return picture != nullptr;
}

void ItemIcon::Release(engine::RawImage* composed) {
    if (composed) composed->SetTexture(nullptr);
    texture_ = nullptr;
}
