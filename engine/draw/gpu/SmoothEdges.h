#pragma once
// Anti-aliasing for a camera: it draws into a temporary texture first.
#include <functional>

namespace engine {

class RenderTexture;

// `draw` must draw into the current target. `fills`: the result replaces the whole `picture`. Otherwise it is blended
// over the picture; what `draw` draws then ignores the picture's depths, and can't multiply its colours.
void DrawWithSmoothEdges(RenderTexture& picture, bool fills, const std::function<void()>& draw);

}  // namespace engine
