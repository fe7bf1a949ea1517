#include "ui/core/UINineSlice.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Type.h"
#include "ui/UIManager.h"

using engine::Clamp;
using engine::Sprite;

DESCRIBE(UINineSlice, engine::SpriteRenderer) {
    FIELDS(coreRect, width, height, pivot);
}

void UINineSlice::ApplyParameters() {
    if (sprite != cut_) source_ = sprite;
    if (!source_) return;
    auto cut = std::make_shared<Sprite>(*source_);
    cut->pivot = {width != 0 ? pivot.x / width : 0, height != 0 ? pivot.y / height : 0};
    if (coreRect.width > 0 && coreRect.height > 0) {
        const float columns = source_->uv.width * static_cast<float>(source_->texture->Width());
        const float rows = source_->uv.height * static_cast<float>(source_->texture->Height());
        const float x = source_->size.x / columns, y = source_->size.y / rows;  // units for each pixel
        cut->border = {Clamp(coreRect.x, 0.0f, columns) * x, Clamp(coreRect.y, 0.0f, rows) * y,
                       Clamp(columns - coreRect.Right(), 0.0f, columns) * x,
                       Clamp(rows - coreRect.Top(), 0.0f, rows) * y};
    }
    sprite = cut_ = cut;
    drawMode = engine::SpriteDrawMode::Sliced;
    size = {width, height};
    prevPivot_ = pivot;
}

bool UINineSlice::SizeHasNotChanged() const {
    return size == engine::Vector2(width, height) && pivot == prevPivot_;
}

void UINineSlice::UpdateSlices() {
    if (sprite && !SizeHasNotChanged()) ApplyParameters();
}

void UINineSlice::OnEnable() {
    if (UIManager* manager = UIManager::Get()) manager->AddNineSlice(this);
    UpdateSlices();
}

void UINineSlice::OnDisable() {
    if (UIManager* manager = UIManager::Get()) manager->RemoveNineSlice(this);
}

engine::Vector2 UINineSlice::SmallestSize() const {
    if (!sprite) return {};
    const engine::Vector4& border = sprite->border;
    return engine::Vector2(border.x + border.z, border.y + border.w) / unitsPerMetre;
}

engine::Bounds UINineSlice::WorldBounds() const {
    const engine::Rect area = LocalRect();
    return engine::Moved({area.Center(), area.Size() / 2}, Owner().WorldMatrix());
}
