#pragma once
// The page over a running match: score, notices, bars and controls. It alone counts the score, and stores it in
// StateData::score for code without the page. Source files by theme: _Score, _Frames, _Notices, _MiniGame, _Controls.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

namespace engine {
class ClipPlayer;
class Graphic;
class Text;
class Toggle;
class UIImage;
}  // namespace engine
class BallBonus;
class PlayerShots;
class ScorePlusContainer;
class SimpleNotificationArea;
class StateData;
class UIPage;
class UISwipeSpeed;
struct MatchScore;

class UIIngamePage : public engine::Component {
public:
    template <class T>
    using Ref = engine::Ref<T>;
    using Object = Ref<engine::SceneObject>;
    enum class GeneralNoticeTypes { Default, Positive, Negative };

    // ==== Entry, exit and countdowns: UIIngamePage.cpp

    Object Page;  // everything that is hidden during the countdown
    std::vector<Object> StuffToDisableInReward;

    void OnShow(UIPage* page);
    void OnExit(UIPage* page);
    void DisableStuffForReward();  // for the scene on the pitch that ends a match

    std::vector<Object> TimeNotices;  // the numbers 3, 2 and 1
    float SecondsToWait = 0;          // until both sides begin; set by ServerConnection
    bool countdownStarted = false;    // during the countdown, in which no swipe starts
    void ShowTimeCountdown();
    void ShowTimeCountdownForExtraTime(double matchTime);  // starts at that server time, in milliseconds
    bool IsCountdownActive() const { return countdownStarted; }

    // ==== Score: UIIngamePage_Score.cpp

    Ref<engine::Text> tfScoreValue, tfOppScoreValue;      // their parents play a clip when that side scores
    Object playerScoreContainer, opponentScoreContainer;  // five marks each, whose first child is coloured
    Object PointsNoticeOpponent;
    Ref<engine::Text> PointsNoticeOpponentTextPoints;

    int PlayerHits() const;
    void SetPlayerHits(int hits);
    int OpponentHits() const;
    void SetOpponentHits(int hits);
    int PlayerHitsForBest() const;
    int OpponentHitsForBest() const;
    int DrawCount() const;      // how often extra time was announced
    int CheckIWon() const;      // 1: won, 2: draw, 0: lost
    bool IsMatchPoint() const;  // the next free kick may decide the match

    void OnPlayerScoreChanged(const TargetHit& hit);
    void OnOpponentTargetHit(TargetBase* target, TargetPart part);
    // The server's totals for a remote opponent. `shotScore` is negative if the server hasn't sent it.
    void OnOpponentScoreChanged(TargetType type, int totalScore, int shotScore);
    void AddOpponentPoints(int points);  // earned while the player was away
    void OnPenaltyShotGoal(bool isPlayer);
    void OnPenaltyShotMiss(bool isPlayer);
    void UpdateGKUiFromServer(const std::vector<int>& player, const std::vector<int>& otherPlayer);
    void OnNextTurn();
    bool CheckIfDecisiveShot(int scoreIncrease, int shotIncrease) const;
    void SetVisibleHitShotOppDest(bool activate, int value);  // moves the opponent's shown score to `value` in a second
    void UpdateTexts();
    void UpdateTextsPK(bool isPlayer);
    void UpdateTextsPKNew();
    void SuddenDeathCheck();
    void SetupIngamePage();
    void OnFinish();

    // ==== The frames of both sides and their time: UIIngamePage_Frames.cpp

    Object PlayerGroup, OpponentGroup;
    Ref<engine::UIImage> avatarImage, avatarImageOpponent;
    Ref<engine::Text> tfPlayerName, tfOppName;
    Object playerScoreGroup;
    Object shotPlayerScoreBackground, shotOppScoreBackground;  // of shooting races
    Object playerPenaltyGroup, opponentPenaltyGroup;           // of free kicks
    Object matchResult, SwitchRoleButton;
    Ref<engine::UIImage> PlayerTimeFill, OpponentTimeFill;
    Ref<engine::ClipPlayer> PlayerTimeAlertAnim, OpponentTimeAlertAnim;  // they tint the fills
    engine::Color TimeFillColor, ClockColor, ClockHurryColor;
    Ref<engine::Text> tfMatchClock;  // the seconds that a shooting race has left; its parent is the clock

    void SetupPlayerFrames(bool playerIsActive, bool opponentIsActive);
    void SetupFramesForShots() { SetupPlayerFrames(false, false); }
    void SetupFramesForPracticeShots();
    void SetupFramesForAttackerDefender();
    void SetupForTutorial();
    void OnSetupNewShot();
    void OnPlayerAvatarReceived();
    void ShowTimeoutBar(bool visible);
    // `perc` and `amount` are the share of time that is left, of a turn of free kicks or of a shooting race.
    void UpdateTimeoutBar(float perc) { UpdateTime_AttackerDefender(perc); }
    void StopTimeAlert(bool isPlayer);
    void StopHurryUp();
    void UpdateTime_AttackerDefender(float amount);
    void HurryClock(float seconds);
    void UpdateTime_Shoots(float amount);

    // ==== Notices: UIIngamePage_Notices.cpp

    Object GeneralNotice, GeneralNoticeParent;  // the first has an animator; its state "Enter" shows the notice
    Ref<engine::Text> GeneralNoticeText;
    engine::Color DefaultColorOutline{0, 0, 0, 1}, PositiveColorOutline{0, 1, 0, 1}, NegativeColorOutline{1, 0, 0, 1};
    Object GoalPositive, GoalNegative, SuperCharged, GoldBonus;  // banners
    Ref<engine::Text> superChargedText, goldBonusText;
    Ref<ScorePlusContainer> scorePlusContainer;
    Ref<SimpleNotificationArea> opponentNotificationArea;

    void ShowGeneralNotice(const std::string& textKey, GeneralNoticeTypes type, float speed, float height = 0);
    void ShowGoalNotice(bool isBad);
    void ShowSuperCharged();
    void ShowGoldBonus();
    void HideBonusSigns();  // while no ball can be shot
    void ShowExtraTimeNotice();
    void HideExtraTimeNotice();
    void ShowTimeoutNotice();  // the turn is lost, and counts as a miss
    void HideTimeoutNotice();
    void ShowToLateNotice();
    void ShowToEarlyNotice();
    void ShowGKMistakeNotice(const std::string& feedbackText);  // only for a text with "EARLY", "LATE" or "WRONG"
    void HideNotices();
    bool IsCallingOut() const;         // whether a notice, a goal or a banner is shown
    float LowerEdgeOfDisplay() const;  // of names and medals, in pixels
    void ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit);
    void ShowMultiplePlayerPointsNotice(int points, int extraScore, const TargetHit& hit, float life);
    void HidePlayerPointsNotice();
    void ShowOpponentNotificationArea(const std::string& textKey);
    void HideOpponentNotificationArea();

    // The speed of a shot in km/h, and its force from 0 to 100. The readout chooses colours and arrows.
    Ref<UISwipeSpeed> PlayerSwipeSpeedGo, swipeSpeedOpp;
    void ShowTouchSpeed(bool isPlayer, int speed, float force);
    void HideTouchSpeed();

    // The thunder bar: target hits fill it, and a full bar makes the next ball a thunder ball. The page updates the
    // bar, its colours and icon, and the signs of both sides in each frame from the BallBonus of both balls.
    static constexpr engine::Color activeThunderModeBarColor{0, 161 / 255.0f, 214 / 255.0f, 1};
    static constexpr engine::Color ghostThunderModeBarColor{232 / 255.0f, 233 / 255.0f, 49 / 255.0f, 1};
    Object thunderModeGO, thunderEffect, thunderIcon;
    Ref<engine::UIImage> thunderProgressFill, thunderProgressBack;
    Object SuperChargedPlayer, SuperChargedOpponent;
    void SetThunderModeBarFillColor(const engine::Color& color);

    // ==== Lives, shots and medals of the career: UIIngamePage_MiniGame.cpp

    Object miniGamesUiContainer, miniGamesLifesGroup, miniGamesTimeGroup, miniGamesShotCountGroup, miniGamesScoreGroup;
    Object miniGamesMedalsGroup, penaltyMedalsGroup;  // each with the rows "Active" and "Scores"
    Ref<engine::Text> tfMiniGameTime;                 // the page shows MiniGameData::timeRemaining there
    Ref<engine::UIImage> miniGameTimeFill;            // and its share of the limit here

    void SetupUiForTargetShootingMiniGame(StateData& state);
    void SetupUiForRedBlueMiniGame(StateData& state);
    void UpdateLifes(int number);  // adds `number` lives; below 0: takes them away
    void UpdateShotCount(int number);
    void UpdateShotCountGfx(int number);  // shows the count as it will be after that change
    void UpdateMedals(int currentMedalCount);
    void UpdateCareerExtra();
    void UpdateCareerExtraFK(StateData& data);

    // ==== Controls: UIIngamePage_Controls.cpp

    Object PauseButton, btPause;
    bool ShouldShowPauseButton() const;
    void ApplyPauseButtonVisibility();
    bool isPauseButtonActive() const;
    void Signal_BtPauseRelease();

    Object practiceGo;
    Ref<engine::Toggle> barrierToggle, targetsToggle;
    bool IsBarrierToggleOn() const;  // practice with a wall
    void OnReleasePracticeDistance();
    void OnReleasePracticePosition();
    void OnTogglePracticeWall();
    void OnTogglePracticeTargets();
    void Signal_OnToggleInUse(bool pressed);  // no swipe starts while a control is held

    // The tricks of free kicks: child k of the group is the toggle of trick k + 1.
    static inline engine::PerRun<int> feintIndex;  // the chosen one; 0: none
    Object feintsToggle, FeintsToggleEffect;
    void PrepareFeints(const std::vector<int>& tricks);
    void GiveExtraFeints();  // the next one, once the last was used
    void GiveExtraFeintsBot();
    void Signal_ToggleFeint(int index);
    void SetFeintToggleOnChangeTurn(bool isStriker);
    void DimFeints();  // from the kick on they can't be chosen
    void ResetFeintsToggle();

    Object windPlaceHolder;  // where the wind shows first, before it glides to its place
    Object windDirection;    // an arrow; its parent is the indicator
    Ref<engine::Text> windSpeed;
    void UpdateWindUi(float wind, float angle, bool animate);

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnEnd() override;
    void OnApplicationPause(bool paused) override;

private:
    static MatchScore& Score();

    void PageInitialize();
    void ResetNotices();
    void SetupPractice();
    void SetupGroups();
    void ShowTimeNotice(int index);  // of TimeNotices; -1: none
    void BeginCounting();
    bool CountDown(double seconds);  // since it began; true when it is over
    void UpdateCountdown();
    void UpdateExtraTimeCountdown();
    void StartPlaying();

    static int ExtraPoints(const TargetBase& target, TargetPart part, BallBonus* bonus, const PlayerShots& shots);
    void UpdateVisibleOpponentScore();
    void ShowPointsNoticeOpponent(TargetType type, int points);
    void PaintMarks(bool isPlayer, const std::vector<int>& results) const;

    void SetupPlayers();
    void UpdateClocks();

    void HideBanners();
    void DrawThunderBar();

    void SetupMiniGame(StateData& state);
    void SetupMedalGoal(StateData& state);
    void SetupCareerMedals();
    void ShowMedalGoal(int medal);
    engine::Text* MiniGameText(const char* name) const;
    engine::Routine FadeOutLife(Ref<engine::Graphic> icon);
    engine::Routine FadeInMedal(Ref<engine::Graphic> medal);

    void ShowFeint(int trick) const;
    std::vector<engine::Toggle*> Feints() const;
    engine::Routine ShowWind(float wind, float angle);

    bool pageInitialized_ = false;
    double countdownStart_ = 0;                  // real seconds
    std::optional<double> extraCountdownStart_;  // server milliseconds
    int countdownShown_ = 0;                     // how many numbers have been shown

    int visibleHitShotOpp_ = 0;
    std::optional<int> visibleHitShotOppDest_;
    double visibleHitShotOppDestAt_ = 0;  // game time

    bool useShootsTime_ = false;  // the clock of the whole match drives the time bars
    bool hurryUpLoopSndPlaying_ = false, shootingRaceTimeOutSndPlayed_ = false;
    double thunderFlashTime_ = 0;  // game time of the bar's next flash
    float thunderEarned_ = 0;

    int totalLifes_ = 0, remainingLifes_ = 0;
    std::vector<engine::RoutineHandle> lifeFades_;

    std::vector<int> recivedTrick_;  // ids of the tricks, from the server
    int currentFeint_ = 0;           // index of the one that is offered
    std::optional<engine::Vector2> windCorner_;
    engine::RoutineHandle showingWind_;
};
