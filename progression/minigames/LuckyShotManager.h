#pragma once
// The lucky shot: one kick at a target, now and then for free.
#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"
#include "physics/types.h"
#include "protocol/forward.h"
#include "stage/weather/types.h"

enum class BagCategory;

class BallPhysics;
class UILuckyShotIngame;
struct LuckyShotData;
struct PrizeData;

class LuckyShotManager : public engine::Component {
public:
    static inline engine::PerRun<int> LS_UNLOCK_LEVEL{3};  // of the player

    // What the server tells.
    void SetConfigurationData(const vazizo::lucky_shot* status);  // with each session; it may have none
    void OnNewData(const vazizo::lucky_shot& status);
    void OnResultResponse(const vazizo::minigame_response& response);

    static LuckyShotManager* Instance();  // or none
    void OnLuckyShotPurchaseSuccessful();
    static inline engine::PerRun<bool> MainMoreComplexFlow{true};  // the extra button offers free plays
    static inline engine::PerRun<bool> ChallengeOnGoing;
    bool FreeShotAvailable() const;
    float GetRemainingTime() const;  // seconds until the next free shot
    void Setup();
    void QuitLuckyShot(bool goToMenu, bool keepGameplay);

    // ==== The shot, as the match and its ball see it

    static LuckyShotManager* Running() { return *ChallengeOnGoing ? Instance() : nullptr; }  // or none
    std::shared_ptr<const LuckyShotData> currentLuckyShotData;
    engine::Ref<UILuckyShotIngame> LuckyShotIngamePageRef;

    bool CanChangeWeather() const;
    WeatherType CurrentWeather() const;
    void SetWeather(WeatherType weather);

    engine::Vector3 WindDir;
    float WindAcceleration = 0;
    bool isFastShot = false;
    ShotData ShotWithOffset, ShotWithForce;  // with the wind in its aim, and without
    void SetInitialVelocityWithOffset(const engine::Vector3& velocity);
    void SetInitialVelocityWithoutOffset(const engine::Vector3& velocity);

    bool ShotOnGoing = false, HitGround = false, HitPole = false, alreadyCollided = false;
    void OnShotStart(const engine::Vector3& startPosition);
    // Where the wind takes the ball in this step; nothing: it flies by itself.
    std::optional<engine::Vector3> GetNewPosition(bool stopEffectEnable, const engine::Vector3& gravity, float timestep,
                                                  engine::Vector3& constAccel, engine::Vector3& velocity,
                                                  float flyingTime, float shotTime, float shotDuration,
                                                  const BallHit& lastHit);
    void OnBallMoved(BallPhysics& ball);
    bool GetCameraRotation(engine::SceneObject& camTransform);  // may turn it; whether it goes on moving
    void OnShotEnded();
    void SetTutorialSeen();  // the lesson about the wind
    void OnPrizesCollected(bool isBag, BagCategory category);

    // ==== For its popup and the menus
    engine::Event<> OnLuckyShotStatusUpdate;
    bool AreTherePrizesAvailable() const;
    const PrizeData* GetPrizeData(int prizeIndex, bool previousPrize) const;  // or none
    bool HasPreviousPrizeConfigurationId() const;
    void OnFlipAnimationSeen();
    void OnEnterChallenge();
};
