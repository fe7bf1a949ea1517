#pragma once
// The page over a running match: score, notices, bars and controls. The score itself is in StateData::score, for who
// needs no page.
#include <string>

#include "engine/scene/Component.h"
#include "physics/types.h"

class UIPage;

class UIIngamePage : public engine::Component {
public:
    enum class GeneralNoticeTypes { Default, Positive, Negative };

    void OnShow(UIPage* page);
    void OnExit(UIPage* page);

    // Score
    int PlayerHits() const;
    void SetPlayerHits(int hits);
    int OpponentHits() const;
    void SetOpponentHits(int hits);
    void OnPlayerScoreChanged(const TargetHit& hit);
    void OnPenaltyShotGoal(bool isPlayer);
    void OnPenaltyShotMiss(bool isPlayer);
    void SetVisibleHitShotOppDest(bool activate, int value);

    // Countdowns and notices
    void ShowTimeCountdown();
    bool IsCountdownActive() const;  // no swipe starts meanwhile
    void ShowGeneralNotice(const std::string& textKey, GeneralNoticeTypes type, float speed);
    void ShowGoalNotice(bool isBad);
    void ShowSuperCharged();
    void ShowGoldBonus();
    void HideNotices();
    void HidePlayerPointsNotice();

    // Frames and controls
    void SetupFramesForShots();
    void SetupFramesForPracticeShots();
    void OnSetupNewShot();
    void ResetFeintsToggle();
    void SetFeintToggleOnChangeTurn(bool isStriker);
    bool IsBarrierToggleOn() const;  // practice with a wall
    void UpdateWindUi(float wind, float angle, bool animate);

    // The speed of a shot: its text and bar; `force` from 0 to 100.
    void ShowTouchSpeed(bool isPlayer, int speed, float force);
    void HideTouchSpeed();
};
