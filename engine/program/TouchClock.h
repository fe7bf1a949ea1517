#pragma once

namespace engine {

// Estimates when fingers did what a frame reads of them, as the library tells only when it was read. A screen reports a
// moving finger at even intervals. So the reports of a finger that began to move within the frame lie at its end, those
// of one that lifted at its beginning, and all others fill it.
class TouchClock {
public:
    void BeginFrame();  // before the frame's events are read
    double Next();      // when the next report was made, in seconds

private:
    double now_ = 0, time_ = 0;          // of the frame, and of the last report
    double interval_ = 0;                // between two reports of this frame
    double screenInterval_ = 1.0 / 120;  // the same in the last frame through which a finger moved
    bool isMoving_ = false;
};

}  // namespace engine
