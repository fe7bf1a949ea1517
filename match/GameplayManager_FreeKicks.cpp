// Free kicks: the change of roles, and how each kick is announced.
#include <cmath>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/sound/GameAudioManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/Show.h"

// --- Roles

void GameplayManager::BeginFreeKick(bool newPos) {
    StateData& data = stateData_;
    UseReplay = IsReplay = false;
    data.matchTimeOffset = 0;
    if (!newPos) return;
    data.playerShots->MoveToNextPosition(data, false);
    data.otherPlayerShots->MoveToNextPosition(data, false);
}

void GameplayManager::ShowFreeKickWall() {
    if (stateData_.aiEnabled && stateData_.useWall) stateData_.wallManager->ShowWallInGoalKeeper();
}

void GameplayManager::SwitchToGoalkeeper(bool newPos) {
    BeginFreeKick(newPos);
    AwaitOpponentShot();
    playerFsm_.SetState(State::GoalkeeperPrepare);
    ShowFreeKickWall();
}

void GameplayManager::SwitchToStriker(bool newPos) {
    BeginFreeKick(newPos);
    playerFsm_.SetState(State::PrepareShot);
    AwaitOpponentKeeper();
    Show(net, true);
    ShowFreeKickWall();
}

// Waits until the keeper's dive is over too. Practice then changes the roles here; in a match, the server does it.
void GameplayManager::EndFreeKick(bool playerHasShot) {
    if (!stateData_.plungeEnded) return;
    if (stateData_.isPractice) {
        playerHasShot ? SwitchToGoalkeeper(false) : SwitchToStriker(true);
        return SatisfyCheatMode();
    }
    ReportStep(playerHasShot ? "WaitEndTurnStriker" : "WaitEndTurnGoalkeeper");
    playerFsm_.SetState(playerHasShot ? State::WaitEndTurnStriker : State::WaitEndTurnGoalkeeper);
    otherPlayerFsm_.SetState(playerHasShot ? OtherState::WaitEndTurnGoalkeeper : OtherState::WaitEndTurnStriker);
}

void GameplayManager::SatisfyCheatMode() {
    if (cheatMode == 0) return;
    otherPlayerFsm_.SetState(cheatMode == 1 ? OtherState::Think : OtherState::GoalkeeperThink);
    playerFsm_.SetState(cheatMode == 1 ? State::GoalkeeperPrepare : State::PrepareShot);
}

void GameplayManager::ChangeCheatMode() {
    constexpr const char* names[] = {"Both", "GoalKeeper", "Striker"};
    cheatMode = (cheatMode + 1) % 3;
    ShowText(cheatText, names[cheatMode]);
}

// --- Outcomes

namespace {

enum class KickOutcome { Open, Saved, Wall, Goal, Out };

// A ball that is still near the goal line is judged later than other balls, but before its turn ends.
KickOutcome OutcomeOf(const BallPhysics& ball, const StateData& data, float clearance) {
    if (ball.gkCollided) return KickOutcome::Saved;
    if (ball.wallCollided) return KickOutcome::Wall;
    const bool isClear = std::abs(ball.Owner().Position().z - data.goalCenter->Position().z) > clearance;
    const bool isOver = isClear ? ball.normalizedShotTime() > 1.15f : ball.shotTime() > ball.shotDuration() + 0.8f;
    return !isOver ? KickOutcome::Open : ball.isGoal ? KickOutcome::Goal : KickOutcome::Out;
}

void CountOutcome(KickOutcome outcome, bool byPlayer, const ShotData& shot) {
    VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance();
    if (!analytics) return;
    if (outcome == KickOutcome::Saved) analytics->OnMatchShotSaved(!byPlayer, shot.strength);
    if (outcome == KickOutcome::Goal) analytics->OnKicksGoal(byPlayer, shot.strength);
    if (outcome == KickOutcome::Out) analytics->OnKicksMiss(byPlayer, shot);
}

void ShowOutcome(KickOutcome outcome, bool byPlayer) {
    using Notice = UIIngamePage::GeneralNoticeTypes;
    UIIngamePage* page = GameplayManager::Page();
    if (!page) return;
    if (outcome == KickOutcome::Goal) {
        page->ShowGoalNotice(!byPlayer);
        return page->OnPenaltyShotGoal(byPlayer);
    }
    page->ShowGeneralNotice(outcome == KickOutcome::Saved  ? "ingame_saved"
                            : outcome == KickOutcome::Wall ? "ingame_wall"
                                                           : "ingame_out",
                            byPlayer ? Notice::Negative : Notice::Positive, 1);
    page->OnPenaltyShotMiss(byPlayer);
}

void HandleAfterShotCrowd(KickOutcome outcome, bool byPlayer) {
    CrowdManager* crowd = CrowdManager::Get();
    if (!crowd || (outcome != KickOutcome::Goal && outcome != KickOutcome::Saved)) return;
    if (byPlayer != (outcome == KickOutcome::Goal))
        crowd->OnOpponentScored();
    else if (crowd->publicFavour == CrowdManager::PublicFavour::Player)
        crowd->Exult();
}

// Returns whether there is an outcome yet.
bool Announce(KickOutcome outcome, bool byPlayer, const ShotData& shot) {
    if (outcome == KickOutcome::Open) return false;
    CountOutcome(outcome, byPlayer, shot);
    ShowOutcome(outcome, byPlayer);
    HandleAfterShotCrowd(outcome, byPlayer);
    return true;
}

}  // namespace

void GameplayManager::ShowPlayerOutcome(StateData& data) {
    if (freeKicksNoticeSent_) return;
    const ShotData& shot = data.playerShots->lastShot;
    const KickOutcome outcome = OutcomeOf(*data.ballPhysics, data, 1.3f * Vazizo::kBallRadius);
    freeKicksNoticeSent_ = Announce(outcome, true, shot);

    GameAudioManager& audio = *GameAudioManager::Instance();
    const float x = std::abs(shot.finalTarget.x), y = shot.finalTarget.y;
    const bool isClose = (x > 3.7f && x < 4.5f) || (y > 2.3f && y < 2.7f);
    if (outcome == KickOutcome::Saved) audio.PlayGoalPostExultSoundFK();
    if (outcome == KickOutcome::Out && isClose) audio.PlayGoalPostUuuhSoundFK();
    if (outcome != KickOutcome::Goal) return;
    audio.PlaySound("menu_career_crowd");
    if (shot.strength > 0.88f) audio.PlaySound("goal_sound", 0.25f);
}

void GameplayManager::ShowOpponentOutcome(StateData& data) {
    if (freeKicksNoticeSent_) return;
    const BallPhysics& ball = *data.otherBallPhysics;
    const bool isMiniGame = data.gameType == GameType::MiniGame;
    if (UIIngamePage* page = isMiniGame ? Page() : nullptr) page->UpdateShotCountGfx(-1);
    if (ball.normalizedShotTime() > 1 || ball.gkCollided || ball.wallCollided) ToggleTouchSpeed(true, false);
    const KickOutcome outcome = OutcomeOf(ball, data, 1.2f * Vazizo::kBallRadius);
    freeKicksNoticeSent_ = Announce(outcome, false, data.otherPlayerShots->lastShot);
    if (outcome == KickOutcome::Goal && !isMiniGame) GameAudioManager::Instance()->PlayExultSoundBad();
}
