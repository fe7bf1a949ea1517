#pragma once
// An event's ticket that comes out of a bag, and is thrown to its counter by a tap.
#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class SpecialEventTicketItem : public engine::Component {
public:
    std::function<void()> onAnimationFinish;
    bool canHide = false;  // false while it rests
    bool finished = false;
    engine::Vector3 dir;  // of the throw

    void InitPos(engine::SceneObject* dest, const engine::Vector3& startDir);
    void OnShow();
    void OnTicketClick();
};
