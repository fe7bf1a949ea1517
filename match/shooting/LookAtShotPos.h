#pragma once
// Turns a striker's head towards his aim. On the object of his animator.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class LookAtShotPos : public engine::Component {
public:
    bool reversed = false;  // he looks to the other side

    void SetShotPos(const engine::Vector3& pos, bool isReset);  // at once when it is a reset
    void RequestReset();
    void OnLook();  // called by the animator

private:
    engine::Vector3 shotPos_;       // zero: he looks straight ahead
    engine::Vector3 finalShotPos_;  // where he looks once `lookAtTime_` has come
    double lookAtTime_ = -1;        // game time; -1: never
};
