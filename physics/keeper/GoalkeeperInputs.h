#pragma once
// The swipe of a player who keeps goal: one flick of one finger, cut off as soon as its direction is known.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

namespace engine {
class TrailRenderer;
}

class GoalkeeperInputs : public engine::Component {
public:
    enum class TouchState { Start, Exec, End };
    // A finished swipe.
    struct TouchData {
        engine::Vector2 startPostion, endPosition;  // pixels
        float duration = 0;                         // real seconds
        float length = 0;                           // units, see InputUtils
        float allowance = 0;                        // seconds by which it may be too early or late
    };
    static constexpr float kTouchMaxDuration = 0.08f;

    // Set by the scene.
    bool showTrail = true;
    engine::Ref<engine::TrailRenderer> touchTrail;  // its parent has the camera that draws it

    bool inputsEnabled = false;
    bool startedSwipe = false;
    TouchData lastTouch;
    engine::Event<TouchState, bool> touchEvent;

    void EnableInputs();
    void DisableInputs();
    void ResetInputs();  // clears the drawn trail
    void RemoveAllEvents() { touchEvent.Clear(); }

    // The steps of a swipe. OnFrame() calls them as the finger moves; they can also be called directly.
    void startTouch(engine::Vector2 point);
    void updateTouch(engine::Vector2 point);
    void endTouch(engine::Vector2 point);

    void OnFrame() override;

private:
    bool IsBlocked() const;
    void BeginAt(engine::Vector2 point);
    bool HasTrail() const { return showTrail && touchTrail; }
    void MoveTrail(engine::Vector2 point, float depth);
    engine::Routine FadeTrail();

    int lastTouchId_ = -1;            // the finger that swipes; -1: none
    engine::Vector2 lastTouchStart_;  // pixels
    float lastTouchLength_ = 0;       // the farthest from there so far
    double touchStartTime_ = 0;       // real time
};
