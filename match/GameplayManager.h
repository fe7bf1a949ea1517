#pragma once
// Runs one match at a time: two state machines, the player's and the opponent's, over the state that they share.
// Source files by theme: _Start, _Shooting, _Opponent, _Keeper, _FreeKicks, _MiniGames.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/FSMObject.h"
#include "core/Manager.h"
#include "engine/scene/Routine.h"
#include "match/StateData.h"
#include "protocol/forward.h"

namespace engine {
class Material;
class Text;
}  // namespace engine
class FrameDelayer;
class MeshRendererDeactivator;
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
    engine::Ref<engine::SceneObject> goal;  // with the children "Goal" (its frame) and "Goal/GoalNet"
    std::vector<std::shared_ptr<engine::Material>> goalKeeperModeMats, shooterModeMats;  // for the frame and the net
    engine::Ref<engine::SceneObject> net;
    engine::Ref<engine::SceneObject> player, otherPlayer;  // with their strikers, keepers, and inputs or bot
    engine::Ref<CameraManager> mainCamera;
    engine::Ref<LightingManager> lightManager;
    engine::Ref<engine::SceneObject> fireRing;
    std::vector<engine::Ref<BallPhysics>> playerBalls, opponentBalls;  // the first of each is its side's main ball
    std::vector<engine::Ref<engine::SceneObject>> disableObjectsInGame;
    engine::Ref<engine::Text> cheatText;  // shows the cheat mode; or nullptr

    static UIIngamePage* Page();  // the in-match page; or nullptr

    // ==== A match

    std::string nextGameWeather;  // the weather's name, from the server
    int opponentAppVersion = 0;
    bool toTheBitterEndOngoing = false;  // the opponent has left, and the player plays on alone

    void StartGame(GameType type, GameStartFlags flags, const TierData& tierData);
    void QuitGame(bool aborted);
    void OnOpponentLeaveReceived();
    bool IsGameStarted() const { return gameStarted_; }
    bool ToTheBitterEndOngoing() const { return toTheBitterEndOngoing; }

    StateData& GetStateData() { return stateData_; }
    State GetPlayerState() const { return playerFsm_.State(); }
    OtherState GetOtherPlayerState() const { return otherPlayerFsm_.State(); }
    GoalkeeperBehaviour* GetActiveGoalkeeper() const;  // who keeps goal now; or nullptr

    // Match time in seconds, the same on both machines. It is constant within a frame, unless the offset changes.
    float GetMatchTime();
    void PauseMatchTime();
    void UnPauseMatchTime();
    // Sets ball, keeper and match back to that time. False when the ball isn't flying, or has no record of that time.
    bool Rollback(BallPhysics& ball, GoalkeeperBehaviour& keeper, float newMatchTime);

    // ==== The level of the last match

    // The player's level when the last match ended. 0: none, or a higher level has been announced since.
    int GetLastNotifiedLevelUp() const { return lastNotifiedLevelUp_; }
    bool GetLastNotifiedMatchWasLocal() const { return lastNotifiedMatchWasLocal_; }  // against the bot
    void OnLevelUpNotified(int level);
    void SessionStateReceived();
    void OnDisconnected();

    // ==== The player's swipes; `good`: long enough to count as one

    void OnStartTouch();
    void OnExecTouch(bool good);
    void OnEndTouch(bool good);

    void ToggleTouchSpeed(bool visible, bool isPlayer);
    int calculateSpeed(float speedPercent, bool isPlayer, const StateData& stateData) const;  // km/h, as shown

    // ==== The opponent

    void OnOpponentShot(const vazizo::shot_taken& shootTaken);
    void OnOpponentShotOutcome(const vazizo::shot_outcome& data);
    engine::Routine OnOpponentPlunge(const vazizo::goalkeeper_outcome& data);  // copies `data`
    void RepositionBot(int times);                                             // moves the bot on by `times` spots

    // ==== Free kicks

    bool UseReplay = false, IsReplay = false;  // a replay of the shot is wanted; it has begun
    float ReplayShootMatchTime = 0;            // when the shot's run-up began

    void SwitchToGoalkeeper(bool newPos);  // `newPos`: the next kick is taken from the next spot
    void SwitchToStriker(bool newPos);
    void ReplayShoot(StateData& data);
    bool IsReplayPending() const { return UseReplay && !IsReplay; }
    float GetGoalkeeperModeLagInput() const;  // seconds by which a kick is delayed for a remote keeper
    engine::Routine ShowGKMistakeFeedback(double time, std::string infoString);  // at that game time

    // ==== Practice

    int cheatMode = 0;  // of free kicks: 0 the roles alternate, 1 the player always keeps goal, 2 he always shoots

    void ForcePrepareShot();
    void OnPracticeChangeDistance();
    void OnPracticeChangePosition();
    void SetPlayerAtDistance(ShotDistance distance);
    void SetPlayerAtPosition(PositioningType position);
    void ChangeCheatMode();
    void ChangeUseStriker();

    // ==== Mini-games and stars

    int lastMinigameResult = 0;    // stars so far
    std::optional<int> windAngle;  // degrees
    float windForce = 0;

    int checkStars(int score) const;  // in the current career stage; free kicks: `score` is the goals conceded
    void checkMinigameEnded();
    void ShowEndMinigame(int playerWin);  // `playerWin`: the stars
    bool IsMinigameEnded() const { return minigameEnded_; }
    void OnSpawnTargets();  // called when new targets appear
    void NewWind();

    // ==== Visible objects, and their materials

    void ChangeGoalMaterials(const std::vector<std::shared_ptr<engine::Material>>& materials);
    void ChangeGoalMatsShooting() { ChangeGoalMaterials(shooterModeMats); }
    void IngameElementsHandling(bool isInGame);
    // Draws the red and the blue ball once while the career map loads, so that they are ready for a match.
    void FillInFrameDelayer(FrameDelayer& frameDelayer, const engine::SceneObject& camera);
    void OnFrameDelayerEnded();

    void OnCreate() override;
    void OnFrame() override;
    void OnFixedStep() override;

private:
    friend class ::StateData;  // sets mini-games up

    // GameplayManager.cpp
    void MakeStateData();
    void AddStates();
    void ShowViewOf(bool keeper);
    void SetMatchTime(float time);
    void ReportStep(const char* step) const;

    // GameplayManager_Start.cpp
    void SetupWeather(GameType type, const TierData& tierData);
    void SetPlaying(bool playing);
    void StartRace(StateData& data);
    void StartFreeKicks(StateData& data, bool asGoalkeeper);

    // GameplayManager_Shooting.cpp
    void OnPrepareShotEnter(StateData& data);
    void OnPrepareShotExit(StateData& data);
    void OnShootEnter(StateData& data);
    void OnShootExec(StateData& data);
    void OnShootExit(StateData& data);
    static bool IsTimeOut();
    void ChooseInputLag(StateData& data);
    void Kick(StateData& data);
    void OnPlayerBallAtRest(StateData& data);

    // GameplayManager_Opponent.cpp
    void OnOtherPlayerThinkEnter(StateData& data);
    void OnOtherPlayerThinkExec(StateData& data);
    void OnOtherPlayerThinkExit(StateData& data);
    void OnOtherPlayerWaitShotDataEnter(StateData& data);
    void OnOtherPlayerWaitShotDataExec(StateData& data);
    void OnOtherPlayerShootEnter(StateData& data);
    void OnOtherPlayerShootExec(StateData& data);
    void OnOtherPlayerShootExit(StateData& data);
    void AwaitOpponentShot();
    void PrepareOpponent(StateData& data);
    void ShowOpponentBesidePlayer(StateData& data) const;
    void RollToOpponent(BallPhysics& ball, const engine::SceneObject& striker) const;
    void TakeShot(const vazizo::shot_taken& shot, float timeOffset, float timeMultiplier);
    void TakeFreeKick(const vazizo::shot_taken& shot);
    void TakeRaceShot(const vazizo::shot_taken& shot);
    engine::Routine ShootDelayed(float seconds);
    void OnOpponentBallAtRest(StateData& data);

    // GameplayManager_Keeper.cpp
    void OnGoalkeeperPrepareEnter(StateData& data);
    void OnGoalkeeperPrepareExec(StateData& data);
    void OnGoalkeeperPlungeEnter(StateData& data);
    void OnGoalkeeperPlungeFixedExec(StateData& data);
    void OnOtherGoalkeeperThinkEnter(StateData& data);
    void OnOtherGoalkeeperThinkExec(StateData& data);
    void OnOtherWaitGoalkeeperDataEnter(StateData& data);
    void OnOtherWaitGoalkeeperDataFixedExec(StateData& data);
    void OnOtherGoalkeeperPlungeEnter(StateData& data);
    void OnOtherGoalkeeperPlungeFixedExec(StateData& data);
    void OnOtherGoalkeeperPlungeExit(StateData& data);
    void AwaitOpponentKeeper();
    engine::Routine QueuePlunge(StateData::PlungeData plunge);
    bool NeedsReplay(const StateData& data) const;
    engine::Routine StartReplay();
    static float RoundTrip();  // seconds, to the opponent and back

    // GameplayManager_FreeKicks.cpp
    void BeginFreeKick(bool newPos);
    void ShowFreeKickWall();
    void EndFreeKick(bool playerHasShot);
    void SatisfyCheatMode();
    void ShowPlayerOutcome(StateData& data);
    void ShowOpponentOutcome(StateData& data);

    // GameplayManager_MiniGames.cpp
    void StartMiniGame(StateData& data);
    void DrawWind(bool isFirst);
    void PlaceFireRing(bool isFirst);
    void OnKeeperGameShotOver(StateData& data);
    void OnMiniGameLimit(int stars, int loseReason);
    engine::Routine EndMinigame(int stars);

    StateData stateData_;
    Vosk::Core::FSMObject<StateData*, State> playerFsm_;
    Vosk::Core::FSMObject<StateData*, OtherState> otherPlayerFsm_;
    bool gameStarted_ = false, minigameEnded_ = false;
    bool isWinningShotShown_ = false;  // a mini-game has ended, and its last shot is still shown
    bool freeKicksNoticeSent_ = false;
    int lastNotifiedLevelUp_ = 0;
    bool lastNotifiedMatchWasLocal_ = false;
    engine::Ref<MeshRendererDeactivator> meshRendererDeactivator_;

    double startThinkTime_ = 0;                             // game time at which the opponent began to prepare a shot
    std::shared_ptr<vazizo::shot_taken> cachedShootTaken_;  // the opponent's free kick, when it arrived before his turn
    engine::RoutineHandle delayedShot_, showEndMinigameRoutine_;

    float time_ = 0, timeOffset_ = -1;  // GetMatchTime()'s last result and its offset,
    int timeFrame_ = -1;                // and the frame of that result
};
