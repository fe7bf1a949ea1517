#pragma once
// Fingers, the pointer and keys, as they are in this frame. Points are pixels of the screen from its lower left corner.
// The mouse is finger 0 as well as the pointer; a resting finger is reported in every frame.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
    int finger = 0;
    Vector2 position;
    Vector2 delta;  // since the previous frame
    TouchPhase phase = TouchPhase::Began;

    // Its positions since the last frame, one for each 60th of a second. Empty if its events came without times.
    struct Step {
        Vector2 position;
        float seconds;
    };
    std::vector<Step> steps;
    double time = kUnknown;  // of its last event
    static constexpr double kUnknown = -1;
    // This frame's length in seconds. In the frame after a press, the length of the longer of these two frames, as it
    // has the moves of both.
    float frame = 0;

    // The moves from which to measure the finger's speed: usually its position, with `whole` as the seconds. A long
    // frame may contain a whole flick, and gives those of `steps`. A release isn't a move, so there may be none.
    std::vector<Step> Moves(float whole = 0) const;
};

enum class Key { Back, Enter, Delete, Backspace, Left, Right, Home, End };

class Input {
public:
    static const std::vector<Touch>& Touches() { return touches_; }
    static const Touch* FindTouch(int finger);

    // The first finger or the mouse, also while nothing is pressed.
    static Vector2 PointerPosition() { return pointer_; }
    static bool PointerIsHeld() { return held_; }
    static bool PointerWentDown() { return wentDown_; }
    static bool PointerWentUp() { return wentUp_; }  // not if the press was cancelled
    static bool PointerHovers() { return hovers_; }  // a mouse has moved since the last touch ended
    static float Wheel() { return wheel_; }          // notches, away from the player is positive
    static int WheelNotches() { return notches_; }   // whole notches; the small turns of a touchpad are added up

    static bool WentDown(Key key);
    static const std::string& TypedText() { return typed_; }  // in this frame
    static bool DeveloperKeyWentDown(char letter);            // never in release builds

    // Called by the window, the driver and tests; takes effect in the next frame. Times are seconds of any clock.
    static void Press(int finger, Vector2 position, double time = Touch::kUnknown);
    static void Move(int finger, Vector2 position, double time = Touch::kUnknown);
    static void Release(int finger, Vector2 position, double time = Touch::kUnknown);
    static void Cancel(int finger);
    static void MovePointer(Vector2 position);  // a mouse without a pressed button
    static void TurnWheel(float notches);
    static void PressKey(Key key);
    static void TypeText(std::string_view text);
    static void PressDeveloperKey(char letter);
    static void Clear();

private:
    static void BeginFrame();
    static inline std::vector<Touch> touches_;
    static inline Vector2 pointer_;
    static inline bool held_ = false, wentDown_ = false, wentUp_ = false, hovers_ = false;
    static inline float wheel_ = 0, partOfNotch_ = 0;
    static inline int notches_ = 0;
    static inline std::vector<Key> keys_;
    static inline std::string typed_, developerKeys_;
    friend struct InputStep;
};

}  // namespace engine
