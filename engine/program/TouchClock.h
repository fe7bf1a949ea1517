#pragma once

namespace engine {

// When fingers did what a frame reads of them: the library tells only when it was read. But a screen reports a finger
// evenly while it moves. So a move that begins within a frame fills the frame's end, and one that ends its beginning.
class TouchClock {
public:
    void BeginFrame();  // before the frame's events are read
    double Next();      // when the next report was made, in seconds

private:
    double now_ = 0, time_ = 0;       // of the frame, and of the last report
    double pause_ = 0;                // between two reports of this frame
    double screenPause_ = 1.0 / 120;  // the same in the last frame through which a finger moved
    bool isMoving_ = false;
};

}  // namespace engine
