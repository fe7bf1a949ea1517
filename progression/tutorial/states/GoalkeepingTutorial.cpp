#include "progression/tutorial/states/GoalkeepingTutorial.h"

#include <algorithm>
#include <utility>

#include "core/TimeManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/OpponentCustomizationDataManager.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/equipment/SelectableCharactersToSlots.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "physics/keeper/LookAtTarget.h"
#include "physics/targets/TargetsManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "progression/tutorial/UITutorialIngamePage.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"
#include "ui/Show.h"
#include "ui/UIFader.h"

DESCRIBE(GoalkeepingTutorial, InGameTutorial) {}

static constexpr int kFirstFreeKicksTier = 5;
static constexpr float kSlowestRestart = 0.2f;  // lowest speed of the game's clock after the swipe

static TimeSource& GameClock() {
    return *TimeManager::Instance()->MasterSource();
}

// --- Steps

void GoalkeepingTutorial::OnEnter() {
    ClearPitch();
    readyToPlunge_ = slowedDown_ = handShown_ = false;
    steps = StepCount;
}

void GoalkeepingTutorial::OnStep(int step) {
    if (!ServerConnection::Instance()->IsConnected()) return;
    if (step == Greeting) SetupScene();
    if (step == RunUp) Shoot();
    if (step != Greeting && step != Praise) return;
    Page().ShowButton(true);
    Page().ShowToolTipOfKey(step == Greeting ? "tutorial_fk_start_01" : "tutorial_fk_end_01");
    ShowTapHandIn(3);
}

void GoalkeepingTutorial::OnExit() {
    ReportDone();
    OnInterrupt();
    Tutorial().GoToState(TutorialStates::MatchWithBotFreeKicks);
    StartBotMatch(kFirstFreeKicksTier);
}

void GoalkeepingTutorial::OnInterrupt() {
    data->goalkeeperInputs->DisableInputs();
    data->goalkeeperInputs->ResetInputs();
    data->goalkeeperInputs->touchEvent.Remove(this);
    data->otherBallPhysics->UndoShot();
    data->plungeEnded = true;
    RestoreTime();
    LeaveStadium();
}

// --- The scene

void GoalkeepingTutorial::SetupScene() {
    UIFader::FadeToBlack(0);
    data->gameType = GameType::PenaltyKicks;
    EnterStadium(true);
    SetupBot();
    SetupKeeper();
    data->targetsManager->cleanAllTarget();
    data->wallManager->HideWall();
    data->cameraManager->SetState(CamStates::None);
    data->cameraManager->SetState(CamStates::PrepareGoalkeeper);
    data->lightManager->SetState(LightStates::Goalkeeper);  // the light comes from behind the camera
    StartAtmosphere(kFirstFreeKicksTier);
    gameplayManager->ChangeGoalMaterials(gameplayManager->goalKeeperModeMats);
}

static void DressAsBeginner() {
    const auto& choices = PlayerCustomizationDataManager::Get()->SelectableCharactersToSlots;
    PlayerCustomizationDataHolder::Get()->SetActiveSlotsForOpponent(
        choices->GetSlotsForCharacterFilter(CharacterFilterFlag::Male));
    const OpponentCustomizationDataManager& opponent = *OpponentCustomizationDataManager::Get();
    if (auto* figure = opponent.GetBestFitActiveCustomizationHandlerForCharacter(CharacterFilterFlag::ManStriker)) {
        figure->SetCharacter(CharacterFilterFlag::ManStriker);
        figure->RandomEquip(1, false);
    }
}

void GoalkeepingTutorial::SetupBot() {
    PlayerShots& shots = *data->otherPlayerShots;
    BallPhysics& ball = *data->otherBallPhysics;
    Show(&shots, true);
    data->ShowShooter(false);
    DressAsBeginner();
    shots.OnStartGame(*data);
    shots.PrepareNewShot(*data);
    shots.PlaceStriker(false, *data, true);

    ball.UndoShot();
    ball.OnStartGame(*data);
    ball.PlaceForShot();
    ball.Owner().SetLocalScale(engine::Vector3::One() * 1.2f);
    data->otherBallBonus->Disable();
}

void GoalkeepingTutorial::SetupKeeper() {
    GoalkeeperBehaviour& keeper = *data->goalkeeper;
    data->universalRandom.Seed(static_cast<uint64_t>(engine::Time::TickCount()));
    data->plungeEnded = true;
    keeper.OnStartGame(*data);
    keeper.PrepareNewShot(*data, false);
    keeper.ResetParams();
    data->playerInputs->DisableInputs();
    data->goalkeeperInputs->DisableInputs();
    data->goalkeeperInputs->touchEvent.Remove(this);
    data->goalkeeperInputs->touchEvent.Add(this, &GoalkeepingTutorial::OnSwipeState);
    if (auto* head = keeper.GKGraphics->Get<LookAtTarget>()) head->SetEnabled(true);
}

// --- The shot and the save

void GoalkeepingTutorial::Shoot() {
    constexpr engine::Vector3 kTarget = {2, 1.9f, -19};
    Page().HideToolTip();
    Page().ShowButton(false);
    PlayerShots& shots = *data->otherPlayerShots;
    BallPhysics& ball = *data->otherBallPhysics;
    ShotData& shot = shots.lastShot = {};
    shot.start = ball.Owner().Position();
    shot.target = shot.finalTarget = kTarget;
    shot.flyingTime = shot.strength = 1;
    shot.exitAngle = -8;
    shots.PrepareAnim(*data, shots.animId, shot.strength);
    const float runUp = shots.PlayShotTutorial();
    ball.Shot(shot, 1, -runUp, true, false, false);
    data->goalkeeper->OnShot(*data, shot, ball, runUp);
}

void GoalkeepingTutorial::OnFrame() {
    if (!ServerConnection::Instance()->IsConnected()) {
        data->cameraManager->cam()->SetEnabled(false);
        return RestoreTime();
    }
    const BallPhysics& ball = *data->otherBallPhysics;
    const int step = Tutorial().GetTutorialStep();
    if (step == RunUp && ball.physicsEnabled && ball.shotTime() > 0) Tutorial().Step();
    if (step == Flight) SlowDown();
    if (step == Dive) SpeedUp();
    if (step == Greeting || step == Praise) UpdateTapHand();
}

void GoalkeepingTutorial::SlowDown() {
    const BallPhysics& ball = *data->otherBallPhysics;
    TimeSource& clock = GameClock();
    if (clock.IsPaused()) return;
    constexpr float kStopsAfter = 0.76f;  // seconds of the flight. After 0.8, the keeper would need another dive.
    if (ball.shotTime() > 0.2f && !std::exchange(slowedDown_, true)) {
        // The ball slows down evenly, so the rest takes twice as long. Each speed counts only from the next frame on.
        const float rest = kStopsAfter - ball.shotTime();
        clock.PlaySloMo(1, 0, 2 * rest - clock.DeltaTime(), Vosk::Math::VoskEasing::EaseNone);
    }
    if (clock.TimeMultiplier() < 1 && !std::exchange(readyToPlunge_, true)) {
        data->goalkeeperInputs->EnableInputs();
        Page().ShowToolTipOfKey("tutorial_fk_mid");
        toolTipShowTime_ = engine::Time::UnscaledNow();
    }
    if (clock.TimeMultiplier() <= 0 && (!std::exchange(handShown_, true) || Page().IsAnimOutdated())) {
        const engine::SceneObject& back = *data->goalkeeper->GKGraphics->FindBelow("Spine");
        Page().Animate(OnScreen(back.Position()), OnScreen(ball.Owner().Position()), false);
    }
}

void GoalkeepingTutorial::OnSwipeState(GoalkeeperInputs::TouchState state, bool isGood) {
    if (state != GoalkeeperInputs::TouchState::End || !isGood || !Tutorial().IsInStep(Flight)) return;
    GoalkeeperBehaviour& keeper = *data->goalkeeper;
    keeper.computePlungeTarget(*data, data->goalkeeperInputs->lastTouch);
    if (!keeper.willBlock && !keeper.validSwipe) return;

    Page().EndAnim();
    data->plungeEnded = false;
    keeper.PlungeTutorial(*data);
    data->cameraManager->SetState(CamStates::GoalkeeperBallFollow);
    data->goalkeeperInputs->DisableInputs();
    timeMultAtSave_ = std::max(GameClock().TimeMultiplier(), kSlowestRestart);
    timeSinceSpeedUpTimeStart_ = 0;
    GameClock().StopSloMo();
    GameClock().SetTimeMultiplier(timeMultAtSave_);
    Tutorial().Step();
}

void GoalkeepingTutorial::SpeedUp() {
    constexpr float kLongestFall = 3;  // seconds after its flight; a ball that stays up doesn't hold up the lesson
    BallPhysics& ball = *data->otherBallPhysics;
    data->goalkeeper->CheckPlunge(ball);
    if (engine::Time::UnscaledNow() - toolTipShowTime_ > 1.55f) Page().HideToolTip();
    const bool earlySave = timeMultAtSave_ > kSlowestRestart;
    timeSinceSpeedUpTimeStart_ += engine::Time::UnscaledDelta();
    const float share = engine::Clamp01(timeSinceSpeedUpTimeStart_ / (earlySave ? 0.3f : 0.6f));
    GameClock().SetTimeMultiplier(engine::Lerp(timeMultAtSave_, 1.0f, share));
    if (ball.GetPosition().y >= 0.3f && TimeManager::time() < ball.endShotTime + kLongestFall) return;
    RestoreTime();
    Tutorial().Step();
}

void GoalkeepingTutorial::RestoreTime() {
    GameClock().StopSloMo();
    GameClock().SetTimeMultiplier(1);
}
