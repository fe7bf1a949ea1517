#pragma once
// An event's ticket that tumbles out of a bag and comes to rest. A tap throws it towards its counter.
#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class ClipPlayer;
class Rigidbody;
class SpriteRenderer;
}  // namespace engine

class SpecialEventTicketItem : public engine::Component {
public:
    // Set by the template
    engine::Ref<engine::Rigidbody> rigid;
    engine::Ref<engine::ClipPlayer> effectAnim, ticketAnim;
    engine::Ref<engine::SpriteRenderer> ticket, ticketBack;

    std::function<void()> onAnimationFinish;  // once, near the end of the throw
    bool canHide = false;                     // false only while it rests; the tap sets it
    bool finished = false;
    engine::Vector3 dir;  // of the throw

    void InitPos(engine::SceneObject* dest, const engine::Vector3& startDir);
    void OnShow();
    void OnTicketClick();

private:
    engine::Routine Fly();
    engine::Routine Arrive();
    engine::Routine Rest();
    engine::Routine Throw();
    void Tumble() const;
    void Approach(const engine::Vector3& point, float share) const;

    engine::Ref<engine::SceneObject> destination_;
    engine::Vector3 firstPos_;
};
