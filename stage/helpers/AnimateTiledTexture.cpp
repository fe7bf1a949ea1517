#include "stage/helpers/AnimateTiledTexture.h"

#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"

DESCRIBE(AnimateTiledTexture) {
    FIELDS(uvTieX, uvTieY, fps, textureName, mat);
}

void AnimateTiledTexture::OnStart() {
    if (auto* renderer = Get<engine::Renderer>(); renderer && !mat) mat = renderer->SharedMaterial();
    if (!mat || uvTieX < 1 || uvTieY < 1) SetEnabled(false);
}

void AnimateTiledTexture::OnFrame() {
    const int tiles = uvTieX * uvTieY;
    const int index = engine::ToInt(engine::Time::SinceSceneLoad() * fps) % tiles;
    if (std::exchange(lastIndex_, index) == index) return;
    const engine::Vector2 size(1 / static_cast<float>(uvTieX), 1 / static_cast<float>(uvTieY));
    const int column = nextTile_ % uvTieX, row = nextTile_ / uvTieX;
    mat->SetTiling(textureName, size, {static_cast<float>(column) * size.x, 1 - static_cast<float>(row) * size.y});
    nextTile_ = (nextTile_ + 1) % tiles;
}
