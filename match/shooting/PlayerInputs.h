#pragma once
// The player's swipe: turns the finger's movement into the TouchData from which a shot is computed.
#include <array>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class SwipeTrail;
namespace engine {
struct Touch;
}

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

    engine::Ref<SwipeTrail> trail;  // set by the scene; or nullptr

    bool inputsEnabled = false;
    bool isTouchingUI = false;  // a control of the in-match page is held, so no swipe begins
    bool isTouching = false;
    TouchData lastTouch;
    engine::Event<TouchState, bool> touchEvent;    // the bool: whether it counts as a swipe
    engine::Event<TouchState, bool> touchHandler;  // the same, but its listeners are kept from match to match

    bool IsBlocked() const;  // no swipe would be taken now
    void EnableInputs();
    void DisableInputs();
    void ResetInputs();  // also clears the drawn trail
    void RemoveAllEvents() { touchEvent.Clear(); }

    // The steps of a swipe. OnFrame() calls them as the finger moves; they can also be called directly.
    bool startTouch(engine::Vector2 position);                        // false when refused: too high on the screen
    void updateTouch(engine::Vector2 position, float forcedDt = -1);  // seconds since the last point; -1: measured
    void endTouch(engine::Vector2 position);
    bool ShouldEndTouch() const;  // it has gone on for too long

    float GetCurrentTouchSpeed() const;
    float GetCurrentTouchLength() const { return length_; }

    void OnFrame() override;

private:
    struct TouchSample {  // one move of the finger, in units
        engine::Vector2 fromStart;
        float speed;  // upwards and sideways
        float dt;
    };
    void Forget();
    void Follow(const engine::Touch& touch, bool ended);
    void Tell(TouchState state, bool good);
    void AddSample(engine::Vector2 position, engine::Vector2 fromStart, float dt);
    float Bend(engine::Vector2 end) const;
    void EndFast(engine::Vector2 end);
    void EndSlow(engine::Vector2 end);
    void Finish(bool good);

    int finger_ = -1;                          // the finger that swipes; -1: none
    engine::Vector2 start_, previous_;         // pixels
    double startTime_ = 0, previousTime_ = 0;  // SwipeClock() at the first and at the latest movement
    float rested_ = 0;                         // seconds since the last point
    float length_ = 0;                         // the farthest from the start so far
    bool hasMoved_ = false;
    std::array<TouchSample, 64> samples_;
    int sampleCount_ = 0, fastCount_ = 0;
    float speedSum_ = 0;
};
