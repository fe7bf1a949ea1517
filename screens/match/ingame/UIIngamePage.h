#pragma once
// The page over a running match: score, notices, bars and controls. It alone counts the score, which lies in
// StateData::score for who needs no page. Source files by theme: _Score, _Notices, _Controls.
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"
#include "physics/types.h"

namespace engine {
class Text;
class Toggle;
class UIImage;
}  // namespace engine
class BallBonus;
class PlayerShots;
class ScorePlusContainer;
class UIPage;
struct MatchScore;

class UIIngamePage : public engine::Component {
public:
    template <class T>
    using Ref = engine::Ref<T>;
    using Object = Ref<engine::SceneObject>;
    enum class GeneralNoticeTypes { Default, Positive, Negative };

    // ==== Entry and exit: UIIngamePage.cpp

    Object Page;                        // all of it that a countdown hides
    Object PlayerGroup, OpponentGroup;  // the frames of both sides
    Object PauseButton;

    void OnShow(UIPage* page);
    void OnExit(UIPage* page);
    void SetupFramesForShots();
    void SetupFramesForPracticeShots();
    void OnSetupNewShot();

    // Three, two, one, and the match begins. No swipe starts meanwhile.
    std::vector<Object> TimeNotices;  // the numbers 3, 2 and 1
    void ShowTimeCountdown();
    bool IsCountdownActive() const { return countdownStart_ >= 0; }

    // ==== Score: UIIngamePage_Score.cpp

    Ref<engine::Text> tfScoreValue, tfOppScoreValue;  // their parents play a clip when that side scores
    Object playerScoreContainer,
        opponentScoreContainer;  // five marks of free kicks each, whose first child is coloured
    Object PointsNoticeOpponent;
    Ref<engine::Text> PointsNoticeOpponentTextPoints;

    int PlayerHits() const;
    void SetPlayerHits(int hits);
    int OpponentHits() const;
    void SetOpponentHits(int hits);
    int PlayerHitsForBest() const;
    int OpponentHitsForBest() const;
    int CheckIWon() const;      // 1 yes, 2 level, 0 no
    bool IsMatchPoint() const;  // the next free kick decides the match, whether it goes in or not

    void OnPlayerScoreChanged(const TargetHit& hit);
    void OnOpponentTargetHit(TargetBase* target, TargetPart part);
    // The server's totals for an opponent elsewhere; a negative `shotScore` was not told.
    void OnOpponentScoreChanged(TargetType type, int totalScore, int shotScore);
    void AddOpponentPoints(int points);  // earned while the player was away
    void OnPenaltyShotGoal(bool isPlayer);
    void OnPenaltyShotMiss(bool isPlayer);
    void UpdateGKUiFromServer(const std::vector<int>& player, const std::vector<int>& otherPlayer);
    void OnNextTurn();
    bool CheckIfDecisiveShot(int scoreIncrease, int shotIncrease) const;
    void SetVisibleHitShotOppDest(bool activate, int value);  // the opponent's shown score moves there within a second
    void UpdateTexts();
    void UpdateTextsPK(bool isPlayer);

    // ==== Notices: UIIngamePage_Notices.cpp

    Object GeneralNotice, GeneralNoticeParent;  // the first with an animator whose state "Enter" shows it
    Ref<engine::Text> GeneralNoticeText;
    engine::Color DefaultColorOutline{0, 0, 0, 1}, PositiveColorOutline{0, 1, 0, 1}, NegativeColorOutline{1, 0, 0, 1};
    Object GoalPositive, GoalNegative, SuperCharged, GoldBonus;  // banners
    Ref<ScorePlusContainer> scorePlusContainer;

    void ShowGeneralNotice(const std::string& textKey, GeneralNoticeTypes type, float speed);
    void ShowGoalNotice(bool isBad);
    void ShowGKMistakeNotice(const std::string& feedbackText);  // of those that say "EARLY", "LATE" or "WRONG"
    void ShowSuperCharged();
    void ShowGoldBonus();
    void HideNotices();
    void ShowPlayerPointsNotice(int points, int extraScore, const TargetHit& hit);
    void HidePlayerPointsNotice();

    // The speed of a shot: its text and bar; `force` from 0 to 100.
    Object PlayerSwipeSpeedGo;
    Ref<engine::Text> swipeSpeed, swipeSpeedOpp;
    Ref<engine::UIImage> swipeForce;  // grows along its bar
    engine::Color SlowColor, MediumColor, FastColor;
    void ShowTouchSpeed(bool isPlayer, int speed, float force);
    void HideTouchSpeed();

    // The bar that target hits fill until the next ball burns.
    Object thunderModeGO, thunderEffect;
    Ref<engine::UIImage> thunderProgressFill;

    // ==== Controls: UIIngamePage_Controls.cpp

    void Signal_BtPauseRelease();
    bool isPauseButtonActive() const;

    Object practiceGo;
    Ref<engine::Toggle> barrierToggle, targetsToggle;
    bool IsBarrierToggleOn() const;  // practice with a wall
    void OnReleasePracticeDistance();
    void OnReleasePracticePosition();
    void OnTogglePracticeWall();
    void OnTogglePracticeTargets();
    void Signal_OnToggleInUse(bool pressed);  // a held control starts no swipe

    // The tricks of free kicks: child k of the group is the toggle of trick k + 1.
    Object feintsToggle, FeintsToggleEffect;
    void PrepareFeints(const std::vector<int>& tricks);
    void GiveExtraFeints();  // the next one, once the last was used
    void Signal_ToggleFeint(int index);
    void SetFeintToggleOnChangeTurn(bool isStriker);
    void ResetFeintsToggle();

    Object windPlaceHolder;  // where the wind shows first, before it glides to its place
    Object windDirection;    // an arrow; its parent is the indicator
    Ref<engine::Text> windSpeed;
    void UpdateWindUi(float wind, float angle, bool animate);

    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    static MatchScore& Score();

    void PageInitialize();
    void SetupIngamePage();
    void ShowPauseButton();
    void UpdateCountdown();
    void EndCountdown();

    static int ExtraPoints(const TargetBase& target, TargetPart part, BallBonus* bonus, const PlayerShots& shots);
    void OnGoal(bool isPlayer);
    void UpdateTextsPKNew();
    void UpdateVisibleOpponentScore();
    void ShowOpponentPoints(TargetType type, int points);
    void SuddenDeathCheck();
    void PaintMarks(bool isPlayer, const std::vector<int>& results) const;

    void HideBanners();
    void DrawThunderBar();

    void ShowFeint(int trick) const;
    std::vector<engine::Toggle*> Feints() const;
    engine::Routine ShowWind(float wind, float angle);

    bool pageInitialized_ = false;
    double countdownStart_ = -1;  // real seconds; below 0: none runs
    int countdownShown_ = 0;      // numbers that have been shown

    int visibleHitShotOpp_ = 0;
    std::optional<int> visibleHitShotOppDest_;
    float visibleHitShotOppDestAt_ = 0;  // game time

    std::vector<int> recivedTrick_;  // their ids, from the server
    int currentFeint_ = 0;           // the one of them that is offered
    engine::Vector3 windInitialPos_;
    bool knowsWindPlace_ = false;
    engine::RoutineHandle showingWind_;
};
