#pragma once
// How a camera's picture gets edges without steps: it is drawn on a draft first.
#include <functional>

namespace engine {

class RenderTexture;

// `draw` draws into the current target. `fills`: it leaves nothing to be seen of what `picture` has shown; otherwise
// it is laid over that, and so cannot multiply it or hide behind its depths.
void DrawWithSmoothEdges(RenderTexture& picture, bool fills, const std::function<void()>& draw);

}  // namespace engine
