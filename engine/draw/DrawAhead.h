#pragma once

namespace engine {

class SceneObject;

// For what will soon be shown: one material a frame is drawn where nobody sees it. That compiles its shader and hands
// its textures to the device, which would otherwise all happen in the first frame. `root` may be inactive; what is
// switched off below it is left out. Does nothing while nobody watches the screen.
void DrawAhead(const SceneObject& root);

}  // namespace engine
