#pragma once
// Draws one texture into another.
#include <memory>

#include "engine/base/Math.h"

namespace engine {

class Material;
class RenderTexture;
class Texture;

// `source`, a part of the texture in its own coordinates, fills `destination`, a part of the target given in shares of
// its size from the TOP left. The target keeps the rest. The texture reaches the material as _MainTex; without a
// material it replaces what was there.
void Blit(RenderTexture& target, const std::shared_ptr<Texture>& texture, const Rect& destination, const Rect& source,
          const Material* material = nullptr);
void Blit(RenderTexture& target, const std::shared_ptr<Texture>& texture, const Material* material = nullptr);

}  // namespace engine
