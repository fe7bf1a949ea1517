#pragma once
// The player's swipe: from the finger on the screen to the one record that a shot is made of.
#include <array>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

namespace engine {
class Camera;
class LineRenderer;
class TrailRenderer;
}  // namespace engine
class GhostLineRenderer;

class PlayerInputs : public engine::Component {
public:
    enum class TouchState { Start, Exec, End };
    // A finished swipe.
    struct TouchData {
        engine::Vector2 startPostion, endPosition;  // pixels
        float duration = 0;                         // seconds of real movement
        float length = 0;                           // units, see InputUtils
        float speed = 0;
        float lateralInput = 0;  // how much and to which side its path bends; 0 for slow ones
    };

    bool inputsEnabled = false;
    bool isTouchingUI = false;  // a control of the in-match page is held: nothing starts
    bool isTouching = false;
    TouchData lastTouch;
    engine::Event<TouchState, bool> touchEvent;  // with whether it counts as a swipe

    void EnableInputs();
    void DisableInputs();
    void ResetInputs();  // also clears what is drawn
    void RemoveAllEvents() { touchEvent.Clear(); }

    // The swipe by hand; Polling does the same with the finger.
    bool startTouch(engine::Vector2 position);                        // false when refused: too high on the screen
    void updateTouch(engine::Vector2 position, float forcedDt = -1);  // seconds since the last point, or measured
    void endTouch(engine::Vector2 position);
    bool ShouldEndTouch() const;

    float GetCurrentTouchSpeed() const;
    float GetCurrentTouchLength() const;
};
