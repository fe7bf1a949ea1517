#include "match/GameplayManager.h"

#include "engine/draw/Material.h"
#include "engine/scene/Time.h"
#include "physics/ball/BallPhysics.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"

static const auto type = engine::Describe<GameplayManager>("GameplayManager")
                             .Field("fieldCenter", &GameplayManager::fieldCenter)
                             .Field("goalCenter", &GameplayManager::goalCenter)
                             .Field("goal", &GameplayManager::goal)
                             .Field("goalKeeperModeMats", &GameplayManager::goalKeeperModeMats)
                             .Field("shooterModeMats", &GameplayManager::shooterModeMats)
                             .Field("net", &GameplayManager::net)
                             .Field("player", &GameplayManager::player)
                             .Field("otherPlayer", &GameplayManager::otherPlayer)
                             .Field("mainCamera", &GameplayManager::mainCamera)
                             .Field("lightManager", &GameplayManager::lightManager)
                             .Field("fireRing", &GameplayManager::fireRing)
                             .Field("playerBalls", &GameplayManager::playerBalls)
                             .Field("opponentBalls", &GameplayManager::opponentBalls)
                             .Field("disableObjectsInGame", &GameplayManager::disableObjectsInGame);

float GameplayManager::GetMatchTime() {
    int frame = engine::Time::FrameCount();
    if (frame != timeFrame_ || stateData_.matchTimeOffset != timeOffset_) {
        timeFrame_ = frame;
        timeOffset_ = stateData_.matchTimeOffset;
        time_ = static_cast<float>(stateData_.matchTime.ElapsedMilliseconds() * 0.001) + timeOffset_;
    }
    return time_;
}

void GameplayManager::PauseMatchTime() {
    stateData_.matchTime.Stop();
}

void GameplayManager::UnPauseMatchTime() {
    if (!stateData_.matchTime.IsRunning()) stateData_.matchTime.Start();
}
