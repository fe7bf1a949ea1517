#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/gpu/Batch2D.h"
#include "engine/draw/gpu/RenderPass.h"
#include "engine/draw/Material.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"

namespace engine {

DESCRIBE(SpriteRenderer, Renderer) {
    FIELDS(sprite, color, drawMode, size, unitsPerMetre);
}

Rect SpriteRenderer::Place() const {
    if (!sprite) return {};
    Vector2 side = drawMode == SpriteDrawMode::Simple ? sprite->size / unitsPerMetre : size;
    return {-sprite->pivot.x * side.x, -sprite->pivot.y * side.y, side.x, side.y};
}

Bounds SpriteRenderer::WorldBounds() const {
    Rect place = Place();
    return Moved({place.Center(), place.Size() / 2}, Owner().WorldMatrix());
}

void SpriteRenderer::Draw(RenderPass& pass, int) {
    shape_.Clear();
    Rect place = Place();
    float scale = 1 / unitsPerMetre;
    if (drawMode == SpriteDrawMode::Simple)
        shape_.AddSprite(*sprite, place, color);
    else if (drawMode == SpriteDrawMode::Sliced)
        shape_.AddSliced(*sprite, place, color, true, scale);
    else
        shape_.AddTiled(*sprite, place, color, scale);
    pass.Shapes().Draw(shape_, sprite->texture, Owner().WorldMatrix(), {}, SharedMaterial());
}

}  // namespace engine
