// Free kicks at the bot's keeper.
#include "app/GameAudioManager.h"
#include "core/TimeManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/crowd/CrowdManager.h"

// --- The bot's states

void GameplayManager::OnOtherGoalkeeperThinkEnter(StateData& data) {
    data.otherGoalkeeper->GKGraphics->SetActive(true);
    data.goalkeeper->GKGraphics->SetActive(false);
    data.plungeEnded = true;
}

void GameplayManager::OnOtherGoalkeeperThinkExec(StateData& data) {
    if (data.otherGoalkeeperAI->ShouldPlunge(data)) otherPlayerFsm_.SetState(OtherState::GoalkeeperPlunge);
}

void GameplayManager::OnOtherGoalkeeperPlungeEnter(StateData& data) {
    data.plungeEnded = false;
    data.otherGoalkeeper->PlungeAi(data);
    data.nextPlungeIsAuto = false;
}

void GameplayManager::OnOtherGoalkeeperPlungeFixedExec(StateData& data) {
    if (!data.plungeEnded) data.plungeEnded = data.otherGoalkeeper->CheckPlunge(*data.ballPhysics);
}

void GameplayManager::OnOtherGoalkeeperPlungeExit(StateData& data) {
    data.otherGoalkeeperAI->EndPlunge(data);
}

// --- The player's kick

void GameplayManager::OnFreeKick(StateData& data, float delay) {
    data.otherGoalkeeper->OnShot(data, data.playerShots->lastShot, *data.ballPhysics, delay);
    if (!data.aiEnabled) return;
    GoalkeeperAI& bot = *data.otherGoalkeeperAI;
    bot.PreparePlunge(data);
    bot.replayShowCount = bot.replaysToShow;  // no shot is shown again, and it would wait for that
}

void GameplayManager::ShowFreeKickOutcome(StateData& data) {
    const BallPhysics& ball = *data.ballPhysics;
    const float depth = std::abs(ball.Owner().Position().z - data.goalCenter->Position().z);
    const bool isOver = depth > 1.3f * Vazizo::kBallRadius && ball.normalizedShotTime() > 1.15f;
    if (freeKicksNoticeSent_ || !(ball.gkCollided || ball.wallCollided || isOver)) return;
    freeKicksNoticeSent_ = true;
    const ShotData& shot = data.playerShots->lastShot;
    GameAudioManager& audio = *GameAudioManager::Instance();
    CrowdManager* crowd = CrowdManager::Get();
    UIIngamePage* page = Page();
    auto showMiss = [&](const char* key) {
        if (page) page->ShowGeneralNotice(key, UIIngamePage::GeneralNoticeTypes::Negative, 1);
    };
    if (ball.gkCollided) {
        showMiss("ingame_saved");
        if (crowd) crowd->OnOpponentScored();
        audio.PlayGoalPostExultSoundFK();
    } else if (ball.wallCollided) {
        showMiss("ingame_wall");
    } else if (ball.isGoal) {
        if (page) page->ShowGoalNotice(false);
        audio.PlaySound("menu_career_crowd");
        if (shot.strength > 0.88f) audio.PlaySound("goal_sound", 0.25f);
        if (crowd && crowd->publicFavour == CrowdManager::PublicFavour::Player) crowd->Exult();
    } else {
        showMiss("ingame_out");
        const float x = std::abs(shot.finalTarget.x), y = shot.finalTarget.y;
        if ((x > 3.7f && x < 4.5f) || (y > 2.3f && y < 2.7f)) audio.PlayGoalPostUuuhSoundFK();
    }
}

void GameplayManager::SwitchToStriker(bool newPos) {
    StateData& data = stateData_;
    UseReplay = IsReplay = false;
    data.matchTimeOffset = 0;
    if (newPos)
        for (PlayerShots* shots : {data.playerShots.Get(), data.otherPlayerShots.Get()})
            shots->MoveToNextPosition(data, false);
    playerFsm_.SetState(State::PrepareShot);
    if (data.aiEnabled) otherPlayerFsm_.SetState(OtherState::GoalkeeperThink);
    if (net) net->SetActive(true);
    if (data.aiEnabled && data.useWall && data.wallManager) data.wallManager->ShowWallInGoalKeeper();
}

// --- The player in goal

engine::Routine GameplayManager::ShowGKMistakeFeedback(float time, std::string infoString) {
    while (Page() && TimeManager::time() < time) co_await engine::NextFrame();
    if (UIIngamePage* page = Page()) page->ShowGKMistakeNotice(infoString);
}
