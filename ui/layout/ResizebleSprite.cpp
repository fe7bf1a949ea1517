#include "ui/layout/ResizebleSprite.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Type.h"

DESCRIBE(ResizebleSprite) {
    FIELDS(scale, extra);
    METHODS(OnSizeChanged);
}

void ResizebleSprite::OnSizeChanged(const engine::Bounds& bounds) {
    auto* picture = Get<engine::SpriteRenderer>();
    if (!picture) return;
    const engine::Vector3 size = bounds.Size(), world = Owner().Scale();
    if (scale.x != 0) picture->size.x = extra.x + scale.x * size.x / world.x;
    if (scale.y != 0) picture->size.y = extra.y + scale.y * size.y / world.y;
}
