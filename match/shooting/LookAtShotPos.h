#pragma once
// Turns a striker's head to where he means to shoot. On the object of his animator.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class LookAtShotPos : public engine::Component {
public:
    bool reversed = false;  // to the other side

    void SetShotPos(const engine::Vector3& pos, bool isReset);  // at once when it is a reset
    void RequestReset();
    void OnLook();  // the animator asks

private:
    engine::Vector3 shotPos_;       // zero: he looks straight ahead
    engine::Vector3 finalShotPos_;  // where he looks from
    double lookAtTime_ = -1;        // this game time on
};
