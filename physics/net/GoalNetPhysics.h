#pragma once
// The goal net as cloth: it catches balls, bulges and comes to rest.
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "physics/types.h"

class BallPhysics;

class GoalNetPhysics : public engine::Component {
public:
    using Hit = NetHit;

    std::vector<engine::Ref<BallPhysics>> balls;  // that can get caught
    bool IsInited() const { return inited_; }     // a while after it was shown first; it catches nothing before

    // Whether a ball touches the net within its step. The net gives way at once.
    bool SphereCast(const engine::Vector3& prevPos, float radius, const engine::Vector3& velocity, float ballTimestep,
                    Hit& hit, bool worksInactive = false);
    bool IsOnPositiveSide(int triangleIndex, const engine::Vector3& position);
    // Where the ball should be if it has slipped through, else its position.
    engine::Vector3 FixPenetrationError(int triangleIndex, bool firstCollWasPositiveSide,
                                        const engine::Vector3& position);

private:
    bool inited_ = false;
};
