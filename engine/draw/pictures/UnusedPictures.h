#pragma once
// Gives back the memory of pictures that nothing shows any more.

namespace engine {

void FreeUnusedPictures();  // the textures that were cut out of a page for materials, and that none has any more
void ReturnFreeMemory();    // to the system

}  // namespace engine
