#include "physics/ball/BallEffects.h"

#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "physics/ball/BallPhysics.h"
#include "stage/weather/WeatherManager.h"

DESCRIBE(BallEffects) {
    FIELDS(collideEffect, collideEffectThunder, collideEffectGold, landingEffect, netEffect, ballCollisionEffect);
    METHODS(OnHit);
}

void BallEffects::OnCreate() {
    physics_ = Get<BallPhysics>();
    for (engine::SceneObject* effect : {collideEffect.Get(), collideEffectThunder.Get(), collideEffectGold.Get(),
                                        landingEffect.Get(), netEffect.Get(), ballCollisionEffect.Get()})
        if (effect) effect->SetParent(Owner().Parent());
}

engine::SceneObject* BallEffects::EffectOf(const BallHit& hit) const {
    GameplayManager* manager = GameplayManager::Get();
    const StateData* match = manager ? &manager->GetStateData() : nullptr;
    switch (hit.colliderType) {
        case ColliderType::Ground:
            return Dot(hit.relativeVelocity, hit.normal) < -2 && hit.point.y < 0.25f ? landingEffect : nullptr;
        case ColliderType::Net:
            return physics_->firstNetHit ? netEffect : nullptr;
        case ColliderType::Target:
            if (match && match->gameType == GameType::PenaltyKicks) return nullptr;
            return hit.thunderBonus ? collideEffectThunder : hit.goldBonus ? collideEffectGold : nullptr;
        case ColliderType::NoFeedback:
            return nullptr;
        default:
            return match && match->gameType == GameType::Targets && match->miniGameType == MiniGameType::Goalkeeper
                       ? collideEffect
                       : nullptr;
    }
}

void BallEffects::OnHit(const BallHit& hit) {
    engine::SceneObject* effect = EffectOf(hit);
    if (!effect) return;
    effect->SetPosition(hit.point);
    effect->SetActive(false);
    effect->SetActive(true);
}

engine::Routine BallEffects::OnShot(float delay) {
    const WeatherManager* weather = WeatherManager::Instance();
    const bool rains = weather && weather->GetWeatherType() == WeatherType::Rain;
    if (!rains || !physics_->isPlayerBall || !ballCollisionEffect) co_return;
    ballCollisionEffect->SetActive(false);
    if (delay > 0) co_await engine::Seconds(delay);
    ballCollisionEffect->SetPosition(Owner().Position());
    if (physics_->shots) ballCollisionEffect->SetRotation(physics_->shots->striker->Rotation());
    ballCollisionEffect->Rotate({-30, 0, 0});
    ballCollisionEffect->SetActive(true);
}
