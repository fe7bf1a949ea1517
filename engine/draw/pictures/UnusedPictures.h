#pragma once
// Frees the memory of pictures that are no longer shown.

namespace engine {

void FreeUnusedPictures();  // the CutPictures that nothing uses any more
void ReturnFreeMemory();    // returns freed memory to the system

}  // namespace engine
