#pragma once
// The lucky shot: one kick in the wind at a paper target, with a prize for each ring. From time to time a kick is free.
// Sources: LuckyShotManager (status, prizes, weather), _Challenge (from the set-up to the return to the menus),
// _Flight.
#include <memory>
#include <optional>
#include <vector>

#include "core/Manager.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"
#include "progression/minigames/CircleData.h"
#include "protocol/forward.h"
#include "stage/weather/types.h"

enum class BagCategory;

class BallPhysics;
class GhostLineRenderer;
class LuckyShotTarget;
class UILuckyShotIngame;
struct LuckyShotData;
struct LuckyShotPrize;
struct PrizeData;

class LuckyShotManager : public Manager<LuckyShotManager> {
public:
    using CircleData = ::CircleData;

    static inline engine::PerRun<int> LS_UNLOCK_LEVEL{3};          // of the player
    static inline engine::PerRun<bool> MainMoreComplexFlow{true};  // the extra button offers free plays
    static inline engine::PerRun<bool> ChallengeOnGoing;
    static constexpr float holeSize = 0.3f;  // share of the target's width

    static LuckyShotManager* Instance() { return Get(); }
    static LuckyShotManager* Running() { return *ChallengeOnGoing ? Instance() : nullptr; }

    // Set by the scene
    engine::Ref<engine::SceneObject> targetTemplate, targetPlaceholder;
    engine::Vector3 positionInFrontOfGoalForCamera, rotationInFrontOfGoalForCamera;   // where the camera's entry begins
    float entryCameraAnimationInitialWaitDuration = 1, cameraTransitionDuration = 1;  // seconds
    float entryCameraAnimationFinalWaitDuration = 0.8f;
    float outThresholdSquared = 15;  // squared metres; the camera doesn't turn for a shot aimed farther off

    // ==== Status, prizes and weather: LuckyShotManager.cpp

    engine::Event<> OnLuckyShotStatusUpdate;

    void SetConfigurationData(const vazizo::lucky_shot* status);  // at each login; nullptr if the server sent none
    void OnNewData(const vazizo::lucky_shot& status);
    void OnLuckyShotPurchaseSuccessful() { OnLuckyShotStatusUpdate.Invoke(); }
    bool FreeShotAvailable() const { return freeShotAvailable_; }
    void SetFreeShotAvailable(bool available) { freeShotAvailable_ = available; }
    float GetRemainingTime() const;  // seconds until the next free shot

    bool AreTherePrizesAvailable() const;
    const PrizeData* GetPrizeData(int prizeIndex, bool previousPrize) const;  // or nullptr
    bool HasPreviousPrizeConfigurationId() const { return lastPrizeConfigurationId_ != -1; }
    void OnFlipAnimationSeen() { lastPrizeConfigurationId_ = -1; }

    // The weather of a set-up stays the same until the next free shot.
    bool CanChangeWeather() const { return canChangeWeather_; }
    WeatherType CurrentWeather() const { return currentWeather_; }
    void SetWeather(WeatherType weather);
    void SetTutorialSeen();  // the lesson about the wind

    void OnFrame() override;

    // ==== The challenge: _Challenge.cpp

    std::shared_ptr<const LuckyShotData> currentLuckyShotData;
    engine::Ref<UILuckyShotIngame> LuckyShotIngamePageRef;
    engine::Vector3 WindDir;
    float WindAcceleration = 0;

    void Setup();
    void OnEnterChallenge();  // the player may shoot
    void OnShotEnded();
    void OnResultResponse(const vazizo::minigame_response& response);
    void OnPrizesCollected(bool isBag, BagCategory category);
    void QuitLuckyShot(bool forShop, bool forced);  // forced: the caller chooses the next page

    // ==== Ball and camera: _Flight.cpp

    bool isFastShot = false;
    ShotData ShotWithOffset, ShotWithForce;  // the last shot with the wind's shift, and without
    bool ShotOnGoing = false, HitGround = false, HitPole = false, alreadyCollided = false;

    void SetInitialVelocityWithOffset(const engine::Vector3& velocity) { windTrack_.velocity = velocity; }
    void SetInitialVelocityWithoutOffset(const engine::Vector3& velocity) { plainTrack_.velocity = velocity; }
    void OnShotStart(const engine::Vector3& startPosition);
    // The ball's position after this step, in the wind; nullopt: the ball computes its own.
    std::optional<engine::Vector3> GetNewPosition(bool stopEffectEnable, const engine::Vector3& gravity, float timestep,
                                                  engine::Vector3& constAccel, engine::Vector3& velocity,
                                                  float flyingTime, float shotTime, float shotDuration,
                                                  const BallHit& lastHit);
    void OnBallMoved(BallPhysics& ball);
    bool GetCameraRotation(engine::SceneObject& camera);  // turns it to the target; false: it should stop moving

private:
    struct Track {
        engine::Vector3 position, velocity;
        void Step(const engine::Vector3& acceleration, float dt);
    };

    static GhostLineRenderer* Ghost();  // the trail of the last swipe, or nullptr
    static std::string SettingKey(const char* suffix);
    void RequestUpdate();
    void LoadPrizes();
    void RecallWeather();

    void StartMatch();
    void SetupPlayer() const;
    void SetupWall() const;
    void NewTarget();
    void ClearTarget();
    float WindAngle() const;
    void NewWindValues(bool afterTutorial);
    void ShowGhost() const;
    void ShowEnterPopup() const;
    bool ProcessResult();
    void OpenWonBag(BagCategory category);
    engine::Routine Entry();
    engine::Routine AwaitUpdate();
    engine::Routine Finish(float delay, bool wasFreeShot);
    engine::Routine PrepareNextShot();

    int RingAt(const engine::Vector3& point) const;  // -1: none that is still to be won
    void OnBallTouchedTarget(BallPhysics& ball, const engine::Vector3& point);
    engine::Routine AfterHit(engine::Ref<BallPhysics> ball);

    bool hasDataFromServer_ = false, updateRequestRequested_ = false, freeShotAvailable_ = false;
    int currentSetupId_ = 0, currentPrizeConfigurationId_ = -1, lastPrizeConfigurationId_ = -1;
    float secsToNextFreeShot_ = 0;
    double timeWhenReceivedData_ = 0;   // real time
    std::vector<int> alreadyWonItems_;  // 1 for each ring that has been won
    float windPowerDelta_ = 0;
    std::shared_ptr<LuckyShotPrize> currentLuckyShotPrizeData_;
    WeatherType currentWeather_ = WeatherType::Sunny;
    bool canChangeWeather_ = false, winSomethingThisSession_ = false;

    std::vector<float> radiuses_;
    std::vector<CircleData> activeRadiuses_;
    engine::Ref<LuckyShotTarget> target_;
    bool useGhost_ = true, waitingForTutorialTap_ = false;
    std::shared_ptr<vazizo::minigame_response> responseResult_;  // nullptr until the server has sent it
    bool hasWonPrize_ = false, rewardCollected_ = false;
    bool clientServerDesync_ = false;  // the server hasn't granted a hit

    Track plainTrack_, windTrack_;
    engine::Vector3 previousPosition_, previousBallPos_;  // last result of GetNewPosition; the ball's last position
    int lastHitIndex_ = -1;
    engine::Vector3 lastHitPosition_, planeNormal_;
    bool willGoOut_ = false, useRotation_ = false, nextTimeSkipRotation_ = false;
};
