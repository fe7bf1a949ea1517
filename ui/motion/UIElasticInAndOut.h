#pragma once
// Slides a rectangle between its place and one outside. Stands still while the game is paused.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/Routine.h"

namespace engine {
class RectTransform;
}

class UIElasticInAndOut : public engine::Component {
public:
    bool movementOut = false;  // which way the next start goes
    bool outThenIn = false;    // comes back by itself, after a moment
    bool disableOnEnd = false;
    engine::Ref<engine::RectTransform> transformToMove;
    engine::Vector2 outPosition, startPosition;  // anchored positions; startPosition is its own place
    float elasticAnimationTime = 0.3f;           // seconds, one way
    engine::Event<> OnOutAnimationEndListeners;

    void Initialize();
    void StartAnimation();
    void StopAnimation();  // back in its place at once
    void ResetPosition(bool toOut);

    void OnDisable() override;

private:
    engine::Routine MoveIn();
    engine::Routine MoveOut();
    engine::Routine Slide(engine::Vector2 from, engine::Vector2 to);

    engine::Vector2 initialPosition_;
    bool animating_ = false, initialized_ = false;
};
