#pragma once

namespace engine {

class SceneObject;

// Prepares an object that will soon be shown. Draws its materials offscreen, one each frame: that compiles the shaders
// and uploads the textures, which would otherwise all happen in the first frame. `root` may be inactive; inactive
// objects below it are left out. Does nothing while GraphicsDevice::IsScreenWatched is false.
void DrawAhead(const SceneObject& root);

}  // namespace engine
