#include "engine/ui/UIImage.h"

#include <algorithm>
#include <utility>

#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE_AS("Image", UIImage, Graphic) {
    type.Field("sprite", &Self::GetSprite, &Self::SetSprite);
    type.Field("type", &Self::GetType, &Self::SetType);
    PROPERTIES(PreserveAspect, TileScale, FillMethod, FillOrigin, FillClockwise, FillAmount);
}

void UIImage::SetSprite(std::shared_ptr<const Sprite> sprite) {
    if (sprite == sprite_) return;
    sprite_ = std::move(sprite);
    SetDirty();
    Layout::MarkDirty(Owner());
}

void UIImage::SetOverrideSprite(std::shared_ptr<const Sprite> sprite) {
    if (sprite == override_) return;
    override_ = std::move(sprite);
    SetDirty();
}

void UIImage::SetNativeSize() {
    if (!sprite_) return;
    OwnRect().SetWidth(sprite_->size.x);
    OwnRect().SetHeight(sprite_->size.y);
}

std::shared_ptr<Texture> UIImage::MainTexture() {
    return ShownSprite() ? ShownSprite()->texture : nullptr;
}

LayoutWish UIImage::Wish(Axis axis) {
    if (!sprite_) return {};
    const Vector4& border = sprite_->border;
    float borders = axis == Axis::Horizontal ? border.x + border.z : border.y + border.w;
    return {type_ == ImageType::Sliced ? borders : 0, Along(sprite_->size, axis), -1};
}

void UIImage::OnPopulateMesh(Geometry2D& mesh) {
    Rect rect = OwnRect().LocalRect();
    const Sprite* sprite = ShownSprite().get();
    if (!sprite) {
        static const Sprite plain;
        return type_ == ImageType::Filled ? mesh.AddFilled(plain, rect, GetColor(), fill_)
                                          : mesh.AddRect(rect, GetColor());
    }
    if (preserveAspect_ && type_ != ImageType::Tiled && sprite->size.x * sprite->size.y > 0) {
        float scale = std::min(rect.width / sprite->size.x, rect.height / sprite->size.y);
        Vector2 size = sprite->size * scale, center = rect.Center();
        rect = {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    }
    switch (type_) {
        case ImageType::Simple:
            return mesh.AddSprite(*sprite, rect, GetColor());
        case ImageType::Sliced:
            return mesh.AddSliced(*sprite, rect, GetColor());
        case ImageType::Tiled:
            return mesh.AddTiled(*sprite, rect, GetColor(), tileScale_);
        case ImageType::Filled:
            return mesh.AddFilled(*sprite, rect, GetColor(), fill_);
    }
}

}  // namespace engine
