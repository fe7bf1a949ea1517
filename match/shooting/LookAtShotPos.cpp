#include "match/shooting/LookAtShotPos.h"

#include "app/PlayerData.h"
#include "core/TimeManager.h"
#include "engine/animation/Animator.h"

using engine::Clamp;
using engine::Vector3;

DESCRIBE(LookAtShotPos) {
    METHODS(OnLook);
}

static constexpr float kWeight = 0.81f;
static constexpr int kGuardedLevel = 10;  // when the player is above this level, strikers show their aim later

void LookAtShotPos::SetShotPos(const Vector3& pos, bool isReset) {
    Vector3 inGoal = {Clamp(pos.x, -2.8548f, 2.8548f), Clamp(pos.y, 0.0f, 1.708f), Clamp(pos.z, -21.0f, -19.0f)};
    if (isReset) {
        shotPos_ = inGoal;
        lookAtTime_ = -1;
        return;
    }
    finalShotPos_ = inGoal;
    const PlayerData* player = PlayerData::Instance();
    lookAtTime_ = TimeManager::time() + (player && player->userData.Level() > kGuardedLevel ? 0.25f : 0);
}

void LookAtShotPos::RequestReset() {
    shotPos_ = {};
    lookAtTime_ = -1;
}

void LookAtShotPos::OnLook() {
    if (!IsEnabled() || shotPos_ == Vector3()) return;
    Vector3 point = lookAtTime_ > 0 && TimeManager::time() >= lookAtTime_ ? finalShotPos_ : shotPos_;
    if (reversed) point.x = -point.x;
    Get<engine::Animator>()->LookAt(point, kWeight);
}
