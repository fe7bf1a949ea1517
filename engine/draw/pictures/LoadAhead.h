#pragma once
#include <memory>

namespace engine {

class Texture;

// For a picture from a file that will soon be drawn: it is read beside the main thread, and the device gets one such
// picture a frame. Does nothing for one that the device has, or while nobody watches the screen.
void LoadAhead(const std::shared_ptr<Texture>& texture);

}  // namespace engine
