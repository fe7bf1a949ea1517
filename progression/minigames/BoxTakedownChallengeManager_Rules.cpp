// What fallen boxes and missed shots mean: points, lives, the win and the loss.
#include <algorithm>
#include <utility>

#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "career/CareerStageData.h"
#include "engine/scene/Time.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/MinigameBox.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/pause/UIContinuePlayPanel.h"
#include "ui/UIRoot.h"

static int LivesLeft() {
    return GameplayManager::Get()->GetStateData().miniGameData.lifesRemaining;
}

// A medal for which the stage has no score can't be reached.
static bool ReachesMedal(int value, size_t medal) {
    const auto& stage = GameManager::Instance()->CurrentCareerStageData;
    return stage && medal < stage->StarsDataList.size() && value >= stage->StarsDataList[medal].value;
}

static int MedalsFor(int value) {
    return ReachesMedal(value, 2) ? 3 : ReachesMedal(value, 1) ? 2 : ReachesMedal(value, 0);
}

void BoxTakedownChallengeManager::OnBoxOnGround(MinigameBox& box) {
    if (std::erase_if(activeBoxes_, [&](const MinigameBox* other) { return other == &box; }) > 0) CheckStatus(&box);
}

void BoxTakedownChallengeManager::CheckStatus(const MinigameBox* lastFallen) {
    const BoxTakedownChallengeConfig& config = minigameData_.boxTakedownConfig;
    if (config.RuleType == BoxTakedownRuleType::KeepRedsUp)
        CheckRedsAreUp(lastFallen);
    else if (lastFallen && config.RuleType == BoxTakedownRuleType::TakeAllDown)
        CheckAllAreDown(*lastFallen);
    else if (lastFallen)
        ProcessPoint(lastFallen->Owner().Position(),
                     lastFallen->ShouldntFall() ? config.redBoxPoints : config.boxPoint);
}

void BoxTakedownChallengeManager::CheckRedsAreUp(const MinigameBox* lastFallen) {
    if (lastFallen && lastFallen->ShouldntFall()) {
        GameAudioManager::Instance()->PlaySound("uuuh");
        if (const int medals = MedalsFor(Points))
            WinFeedback(medals);
        else
            StartRoutine(FailForRedBox());
    } else if (lastFallen) {
        ProcessPoint(lastFallen->Owner().Position(), minigameData_.boxTakedownConfig.boxPoint);
    }
    if (!minigameData_.useLifesLimit || LivesLeft() > 0 || lastLost_) return;
    if (Points >= 2)
        WinFeedback(Points >= 5 ? 3 : Points == 4 ? 2 : 1);
    else
        LoseFeedback(false, UIContinuePlayPanel::LifeLimit);
}

void BoxTakedownChallengeManager::CheckAllAreDown(const MinigameBox& lastFallen) {
    if (minigameData_.useLifesLimit && lastFallen.ShouldntFall()) return OnShotMiss();
    ProcessPoint(lastFallen.Owner().Position(), minigameData_.boxTakedownConfig.boxPoint);
    if (!activeBoxes_.empty()) return;
    const int lives = LivesLeft();
    if (const int medals = lives >= minigameData_.lifesLimit ? 3 : MedalsFor(lives)) WinFeedback(medals);
}

void BoxTakedownChallengeManager::ProcessPoint(const engine::Vector3& position, int point) {
    if (lastWon_ || LastLost()) return;
    Points = std::max(0, Points + point);
    UIIngamePage& page = *GameplayManager::Page();
    page.SetPlayerHits(Points);
    page.UpdateTexts();
    TargetHit hit;
    hit.point = position;
    hit.part = TargetPart::Outer;
    page.ShowMultiplePlayerPointsNotice(point, 0, hit, 1);

    GameAudioManager& audio = *GameAudioManager::Instance();
    point < 1 ? audio.PlaySound("career_red_box") : audio.PlaySound("medal_bronze", 0.5f);
    if (point >= 1) audio.PlayExultSound(false);
}

// --- Losing

void BoxTakedownChallengeManager::TakeLife() {
    GameplayManager::Page()->UpdateLifes(-1);
    if (CurrentRuleType() == BoxTakedownRuleType::KeepRedsUp && LivesLeft() < 1) CheckStatus(nullptr);
    if (CurrentRuleType() != BoxTakedownRuleType::TakeAllDown) return;
    if (LivesLeft() < 1)
        AwaitLoss(UIContinuePlayPanel::LifeLimit);
    else
        GameplayManager::Page()->UpdateTexts();
}

engine::Routine BoxTakedownChallengeManager::FailForRedBox() {
    if (std::exchange(lastLoseNotice_, true)) co_return;
    GameplayManager::Page()->ShowGeneralNotice("challenge_failed", UIIngamePage::GeneralNoticeTypes::Negative, 1);
    for (double left = 0.8; left > 0; left -= engine::Time::Delta()) {
        GameplayManager::Get()->GetStateData().playerInputs->DisableInputs();
        co_await engine::NextFrame();
    }
    AwaitLoss(UIContinuePlayPanel::RedBoxDown);
}

void BoxTakedownChallengeManager::AwaitLoss(int reason) {
    lastLoseReason_ = reason;
    shouldCheckLoseCondition_ = true;
    currentWaitTime_ = 0;
}

// The loss waits until no box moves: one that is still falling may win the game.
void BoxTakedownChallengeManager::UpdatePendingLoss() {
    if (lastLost_ && lastLoseReason_ == UIContinuePlayPanel::LifeLimit && LivesLeft() > 0)
        lastLost_ = false;  // the player has bought more
    if (!shouldCheckLoseCondition_ || !lastLoseReason_) return;
    GameplayManager::Get()->GetStateData().playerInputs->DisableInputs();
    currentWaitTime_ += engine::Time::Delta();
    if (currentWaitTime_ < checkLoseConditionWaitTime) return;
    currentWaitTime_ = 0;
    if (AreThereMovingBoxes()) return;
    if (!lastWon_) LoseFeedback(true, *lastLoseReason_);
    shouldCheckLoseCondition_ = false;
}

void BoxTakedownChallengeManager::OnTryAgain() {
    lastLoseReason_.reset();
    lastLoseNotice_ = lastWon_ = lastLost_ = false;
    GameplayManager::Get()->GetStateData().playerInputs->EnableInputs();
    activeBoxes_.clear();
    CheckSpawnCondition();
}

// --- The end

void BoxTakedownChallengeManager::WinFeedback(int stars) {
    GameplayManager& match = *GameplayManager::Get();
    if (!std::exchange(lastWon_, true) && match.IsGameStarted()) match.ShowEndMinigame(stars);
}

void BoxTakedownChallengeManager::LoseFeedback(bool canContinue, int reason) {
    if (std::exchange(lastLost_, true)) return;
    if (!canContinue) return GameplayManager::Get()->ShowEndMinigame(0);
    GameplayManager::Get()->PauseMatchTime();
    UIRoot::Instance()->ShowContinuePlayPanel(reason);
}
