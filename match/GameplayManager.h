#pragma once
// Runs one match at a time: two state machines, the player's and the opponent's, over the state that they share.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/FSMObject.h"
#include "core/Manager.h"
#include "engine/scene/Routine.h"
#include "match/StateData.h"

namespace engine {
class Material;
}
class UIIngamePage;

class GameplayManager : public Manager<GameplayManager> {
public:
    using GameType = ::GameType;
    using MiniGameType = ::MiniGameType;
    using GameStartFlags = ::GameStartFlags;
    using StateData = ::StateData;
    enum class State {
        PrepareShot,
        Shoot,
        GoalkeeperPrepare,
        GoalkeeperPlunge,
        WaitEndTurnStriker,
        WaitEndTurnGoalkeeper,
        Wait
    };
    enum class OtherState {
        Disabled = -1,
        Think,
        Shoot,
        GoalkeeperThink,
        GoalkeeperPlunge,
        WaitShotData,
        WaitGoalkeeperData,
        WaitEndTurnStriker,
        WaitEndTurnGoalkeeper
    };

    // Set by the scene.
    engine::Ref<engine::SceneObject> fieldCenter, goalCenter;
    engine::Ref<engine::SceneObject> goal;  // its children "Goal" and "Goal/GoalNet" change their materials:
    std::vector<std::shared_ptr<engine::Material>> goalKeeperModeMats, shooterModeMats;  // of frame and net
    engine::Ref<engine::SceneObject> net;
    engine::Ref<engine::SceneObject> player, otherPlayer;  // with striker, keeper and inputs, or the bot
    engine::Ref<CameraManager> mainCamera;
    engine::Ref<LightingManager> lightManager;
    engine::Ref<engine::SceneObject> fireRing;
    std::vector<engine::Ref<BallPhysics>> playerBalls, opponentBalls;  // the first of each is its side's main ball
    std::vector<engine::Ref<engine::SceneObject>> disableObjectsInGame;

    void StartGame(GameType type, GameStartFlags flags, const TierData& tierData);
    void QuitGame(bool aborted);
    bool IsGameStarted() const { return gameStarted_; }
    bool IsMinigameEnded() const { return minigameEnded_; }
    bool toTheBitterEndOngoing = false;  // the opponent has left, and the player plays on alone
    std::string nextGameWeather;         // its name, as the server has said it
    int opponentAppVersion = 0;
    bool UseReplay = false, IsReplay = false;  // the shot is to be shown again; it is just now

    StateData& GetStateData() { return stateData_; }
    State GetPlayerState() const { return playerFsm_.State(); }
    OtherState GetOtherPlayerState() const { return otherPlayerFsm_.State(); }

    // Seconds of the match, the same on both sides; once a frame unless the offset moves.
    float GetMatchTime();
    void PauseMatchTime();
    void UnPauseMatchTime();

    // Told by the swipe; `good` when it counts as one.
    void OnStartTouch();
    void OnExecTouch(bool good);
    void OnEndTouch(bool good);

    void SwitchToStriker(bool newPos);  // in free kicks; with `newPos` from the next spot
    engine::Routine ShowGKMistakeFeedback(float time, std::string infoString);  // at that game time

    void ForcePrepareShot();
    void OnPracticeChangeDistance();
    void OnPracticeChangePosition();
    void SetPlayerAtDistance(ShotDistance distance);
    void SetPlayerAtPosition(PositioningType position);
    void ChangeUseStriker();

    void ToggleTouchSpeed(bool visible, bool isPlayer);
    int calculateSpeed(float speedPercent, bool isPlayer, const StateData& stateData) const;  // km/h, as shown

    void OnSpawnTargets();  // told when new targets appear
    void NewWind();
    void ChangeGoalMaterials(const std::vector<std::shared_ptr<engine::Material>>& materials);
    void IngameElementsHandling(bool isInGame);

    void OnCreate() override;
    void OnFrame() override;
    void OnFixedStep() override;

private:
    void MakeStateData();
    void SetupWeather();
    static UIIngamePage* Page();  // or none

    // The player's turn to shoot.
    void OnPrepareShotEnter(StateData& data);
    void OnPrepareShotExit(StateData& data);
    void OnShootEnter(StateData& data);
    void OnShootExec(StateData& data);
    void OnShootExit(StateData& data);
    void OnPlayerBallAtRest(StateData& data);

    // The bot keeps goal.
    void OnOtherGoalkeeperThinkEnter(StateData& data);
    void OnOtherGoalkeeperThinkExec(StateData& data);
    void OnOtherGoalkeeperPlungeEnter(StateData& data);
    void OnOtherGoalkeeperPlungeFixedExec(StateData& data);
    void OnOtherGoalkeeperPlungeExit(StateData& data);
    void OnFreeKick(StateData& data, float delay);  // seconds until the ball leaves
    void ShowFreeKickOutcome(StateData& data);

    StateData stateData_;
    Vosk::Core::FSMObject<StateData*, State> playerFsm_;
    Vosk::Core::FSMObject<StateData*, OtherState> otherPlayerFsm_;
    bool gameStarted_ = false, minigameEnded_ = false;
    bool freeKicksNoticeSent_ = false;
    std::optional<int> windAngle_;     // degrees
    float time_ = 0, timeOffset_ = 0;  // the match time and the offset that it was read with,
    int timeFrame_ = -1;               // in this frame
};
