#include "progression/tutorial/states/ShootingRaceTutorial.h"

#include <utility>

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "core/TimeManager.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/HiddenPicture.h"
#include "engine/scene/Type.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/keeper/GoalkeeperInputs.h"
#include "physics/targets/BrokenTarget.h"
#include "physics/targets/TargetsManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "progression/tutorial/UITutorialIngamePage.h"
#include "protocol/position.h"
#include "protocol/target.h"
#include "stage/animation/AnimatorHandler.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/LightingManager.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"

DESCRIBE(ShootingRaceTutorial, InGameTutorial) {
    FIELDS(TrailCamera, brokenTargetTemplate, ShotDone);
}

static constexpr int kFirstRaceTier = 1;

// --- Steps

void ShootingRaceTutorial::OnEnter() {
    ClearPitch();
    *loading = true;
    *loadingPerc = 0;
    AssetBundleDownloadsManager::PauseAssetBundles();
    data->goalkeeperInputs->DisableInputs();
    data->playerInputs->DisableInputs();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnShootingRaceTutorialBegin();

    toolTipStart_ = {"tutorial_sr_start_01", "tutorial_sr_start_02"};
    toolTipEnd_ = {"tutorial_sr_end_01"};
    steps = static_cast<int>(toolTipStart_.size() + toolTipEnd_.size());
    ShotDone = swipeStarted_ = false;
    currentStep_ = -1;
    loadedTime_ = 0;
    GameManager::Instance()->SetupForOffgame(false, false);
    Show(TrailCamera, true);
    if (interrupted_) Tutorial().Step();  // the first time, UIWaitConnectionPanel calls Step
}

void ShootingRaceTutorial::OnStep(int step) {
    currentStep_ = step;
    const size_t place = static_cast<size_t>(step), starts = toolTipStart_.size();
    const bool isOver = place >= starts, showsSwipe = place + 1 == starts;
    if (step == 0) SetupScene();
    if (showsSwipe && ShotDone) return Tutorial().Step();
    Page().ShowButton(isOver);
    Page().ShowToolTipOfKey(isOver ? toolTipEnd_.at(place - starts) : toolTipStart_[place]);
    if (isOver) data->playerInputs->DisableInputs();
    if (showsSwipe && step > 0) ShowSwipe();
}

void ShootingRaceTutorial::OnExit() {
    ReportDone();
    PutAway();
    StartBotMatch(kFirstRaceTier);
}

void ShootingRaceTutorial::OnInterrupt() {
    ShotDone = false;
    interrupted_ = true;
    *loading = false;  // otherwise UIWaitConnectionPanel would wait forever
    Show(UIRoot::Instance()->MatchMakingPage.Object(), false);
    PutAway();
}

void ShootingRaceTutorial::PutAway() {
    data->ballPhysics->UndoShot();
    data->playerInputs->DisableInputs();
    data->playerInputs->ResetInputs();
    data->playerInputs->touchEvent.Remove(this);
    LeaveStadium();
}

// --- The scene

void ShootingRaceTutorial::SetupScene() {
    data->gameType = GameType::Targets;
    EnterStadium(false, [this] { StartRoutine(Prepare()); });
    SetupTarget();
    SetupShot();
    gameplayManager->ChangeGoalMaterials(gameplayManager->shooterModeMats);
}

void ShootingRaceTutorial::SetupShot() {
    PlayerShots& shots = *data->playerShots;
    Show(shots.striker, true);
    shots.OnStartGame(*data);
    shots.PrepareNewShot(*data);
    shots.PlaceStriker(true, *data, true);
    data->playerInputs->touchEvent.Remove(this);
    data->playerInputs->touchEvent.Add(this, &ShootingRaceTutorial::OnSwipeState);

    Show(data->ballPhysics, true);
    data->ballPhysics->OnStartGame(*data);
    data->ballPhysics->PlaceForShot();

    data->lightManager->SetState(LightStates::Striker);
    data->cameraManager->SetState(CamStates::None);
    data->cameraManager->SetState(CamStates::PrepareStriker);
    StartAtmosphere(kFirstRaceTier);
}

void ShootingRaceTutorial::SetupTarget() {
    vazizo::target target;
    target.type = vazizo::target::type_enum::bullseye;
    target.category = vazizo::target::class_enum::placeable;
    target.grid_idx = 6;
    vazizo::position place;
    place.x = -0.2;
    place.y = 0.72;
    target.pos = target.end_pos = place;

    TargetsManager& targets = *data->targetsManager;
    targets.OnStartGame(*data);
    targets.cleanAllTarget();  // also keeps new ones from appearing
    targets.UpdateState({target});
    data->wallManager->HideWall();
}

engine::Routine ShootingRaceTutorial::Prepare() {
    constexpr float kFade = 0.25f;
    if (std::exchange(firstTime_, false)) co_await WarmUp();
    *loadingPerc = 1;
    *loading = false;
    UIFader::FadeToBlack(0);
    co_await engine::RealSeconds(kFade);
    const UIRoot& root = *UIRoot::Instance();
    while (root.waitConnectionPanelGo.IsActive()) co_await engine::NextFrame();  // otherwise the fade would reveal it
    UIFader::FadeToTransparent(kFade);
    loadedTime_ = TimeManager::time() + kFade;
    data->playerInputs->EnableInputs();
    if (toolTipStart_.size() <= 1) ShowSwipe();
}

// Shows everything once that the first minutes need, so that loading doesn't stall them later.
engine::Routine ShootingRaceTutorial::WarmUp() {
    engine::SceneObject* matchMaking = UIRoot::Instance()->MatchMakingPage.Object();
    engine::SceneObject& striker = *data->playerShots->striker;
    auto* motions = striker.Get<AnimatorHandler>();
    *loadingPerc = 0.1f;
    co_await engine::Seconds(0.05);

    *loadingPerc = 0.2f;
    Tutorial().StartUIAnimation("PointMain", 1, 0.95f);
    Show(matchMaking, true);
    co_await engine::Seconds(0.05);

    *loadingPerc = 0.4f;
    for (const char* kick : {"Shot_Weak", "Shot"}) {
        if (!motions) break;
        motions->PlayAnimation(kick);
        motions->RequestUpdate(0.1f);
        co_await engine::NextFrame();
    }

    *loadingPerc = 0.6f;
    if (brokenTargetTemplate) {
        const engine::Ref<engine::SceneObject> pieces = engine::World::Clone(*brokenTargetTemplate, &striker);
        pieces->SetLocalPosition({0, 2, 0});
        pieces->SetActive(true);
        if (auto* broken = pieces->Get<BrokenTarget>()) broken->PreloadParticles();
        co_await engine::Seconds(0.15);
        pieces->Destroy();
    }

    *loadingPerc = 0.8f;
    data->playerShots->PlaceStriker(true, *data, true);
    co_await engine::NextFrame();

    *loadingPerc = 0.99f;
    Tutorial().EndAllUIAnimations();
    Show(matchMaking, false);
    co_await engine::Seconds(0.25);
    engine::HiddenPicture pitch;
    while (!pitch.IsWhole()) co_await engine::NextFrame();
}

// --- The shot

void ShootingRaceTutorial::ShowSwipe() {
    const std::vector<TargetBase*> targets = data->targetsManager->GetActiveTargets();
    if (targets.empty()) return;
    Page().Animate(OnScreen(data->ballPhysics->Owner().Position()), OnScreen(targets.front()->Owner().Position()),
                   true);
}

void ShootingRaceTutorial::OnSwipeState(PlayerInputs::TouchState state, bool isGood) {
    if (!Tutorial().IsInState(id)) return;
    if (state == PlayerInputs::TouchState::Exec && isGood) {
        swipeStarted_ = true;
        if (Page().animating) Page().EndAnim();
    } else if (state == PlayerInputs::TouchState::End && isGood) {
        Shoot();
    } else if (state == PlayerInputs::TouchState::End && std::exchange(swipeStarted_, false) && currentStep_ > 0) {
        ShowSwipe();  // the swipe began well, but was no shot
    }
}

void ShootingRaceTutorial::Shoot() {
    PlayerShots& shots = *data->playerShots;
    swipeStarted_ = true;
    if (Page().animating) Page().EndAnim();
    data->playerInputs->DisableInputs();
    shots.ComputeShotData(*data);
    shots.PrepareAnim(*data, shots.animId, shots.lastShot.strength);
    const float runUp = shots.PlayShotTutorial();
    data->ballPhysics->Shot(shots.lastShot, 1, -runUp, true, false, false);
    data->cameraManager->SetState(CamStates::StrikerBallFollow);
}

void ShootingRaceTutorial::OnFrame() {
    constexpr float kPatience = 2.8f;  // seconds until the hand helps
    if (currentStep_ < 0) return;
    data->targetsManager->UpdateTargets(*data);
    const bool hesitates = loadedTime_ > 0 && !swipeStarted_ && TimeManager::time() - loadedTime_ > kPatience;
    if (currentStep_ == 0 && !ShotDone && hesitates) Tutorial().Step();
    if (!ShotDone) JudgeShot();
    if (Page().IsAnimOutdated()) ShowSwipe();
    UpdateTapHand();
}

void ShootingRaceTutorial::JudgeShot() {
    BallPhysics& ball = *data->ballPhysics;
    if (ball.endShotTime == 0 || TimeManager::time() <= ball.endShotTime + (ball.hasHitTarget ? 0.5f : 0.7f)) return;
    if (ball.hasHitTarget) {
        ShotDone = true;
        Tutorial().Step();
        return ShowTapHandIn(2);
    }
    ball.UndoShot();
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnTutorialShootingRaceWrongShot();
    StartRoutine(TryAgain());
}

// Prepares the next try behind a fade. It doesn't wait for the fader, which does nothing while another fade is running.
engine::Routine ShootingRaceTutorial::TryAgain() {
    constexpr float kFade = 0.2f;
    UIFader::FadeInAndOut(0, kFade, kFade);
    co_await engine::RealSeconds(kFade + 0.05);  // the screen is black for 0.1 seconds
    swipeStarted_ = false;
    data->ballPhysics->UndoShot();
    SetupShot();
    data->playerInputs->EnableInputs();
    ShowSwipe();
}
