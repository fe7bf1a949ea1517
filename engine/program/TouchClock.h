#pragma once

namespace engine {

// Estimates the times of touch events, as SDL only tells when they were read. A touch screen reports a moving finger at
// even intervals. So if no finger moved in the frame before, the reports are placed at the frame's end; if one did and
// was lifted, at the frame's beginning; otherwise they fill the frame.
class TouchClock {
public:
    void BeginFrame();  // before the frame's events are read
    double Next();      // when the next report was made, in seconds

private:
    double now_ = 0, time_ = 0;          // of the frame, and of the last report
    double interval_ = 0;                // between two reports of this frame
    double screenInterval_ = 1.0 / 120;  // the same, while a finger moves all the time
    bool isMoving_ = false;              // a finger moved in this frame, and none was lifted
};

}  // namespace engine
