#include "physics/ball/BallCamShakes.h"

#include "core/TimeManager.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/Vazizo.h"
#include "physics/ball/BallPhysics.h"
#include "stage/camera/CameraManager.h"
#include "stage/camera/CameraShake.h"

DESCRIBE(BallCamShakes) {
    METHODS(OnHit);
}

static void Shake(float strength, float seconds) {
    CameraManager* camera = CameraManager::Instance();
    if (CameraShake* shake = camera ? camera->shake() : nullptr) shake->RandomShake(strength, 4, seconds);
}

void BallCamShakes::OnCreate() {
    physics_ = Get<BallPhysics>();
}

void BallCamShakes::OnHit(const BallHit& hit) {
    GameplayManager* match = GameplayManager::Get();
    if (!physics_->isPlayerBall && !(match && match->GetStateData().gameType == GameType::PenaltyKicks)) return;
    switch (hit.colliderType) {
        case ColliderType::Wall:
        case ColliderType::Pole:
        case ColliderType::Other:
            if (hit.lastShotData.strength >= 0.85f)
                Shake(0.165f, 0.35f);
            else
                Shake(0.14f, 0.3f);
            break;
        case ColliderType::Net:  // only its roof
            if (physics_->firstNetHit && hit.point.y > Vazizo::kGoalHeight - Vazizo::kBallRadius) Shake(0.14f, 0.3f);
            break;
        case ColliderType::Target:
            shakeStartTime_ = TimeManager::time() + 0.1f;
            break;
        default:
            break;
    }
}

void BallCamShakes::OnFrame() {
    float late = TimeManager::time() - shakeStartTime_;
    if (shakeStartTime_ < 0 || late <= 0) return;
    if (late < 1) Shake(engine::Random::Shared().Range(0.1f, 0.12f), 0.25f);
    shakeStartTime_ = -1;
}
