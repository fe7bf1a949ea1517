#pragma once

namespace engine {

// Computes a texture's mipmaps, which must be allocated, from its largest size. Keeps the device's state.
// glGenerateMipmap does the same, but a software renderer compiles that anew in each run of the program.
void MakeMipmaps(unsigned texture, int width, int height, int count);

}  // namespace engine
