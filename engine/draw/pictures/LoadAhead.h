#pragma once
#include <memory>

namespace engine {

class Texture;

// Loads a texture from a file before it is first drawn: a worker reads it, and one such texture a frame is uploaded.
// Does nothing if the device has it already, or while GraphicsDevice::IsScreenWatched is false.
void LoadAhead(const std::shared_ptr<Texture>& texture);

}  // namespace engine
