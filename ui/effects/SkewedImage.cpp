#include "ui/effects/SkewedImage.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"

DESCRIBE(SkewedImage, engine::UIImage) {
    FIELDS(skewX, skewY);
}

void SkewedImage::OnPopulateMesh(engine::Geometry2D& mesh) {
    const engine::Rect area = OwnRect().LocalRect();
    const engine::Rect uv = ShownSprite() ? ShownSprite()->uv : engine::Rect{0, 0, 1, 1};
    const uint32_t color = GetColor().Bytes();
    mesh.AddQuad({{area.x - skewX, area.y - skewY}, {uv.x, uv.y}, color},
                 {{area.x + skewX, area.Top() - skewY}, {uv.x, uv.Top()}, color},
                 {{area.Right() + skewX, area.Top() + skewY}, {uv.Right(), uv.Top()}, color},
                 {{area.Right() - skewX, area.y + skewY}, {uv.Right(), uv.y}, color});
}
