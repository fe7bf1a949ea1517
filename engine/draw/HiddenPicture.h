#pragma once
// Draws the scene behind a loading screen or another cover bit by bit, so that the cover keeps moving. Drawing
// something for the first time is slow: shaders are compiled, meshes and textures uploaded.
#include <cstdint>

namespace engine {

class HiddenPicture {
public:
    void Hide();  // the cover calls it in each frame in which it hides everything else
    // Call it in each frame before the cover goes. True once the whole scene has been drawn since the first call, and
    // always in the window of a driven run or while the screen isn't watched.
    bool IsWhole();

    static bool MayGoOn();  // cameras that draw to the screen ask this; false: leave the rest for the next frame

private:
    int64_t askedIn_ = -1;  // frame
};

}  // namespace engine
