#pragma once

namespace engine {

// Fills a texture's smaller sizes, which it has room for, from its largest one, and leaves the device's state as it
// was. The device's own function does the same, but a software renderer compiles that anew in each run of the program.
void MakeMipmaps(unsigned texture, int width, int height, int count);

}  // namespace engine
