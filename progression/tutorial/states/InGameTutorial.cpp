#include "progression/tutorial/states/InGameTutorial.h"

#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "app/sound/GameplaySounds.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Type.h"
#include "localbackend/match/FakeServer.h"
#include "match/GameplayManager.h"
#include "physics/ball/BallPhysics.h"
#include "physics/targets/TargetsManager.h"
#include "progression/tutorial/UITutorialIngamePage.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/weather/WeatherManager.h"
#include "ui/shell/UI3DManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIRoot.h"

DESCRIBE(InGameTutorial, TutorialState) {}

void InGameTutorial::Initialize() {
    gameplayManager = GameplayManager::Get();
    data = &gameplayManager->GetStateData();
    data->isPractice = true;
}

void InGameTutorial::DisableUnNeededObjects() {
    if (!data) Initialize();
    data->DisablePlayerModels();
    Show(data->ballPhysics, false);
    Show(data->otherBallPhysics, false);
}

UITutorialIngamePage& InGameTutorial::Page() {
    return *UIRoot::Instance()->TutorialPage.operator->();
}

engine::Vector2 InGameTutorial::OnScreen(const engine::Vector3& place) const {
    return static_cast<engine::Vector2>(data->cameraManager->cam()->WorldToScreen(place));
}

// --- The stadium

void InGameTutorial::ClearPitch() {
    Initialize();
    if (gameplayManager->IsGameStarted()) gameplayManager->QuitGame(true);  // the practice that a login starts
    WeatherManager* weather = WeatherManager::Instance();
    if (!weather) return;
    weather->SetWeatherType(WeatherType::Sunny);
    weather->SetupAutoConfigurableCharacters(false);
}

void InGameTutorial::EnterStadium(bool fadeIn, std::function<void()> onLoaded) {
    constexpr int kStadiumLook = 8;
    GameManager::GoToPage("TutorialInGamePage");
    GameManager::Instance()->SetupForOffgame(false, false);
    StageGraphicManager::Instance()->LoadStage(
        "Stage_02", true, fadeIn, false, [lesson = engine::Ref<InGameTutorial>(this), onLoaded] {
            if (!lesson || !lesson->IsLive()) return;
            StadiumPersonalization::Get()->UpdateStadiumPerosnalization(kStadiumLook);
            StageGraphicManager::Instance()->SetupIngameAmbientLight();
            if (onLoaded) onLoaded();
        });
    if (UI3DManager* figures = UI3DManager::Get()) figures->HideScene(true);
    DisableUnNeededObjects();
}

void InGameTutorial::StartAtmosphere(int tierId) {
    data->cameraManager->cam()->SetEnabled(true);
    GameManager::Instance()->CurrentTierId = tierId;
    if (auto* sounds = gameplayManager->Owner().Get<GameplaySounds>()) {
        sounds->PlayAmbientSound();
        sounds->StartRandomSounds();
    }
    GameAudioManager::Instance()->PlayIngameMusic();
}

void InGameTutorial::LeaveStadium() {
    showTapHandTime_ = -1;
    Page().HideHand();
    Page().HideToolTip();
    Page().ShowButton(false);
    DisableUnNeededObjects();
    data->targetsManager->OnQuitGame();
    data->cameraManager->SetState(CamStates::None);
    data->cameraManager->cam()->SetEnabled(false);
    GameManager::Instance()->SetupForOffgame(true, false);
    UIBackgroundController::Instance()->ReEnableElementsForFPS();
    if (auto* sounds = gameplayManager->Owner().Get<GameplaySounds>()) {
        sounds->StopAmbientSound();
        sounds->StopRandomSounds();
    }
}

void InGameTutorial::StartBotMatch(int tierId) {
    const auto tier = ConfigurationManager::Instance()->tiersData.Get(tierId);
    FakeServer::Instance()->firstMatchAfterTutorial = true;
    GameManager::Instance()->CurrentTierId = tierId;
    *UIMatchMakingPage::StageToLoad = tier->stageName;
    *UIMatchMakingPage::StageIsExternal = false;
    GameManager::Instance()->StartGameplay(tier, tierId);
}

// --- The hand on the button

void InGameTutorial::ShowTapHandIn(float seconds) {
    showTapHandTime_ = TimeManager::time() + seconds;
}

void InGameTutorial::UpdateTapHand() {
    if (showTapHandTime_ < 0 || TimeManager::time() < showTapHandTime_) return;
    showTapHandTime_ = -1;
    Page().ShowHand();
}
