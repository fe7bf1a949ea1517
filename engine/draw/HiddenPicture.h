#pragma once
// The picture behind a loading screen. What is drawn for the first time takes long: shaders are compiled, models and
// pictures go to the device. Behind a cover each frame draws only a little of it, so that the cover goes on moving.
#include <cstdint>

namespace engine {

class HiddenPicture {
public:
    void Hide();  // by the cover, in each frame in which nothing else can be seen
    // Ask in each frame before the cover goes: once the picture has been drawn whole since the first question, the
    // answer is true. It always is while nobody watches the screen, and in the window of a driven run.
    bool IsWhole();

    static bool MayGoOn();  // for a camera that draws on the screen: false leaves the rest for the next frame

private:
    int64_t askedIn_ = -1;  // frame
};

}  // namespace engine
