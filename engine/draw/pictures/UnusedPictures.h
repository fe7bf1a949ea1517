#pragma once

namespace engine {

void FreeUnusedPictures();  // the textures that were cut out of a page for materials, and that none has any more
void ReturnFreeMemory();    // to the system

}  // namespace engine
