// One visit: the set-up, the camera's entry, each shot's result and prize, and the return to the menus.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "app/Translate.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "match/GameplayManager.h"
#include "match/shooting/GhostLineRenderer.h"
#include "match/shooting/PlayerInputs.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/minigames/LuckyShotData.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/minigames/LuckyShotPrize.h"
#include "progression/minigames/LuckyShotTarget.h"
#include "protocol/minigame_response.h"
#include "screens/match/ingame/UILuckyShotIngame.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

using engine::Vector3;

static StateData& LuckyMatch() {
    return GameplayManager::Get()->GetStateData();
}

static void ReportLuckyStep(const char* step) {
    AppStateManager::Report(StateManagement::State::Ingame_LuckyShot, step);
}

// --- The set-up

void LuckyShotManager::Setup() {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    useGhost_ = configuration.GetGeneralParameter("enableGhostTrailLS", true);
    RecallWeather();
    const std::optional<LuckyShotData> setup = configuration.GetLuckyShotDataById(currentSetupId_);
    if (!hasDataFromServer_ || !setup) {
        engine::Log::Error(hasDataFromServer_ ? engine::Str("Didn't found lucky shot data for id ", currentSetupId_)
                                              : "Don't have data from server, aborting lucky shot");
        UIRoot::SetInputsEnabled(true);
        return QuitLuckyShot(false, false);
    }
    UIRoot::SetInputsEnabled(false);
    currentLuckyShotData = std::make_shared<LuckyShotData>(*setup);
    if (!targetPlaceholder) targetPlaceholder = engine::World::FindWithTag("LuckyShotPlaceholder");
    LoadPrizes();
    if (setup->radiuses.empty())
        engine::Log::Error("No radiuses defined!");
    else
        radiuses_ = setup->radiuses;

    StartMatch();
    UIManager::Get()->GoToPage("LuckyShotIngame");
    LuckyShotIngamePageRef = UIManager::Get()->ActivePage()->Get<UILuckyShotIngame>();
    NewTarget();
    *ChallengeOnGoing = true;
    GameManager::Instance()->SetupForOffgame(false, false);
    LuckyMatch().playerInputs->DisableInputs();
    AppStateManager::Report(StateManagement::State::Ingame_LuckyShot);
    UIRoot::SetInputsEnabled(true);
    if (AreTherePrizesAvailable())
        StartRoutine(Entry());
    else
        ShowEnterPopup();
    LuckyMatch().ballPhysics->OnChallengeStarting();
}

static int TierOfMiniGames() {
    for (const auto& [id, tier] : ConfigurationManager::Instance()->tiersData)
        if (tier->gameplayType == GameplayTypes::MiniGame) return id;
    return 1;
}

void LuckyShotManager::StartMatch() {
    UIFader::FadeToBlack(0, 0);
    StageGraphicManager::Instance()->LoadStage("Stage_02", true, true, true);
    GameManager& game = *GameManager::Instance();
    game.SetIsOffgame(false);
    game.CurrentTierId = TierOfMiniGames();
    ServerConnection::Instance()->SetCurrentState(ClientState::Playing);

    auto tier = std::make_shared<TierData>();
    tier->gameplayType = GameplayTypes::MiniGame;
    tier->miniGameType = MiniGameType::LuckyShot;
    tier->stadiumId = currentLuckyShotData->stadiumId;
    SetupPlayer();
    game.StartGameplay(tier, 1);
    SetupWall();
}

void LuckyShotManager::SetupPlayer() const {
    GameplayManager::Get()->SetPlayerAtPosition(currentLuckyShotData->position);
    GameplayManager::Get()->SetPlayerAtDistance(currentLuckyShotData->distance);
}

void LuckyShotManager::SetupWall() const {
    const LuckyShotData& setup = *currentLuckyShotData;
    if (setup.wallConfiguration.empty()) return WallManager::Get()->HideWall();
    WallData wall;
    wall.configuration = setup.wallConfiguration;
    wall.position = setup.wallPosition;
    wall.speed = setup.wallSpeed;
    wall.displacement = setup.wallDisplacement;
    wall.isMoving = setup.wallSpeed > 0;
    WallManager::Get()->ShowWall(wall);
}

void LuckyShotManager::NewTarget() {
    ClearTarget();
    activeRadiuses_.clear();
    for (int i = 0; i < std::ssize(radiuses_); ++i)
        activeRadiuses_.push_back({radiuses_[i], i, i < std::ssize(alreadyWonItems_) && alreadyWonItems_[i] > 0});
    if (activeRadiuses_.empty()) return;
    target_ = engine::World::Clone(*targetTemplate, targetPlaceholder)->Get<LuckyShotTarget>();
    target_->Initialize(activeRadiuses_);
    target_->Owner().SetLocalPosition({currentLuckyShotData->targetPosX, currentLuckyShotData->targetPosY, 0});
}

void LuckyShotManager::ClearTarget() {
    if (target_) target_->Owner().DestroyNow();
}

// --- The camera moves to the kick

engine::Routine LuckyShotManager::Entry() {
    CameraManager& camera = *GameplayManager::Get()->mainCamera;
    const Vector3 kickPlace = camera.Owner().Position();
    Vector3 kickAngles = camera.Owner().Angles();
    for (float* angle : {&kickAngles.x, &kickAngles.y, &kickAngles.z}) *angle = engine::Repeat(*angle, 360);
    const auto place = [&](float share) {
        camera.Owner().SetPosition(Lerp(positionInFrontOfGoalForCamera, kickPlace, share));
        camera.Owner().SetAngles({engine::LerpAngle(rotationInFrontOfGoalForCamera.x, kickAngles.x, share),
                                  engine::LerpAngle(rotationInFrontOfGoalForCamera.y, kickAngles.y, share),
                                  engine::LerpAngle(rotationInFrontOfGoalForCamera.z, kickAngles.z, share)});
    };
    camera.SetState(CamStates::None);
    ReportLuckyStep("InitialCameraAnimation");
    place(0);

    const bool teachesWind = freeShotAvailable_ && engine::Settings::Shared().GetInt(SettingKey("_ls_tutorial")) == 0;
    if ((waitingForTutorialTap_ = teachesWind)) {
        WindAcceleration = currentLuckyShotData->windPower + windPowerDelta_;
        LuckyShotIngamePageRef->SetUIForTutorial(WindAcceleration, WindAngle());
    }
    while (waitingForTutorialTap_) co_await engine::NextFrame();
    NewWindValues(teachesWind);

    co_await engine::Seconds(entryCameraAnimationInitialWaitDuration);
    for (float t = 0; t < cameraTransitionDuration; t += TimeManager::deltaTime()) {
        place(t / cameraTransitionDuration);
        co_await engine::NextFrame();
    }
    place(1);
    co_await engine::Seconds(entryCameraAnimationFinalWaitDuration);
    ShowGhost();
    engine::Routine update = AwaitUpdate();
    co_await update;
    if (updateRequestRequested_) {
        QuitLuckyShot(false, false);
        co_return;
    }
    ShowEnterPopup();
    camera.SetState(CamStates::PrepareStriker);
}

engine::Routine LuckyShotManager::AwaitUpdate() {
    for (float t = 0; updateRequestRequested_ && t < 10; t += TimeManager::deltaTime()) co_await engine::NextFrame();
}

float LuckyShotManager::WindAngle() const {
    return currentLuckyShotData->windDirection == LuckyShotData::WindDirection::Left ? 0 : 180;
}

void LuckyShotManager::NewWindValues(bool afterTutorial) {
    WindDir = {WindAngle() == 0 ? 1.0f : -1.0f, 0, 0};
    WindAcceleration = currentLuckyShotData->windPower + windPowerDelta_;
    LuckyShotIngamePageRef->UpdateWindUi(WindAcceleration, WindAngle(), afterTutorial);
    GameplayManager::Get()->windAngle = engine::ToInt(WindAngle());
    GameplayManager::Get()->windForce = WindAcceleration;
}

void LuckyShotManager::ShowGhost() const {
    if (GhostLineRenderer* ghost = useGhost_ ? Ghost() : nullptr) ghost->Show();
}

void LuckyShotManager::ShowEnterPopup() const {
    UIManager::Get()->PushPopup("LuckyShotEnterPopup");
    LuckyShotIngamePageRef->HideWindUI();
    ReportLuckyStep("EnterPopup");
}

void LuckyShotManager::OnEnterChallenge() {
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnLuckyShotStarted();
    LuckyMatch().playerInputs->EnableInputs();
    ReportLuckyStep("PrepareShot");
    LuckyShotIngamePageRef->UpdateWindUi(WindAcceleration, WindAngle(), false);
}

// --- A shot's result

void LuckyShotManager::OnShotEnded() {
    if (GhostLineRenderer* ghost = Ghost()) ghost->SetCachedData();
    LuckyMatch().playerInputs->DisableInputs();
    responseResult_ = nullptr;
    hasWonPrize_ = lastHitIndex_ != -1;
    rewardCollected_ = !hasWonPrize_;
    StartRoutine(Finish(1, freeShotAvailable_));

    const Vector3 point = targetPlaceholder->ToLocal(lastHitPosition_);
    const float x = engine::Approximately(point.x, 0) ? 0.001f : point.x;  // a zero wouldn't be sent
    ServerConnection::Instance()->SendMinigameResult(lastHitIndex_, currentSetupId_, x, point.y);
}

void LuckyShotManager::OnResultResponse(const vazizo::minigame_response& response) {
    responseResult_ = std::make_shared<vazizo::minigame_response>(response);
    PlayerData::Instance()->SetPremiumLuckyShotOwned(static_cast<int>(response.attempts_left));
    const bool won = response.result == vazizo::minigame_response::result_enum::success && response.prize &&
                     lastHitIndex_ >= 0 && lastHitIndex_ < std::ssize(alreadyWonItems_);
    hasWonPrize_ = won;
    rewardCollected_ = !won;
    clientServerDesync_ = !won && lastHitIndex_ != -1;
    if (AchievementsManager* achievements = AchievementsManager::Instance())
        achievements->AchievementEvent(
            "lucky_shot_event", {{"wind", WindAcceleration},
                                 {"shotStrength", LuckyShotIngamePageRef ? LuckyShotIngamePageRef->lastSwipeSpeed : 0},
                                 {"freeShot", freeShotAvailable_ ? 1 : 0},
                                 {"setupId", currentSetupId_},
                                 {"prize", won ? lastHitIndex_ : -1}});
    if (won) {
        winSomethingThisSession_ = true;
        alreadyWonItems_[lastHitIndex_] = 1;
        LoadPrizes();
    }
    if (auto* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnLuckyShotFinished(won, won ? engine::NameOf(response.prize->type) : "",
                                       won ? static_cast<int>(response.prize->delta_amount) : 0);
    if (freeShotAvailable_) RequestUpdate();
}

// Shows the prize, if there is one. False until the server has answered.
bool LuckyShotManager::ProcessResult() {
    using Type = vazizo::user_info_update::type_enum;
    if (!responseResult_) return false;
    if (!hasWonPrize_) return true;
    const vazizo::user_info_update& prize = *responseResult_->prize;
    const std::string title = Translate("prize_acquired_panel_title"), text = Translate("spin_prize_feedback_descr");
    if (prize.type == Type::coins || prize.type == Type::cash) {
        const PrizeData* ring = GetPrizeData(lastHitIndex_, HasPreviousPrizeConfigurationId());
        LuckyShotIngamePageRef->ShowCurrencyBar();
        UIRoot::Instance()->ShowAcquisitionFeedback(title, text, static_cast<int>(prize.delta_amount),
                                                    prize.type == Type::cash, ring ? ring->iconId : 0,
                                                    !*ServerConnection::UseOfflineBackend, true);
    } else if (prize.type == Type::product || prize.type == Type::timed_bag) {
        const bool isBag = prize.product_id < 1;
        UIRoot::Instance()->ShowAcquisitionFeedback(
            title, text, isBag ? static_cast<int>(responseResult_->timed_bag_id) : static_cast<int>(prize.product_id),
            isBag);
    } else {
        rewardCollected_ = true;  // no popup is shown from which it could be collected
    }
    return true;
}

engine::Routine LuckyShotManager::Finish(float delay, bool wasFreeShot) {
    constexpr float kPatience = 8;  // seconds
    if (lastHitIndex_ != -1 && !activeRadiuses_[lastHitIndex_].collected) {
        co_await engine::Seconds(0.2);
    } else {
        LuckyShotIngamePageRef->StartFeedback(Translate("ui_flyer_lucky_shot_bad"), {0, 0, 0, 1}, {0, 0, 0, 0}, 0.4f);
        GameAudioManager::Instance()->PlayGoalPostExultSoundFK();
    }
    co_await engine::Seconds(delay);
    if (!wasFreeShot && lastHitIndex_ != -1) {
        activeRadiuses_[lastHitIndex_].collected = true;
        target_->MarkAsCollected(lastHitIndex_, activeRadiuses_);
        GameAudioManager::Instance()->PlaySound("lucky_circle_vanishes");
    }

    if (hasWonPrize_) {
        for (float waited = 0; !ProcessResult(); waited += TimeManager::deltaTime()) {
            if (waited >= kPatience) {
                engine::Log::Warning("Lucky Shot result timed out; returning to the menu.");
                QuitLuckyShot(false, false);
                co_return;
            }
            co_await engine::NextFrame();
        }
        ReportLuckyStep("CollectPrize");
        while (!rewardCollected_) co_await engine::NextFrame();
        LuckyShotIngamePageRef->HideCurrencyBar();
        co_await engine::Seconds(1);
    }
    StartRoutine(PrepareNextShot());
}

engine::Routine LuckyShotManager::PrepareNextShot() {
    ReportLuckyStep("CameraFinalAnimation");
    co_await engine::Seconds(0.25);
    UIFader::FadeToBlack(0.3f);
    co_await engine::Seconds(0.3);

    if (clientServerDesync_) NewTarget();
    ShowGhost();
    GameplayManager::Get()->ForcePrepareShot();
    LuckyMatch().playerInputs->DisableInputs();  // until OnEnterChallenge
    LuckyMatch().ballPhysics->SetPellaroPhysics(false);
    GameplayManager::Get()->mainCamera->SetState(CamStates::PrepareStriker);
    if (target_) target_->SetHole({}, 0);

    UIFader::FadeToTransparent(0.25f);
    co_await engine::Seconds(0.35);
    engine::Routine update = AwaitUpdate();
    co_await update;
    ShowEnterPopup();
}

// --- Leaving

void LuckyShotManager::OnPrizesCollected(bool isBag, BagCategory category) {
    if (isBag && responseResult_ && !responseResult_->items_won.empty()) OpenWonBag(category);
    if (hasWonPrize_) rewardCollected_ = true;
}

void LuckyShotManager::OpenWonBag(BagCategory category) {
    *UIOpenBagPage::LastLuckyShotBagReward = SpinAndWinBagReward::WithCards(category, responseResult_->items_won);
    *UIOpenBagPage::FromLuckyShot = true;
    *UIShopPopup::SelectedBagCategory = category;
    UIOpenBagPage::SetOpenSingleBagMode();
    QuitLuckyShot(true, false);
    GameManager::GoToPage("OpenBagPage");
}

void LuckyShotManager::QuitLuckyShot(bool forShop, bool forced) {
    if (!*ChallengeOnGoing) return;
    StopAllRoutines();
    ClearTarget();
    if (GhostLineRenderer* ghost = forShop ? nullptr : Ghost()) ghost->Hide();
    StateData& match = LuckyMatch();
    match.ballPhysics->stopEffectEnable = false;
    match.ballPhysics->SetPellaroPhysics(false);
    GameplayManager::Get()->QuitGame(false);
    match.playerInputs->isTouchingUI = false;
    GameplayManager::Get()->mainCamera->cam()->SetEnabled(false);
    match.ballPhysics->OnChallengeEnded();
    *ChallengeOnGoing = ShotOnGoing = false;

    if (forced) {
        GameAudioManager::Instance()->StopMusic();
        GameManager::Instance()->SetupForOffgame(true, false);
    } else {
        GameManager::GoToPage("MainPage");
    }
    if (!winSomethingThisSession_) ServerConnection::Instance()->SendLSConsolationRequest();
}
