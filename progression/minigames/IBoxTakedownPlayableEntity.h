#pragma once
// The ball, as the boxes' mini-game uses it.
#include "engine/base/Math.h"

class IBoxTakedownPlayableEntity {
public:
    virtual void OnChallengeStarting() = 0;
    virtual void OnChallengeStart() = 0;
    virtual void OnChallengeEnded() = 0;
    virtual void OnShotStarting() = 0;
    virtual void OnShotEnded() = 0;
    virtual void OnBoxHit(const engine::Vector3& normal, bool isBaseBox, bool isFirstHit) = 0;

    virtual engine::Vector3 GetEntityPosition() const = 0;
    virtual engine::Vector3 GetPreviousEntityPosition() const = 0;
    virtual engine::Vector3 GetEntityVelocity() const = 0;
    virtual void ForceEntityPosition(const engine::Vector3& position) = 0;
    virtual void SetColliderActive(bool active) = 0;

protected:
    ~IBoxTakedownPlayableEntity() = default;
};
