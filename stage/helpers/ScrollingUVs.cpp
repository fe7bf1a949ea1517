#include "stage/helpers/ScrollingUVs.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(ScrollingUVs) {
    FIELDS(materialIndex, textureName, uvAnimationRate, autoRewind, minUV, maxUV, uvJumpRate, jumpForX, jumpForY);
}

void ScrollingUVs::Scroll(float engine::Vector2::* axis, bool jumps) {
    float& offset = uvOffset_.*axis;
    float& direction = direction_.*axis;
    offset += direction * uvAnimationRate.*axis * engine::Time::Delta();
    if (!autoRewind || (direction > 0 ? offset < maxUV.*axis : offset > minUV.*axis)) return;
    direction = -direction;
    if (jumps) uvOffset_ += uvJumpRate;
}

void ScrollingUVs::OnFrame() {
    Scroll(&engine::Vector2::x, jumpForX);
    Scroll(&engine::Vector2::y, jumpForY);
    auto* renderer = Get<engine::Renderer>();
    if (!renderer || !renderer->IsEnabled()) return;
    if (auto material = renderer->OwnMaterial(materialIndex))
        material->SetTiling(textureName, material->TextureScale(textureName), uvOffset_);
}
