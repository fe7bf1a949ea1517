// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "progression/minigames/LuckyShotManager.h"

MISSING auto LuckyShotManager::AreTherePrizesAvailable() const -> bool { return {}; }
MISSING auto LuckyShotManager::CanChangeWeather() const -> bool { return {}; }
MISSING auto LuckyShotManager::CurrentWeather() const -> WeatherType { return {}; }
MISSING auto LuckyShotManager::FreeShotAvailable() const -> bool { return {}; }
MISSING auto LuckyShotManager::GetCameraRotation(engine::SceneObject& camTransform) -> bool { return {}; }
MISSING auto LuckyShotManager::GetNewPosition(bool stopEffectEnable, const engine::Vector3& gravity, float timestep, engine::Vector3& constAccel, engine::Vector3& velocity, float flyingTime, float shotTime, float shotDuration, const BallHit& lastHit) -> std::optional<engine::Vector3> { return {}; }
MISSING auto LuckyShotManager::GetPrizeData(int prizeIndex, bool previousPrize) const -> const PrizeData* { return {}; }
MISSING auto LuckyShotManager::GetRemainingTime() const -> float { return {}; }
MISSING auto LuckyShotManager::HasPreviousPrizeConfigurationId() const -> bool { return {}; }
MISSING auto LuckyShotManager::Instance() -> LuckyShotManager* { return {}; }
MISSING auto LuckyShotManager::OnBallMoved(BallPhysics& ball) -> void {}
MISSING auto LuckyShotManager::OnEnterChallenge() -> void {}
MISSING auto LuckyShotManager::OnFlipAnimationSeen() -> void {}
MISSING auto LuckyShotManager::OnLuckyShotPurchaseSuccessful() -> void {}
MISSING auto LuckyShotManager::OnNewData(const vazizo::lucky_shot& status) -> void {}
MISSING auto LuckyShotManager::OnPrizesCollected(bool isBag, BagCategory category) -> void {}
MISSING auto LuckyShotManager::OnResultResponse(const vazizo::minigame_response& response) -> void {}
MISSING auto LuckyShotManager::OnShotEnded() -> void {}
MISSING auto LuckyShotManager::OnShotStart(const engine::Vector3& startPosition) -> void {}
MISSING auto LuckyShotManager::QuitLuckyShot(bool goToMenu, bool keepGameplay) -> void {}
MISSING auto LuckyShotManager::SetConfigurationData(const vazizo::lucky_shot* status) -> void {}
MISSING auto LuckyShotManager::SetInitialVelocityWithOffset(const engine::Vector3& velocity) -> void {}
MISSING auto LuckyShotManager::SetInitialVelocityWithoutOffset(const engine::Vector3& velocity) -> void {}
MISSING auto LuckyShotManager::SetTutorialSeen() -> void {}
MISSING auto LuckyShotManager::SetWeather(WeatherType weather) -> void {}
MISSING auto LuckyShotManager::Setup() -> void {}
