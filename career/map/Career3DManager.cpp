#include "career/map/Career3DManager.h"

#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/resources/ResourcesUnloaderManager.h"
#include "career/CareerChapterData.h"
#include "career/CareerStageData.h"
#include "career/map/Career3DStageHandler.h"
#include "career/map/CareerSnapsHandler.h"
#include "career/map/QuantizedDragMovementFollower.h"
#include "career/map/UICareer3DPage.h"
#include "career/map/UIPlayerLabel.h"
#include "career/snaps/CareerSnapsDownloadsManager.h"
#include "career/tiers/TiersAndStadiumsDownloadsManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "engine/ui/CanvasGroup.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "stage/lighting/LightingManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/personalization/StadiumTexturesLocalLoader.h"
#include "stage/weather/WeatherManager.h"
#include "ui/dialogs/UILoader.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIFader.h"
#include "ui/UIRoot.h"

using namespace engine;

DESCRIBE(Career3DManager) {
    FIELDS(quantizedDragMovementHandler, career3DStadiumHandler, career3DStageHandler, career3DCamera);
    FIELDS(playerLabelCanvas, uiPlayerLabel, playerLabelScaleFactor, frameDelayer);
    METHODS(IsLoaded, AnimateToPlayerStage, FakeProgressAnimation);
}

void Career3DManager::OnCreate() {
    if (playerLabelCanvas) playerLabelCanvasGroup_ = playerLabelCanvas->Get<CanvasGroup>();
    career3DStadiumHandler->OnUnlockStageAnimationEnded.Add(this, &Career3DManager::OnChapterUnlocked);
    career3DStadiumHandler->OnMoveAnimationEnded.Add(this, &Career3DManager::OnMoveAnimationEnded);
    career3DStadiumHandler->OnCenterStadiumChanged.Add([this](const auto& stadium) {
        centerChapter_ = chapterToShow_ = stadium.id;
        TellChapter(stadium.id);
    });
    career3DStageHandler->OnStageUpdateAnimationEnded.Add(this, &Career3DManager::OnMedalsShown);
    career3DStageHandler->OnStageUnlockAnimationEnded.Add(this, &Career3DManager::OnStageUnlocked);
    career3DStageHandler->OnStagesChaged.Add(this, &Career3DManager::SetupPlayerLabel);
    if (frameDelayer) {
        frameDelayer->OnAllCurrentRequestsFulfilled.Add(this, &Career3DManager::OnRequestsFulfilled);
        frameDelayer->OnAllCurrentRequestsFailed.Add(this, &Career3DManager::OnRequestsFailed);
    }
    if (*PREWARM) {
        career3DStadiumHandler->Prewarm();
        career3DStageHandler->Prewarm();
    }
    FitCamera();
}

void Career3DManager::OnStart() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Subscribe(this);
}

void Career3DManager::OnEnd() {
    if (ServerConnection* connection = ServerConnection::Instance()) connection->Unsubscribe(this);
}

void Career3DManager::OnConnectionLost(bool requested) {
    if (requested || !*GameManager::isInCareerMode) return;
    EndCareer(false);
    UIManager::Get()->GoToPage("MainPage");
    UIRoot::Instance()->RemovePanelsConnectionLost(true);
}

// ---- Loading

// The average progress of the two managers that download the map's pictures; nullopt when both are idle.
static std::optional<float> RunningDownloads() {
    const AssetBundleDownloadsManager* managers[] = {TiersAndStadiumsDownloadsManager::Get(),
                                                     CareerSnapsDownloadsManager::Get()};
    float share = 0;
    bool isBusy = false;
    for (const AssetBundleDownloadsManager* manager : managers) {
        isBusy |= manager->GetState() != AssetBundleDownloadsManager::DownloadManagerState::Idle;
        share += manager->GetMandatoryPercentage() / 2;
    }
    return isBusy ? std::optional(share) : std::nullopt;
}

static void ShowLoadedCareer() {
    UIFader::Instance()->loading = false;
    UIRoot::Instance()->Career3DPage->ShowCareer();
}

bool Career3DManager::StartCareer() {
    isLoaded_ = *GameManager::isInCareerMode = true;
    StadiumTexturesLocalLoader::EnsureRegistered();
    ComputeWeatherForStadiums();
    if (!hasFocus_ && frameDelayer) {
        restartCompletely_ = true;
        return false;
    }

    SetUserDragEnabled(false);
    loadingAborted_ = false;
    FreezeRequiredStars();
    CareerSnapsHandler::Get()->OnStartCareer();
    if (!frameDelayer) {
        if (!RunningDownloads()) return true;
        StartRoutine(WaitForDownloads());
        return false;
    }

    ShowCamera(true);
    UIFader::Instance()->loading = true;
    frameDelayer->AddRequest(std::make_shared<FrameDelayedCallbackInvocationRequest>([](int /*step*/) {
        LightingManager::Instance()->SetState(LightStates::Career);  // in its own frame: it also changes shaders
        return true;
    }));
    frameDelayer->AddRequest(std::make_shared<FrameDelayedObjectActivationRequest>(std::vector{playerLabelCanvas}));
    career3DStadiumHandler->FillInFrameDelayer(*frameDelayer);
    career3DStageHandler->instantiator->FillInFrameDelayer(*frameDelayer);
    GameplayManager::Get()->FillInFrameDelayer(*frameDelayer, career3DCamera->Owner());
    return false;
}

// Chapters that the player has reached stay open, however many stars they require.
void Career3DManager::FreezeRequiredStars() {
    const CareerManager* progress = CareerManager::Instance();
    const int reached = progress->GetStageData(progress->GetCurrentStageId())->chapterID;
    for (int id : progress->GetChapterIdsList())
        if (const auto chapter = progress->GetChapterData(id))
            chapter->thisSessionRequiredStars = id > reached ? chapter->requiredStars : progress->GetPlayerStars();
}

void Career3DManager::OnRequestsFulfilled() {
    GameplayManager::Get()->OnFrameDelayerEnded();
    if (loadingAborted_)
        UIFader::Instance()->loading = false;
    else if (RunningDownloads())
        StartRoutine(WaitForDownloads());
    else
        ShowLoadedCareer();
}

void Career3DManager::OnRequestsFailed() {
    EndCareer(false);
    restartCompletely_ = !loadingAborted_;
}

Routine Career3DManager::WaitForDownloads() {
    while (!loadingAborted_) {
        co_await EndOfFrame();
        const std::optional<float> share = RunningDownloads();
        UILoader::Get()->SetProgressBar(share.has_value(), share.value_or(0));
        if (share || loadingAborted_) continue;
        ShowLoadedCareer();
        co_return;
    }
}

void Career3DManager::OnApplicationFocus(bool focused) {
    hasFocus_ = focused;
    if (focused && std::exchange(restartCompletely_, false)) StartCareer();
}

void Career3DManager::AbortLoading() {
    restartCompletely_ = false;
    loadingAborted_ = true;
    Show(career3DCamera, false);
}

void Career3DManager::ComputeWeatherForStadiums() {
    static constexpr const char* kDrawnAt = "LastCareerWeatherUpdateTimestamp";
    WeatherManager* weather = WeatherManager::Instance();
    if (PlayerData::Instance()->userData.Level() < weather->minLevel) return;

    Settings& settings = Settings::Shared();
    const int now = ToInt(GameUtils::GetCurrentUnixTimestamp()), drawnAt = settings.GetInt(kDrawnAt, -1);
    const bool isDue = drawnAt < 0 || weather->CareerUpdateInterval * 3600 < static_cast<float>(now - drawnAt);
    if (isDue) settings.SetInt(kDrawnAt, now);

    for (const auto& [id, chapter] : CareerManager::Instance()->GetChaptersList()) {
        const auto look = StadiumPersonalization::Get()->GetCareerStadiumConfiguration(chapter->configurationId);
        if (!look) continue;
        const std::string key = Str("Stadium", look->id, "LastWeather");
        if (auto* chances = weather->CareeWPS.Find(id); chances && (isDue || !settings.Has(key)))
            settings.SetText(key, NameOf(WeatherManager::GetWeatherTypeFromRandomList(*chances)));
        if (!ParseEnum(settings.GetText(key), look->weatherCondition)) look->weatherCondition = WeatherType::Sunny;
    }
    settings.Save();
}

// ---- Showing and hiding

void Career3DManager::OnShowCareer(bool dontUpdateGfx) {
    const CareerManager* progress = CareerManager::Instance();
    isHiding_ = false;
    StadiumTexturesLocalLoader::EnsureRegistered();
    labelStaysBehind_ = true;
    uiPlayerLabel->FillData();
    if (!dontUpdateGfx) {
        ShowCurrentProgress();
        SetLabelAlpha(1);
    }

    const int chapter = chapterToShow_.value_or(progress->GetStageData(progress->GetCurrentStageId())->chapterID);
    career3DStadiumHandler->Configure(*quantizedDragMovementHandler, *career3DStageHandler, progress->StagesData(),
                                      progress->GetAllChaptersUIData(), dontUpdateGfx, chapter);
    ShowCamera(true);
    career3DCamera->SetHandler(quantizedDragMovementHandler);
    LightingManager::Instance()->SetState(LightStates::Career);
    UIBackgroundController::Instance()->PauseRendering();
    coroutinePaused_ = false;
    AllowInput(true);
    isShowing_ = true;
    CareerSnapsHandler::Get()->OnShowCareer();
}

void Career3DManager::OnHideCareer() {
    if (!isShowing_) return;
    isHiding_ = true;
    CutProgressShort();
    ShowCamera(false);
    UIBackgroundController::Instance()->ResumeRendering();
    career3DStadiumHandler->Free();
    Show(playerLabelCanvas, false);
    isShowing_ = false;
}

void Career3DManager::EndCareer(bool /*forced*/) {
    if (!isLoaded_) return;
    if (!isHiding_) OnHideCareer();
    CareerSnapsHandler::Get()->UnloadAll();
    career3DStadiumHandler->Destroy();
    career3DStageHandler->instantiator->Destroy();
    *GameManager::isInCareerMode = *GameManager::wasInCareerModeBefore = false;
    chapterToShow_.reset();
    careerUpdateData_.reset();  // the next map shows the current state, without an animation
    if (auto* unloader = ResourcesUnloaderManager::Get()) unloader->RequestUnloadUnusedAssets(false, 0.85f);
    isLoaded_ = false;
}

void Career3DManager::ShowCurrentProgress() {
    career3DStadiumHandler->SetMedalOwned(CareerManager::Instance()->GetPlayerStars());
    career3DStageHandler->currentStage = CareerManager::Instance()->GetCurrentStageId();
}

void Career3DManager::ShowCamera(bool shown) {
    cameraWasPaused_ = false;
    quantizedDragMovementHandler->TempBypassUserInteraction(false);
    Show(career3DCamera, shown);
}

void Career3DManager::PauseRendering() {
    if (!career3DCamera->Owner().IsActive()) return;
    CutProgressShort();  // otherwise its panels would open over what covers the map
    Show(career3DCamera, false);
    cameraWasPaused_ = true;
    quantizedDragMovementHandler->TempBypassUserInteraction(true);
}

void Career3DManager::ResumeRendering() {
    if (cameraWasPaused_) ShowCamera(true);
}

void Career3DManager::RefreshCareerStadiumVisuals() {
    career3DStadiumHandler->RefreshVisibleStadiumVisuals();
}

void Career3DManager::PlaceFriends(const CareerManager::FriendsByStage& /*friendsProgressData*/) {
    career3DStageHandler->instantiator->RefreshFriends();
    UIRoot::Instance()->Career3DPage->UpdateFriendsAboveAndBelow();
}

// ---- The player's label

void Career3DManager::SetupPlayerLabel() {
    const CareerManager* progress = CareerManager::Instance();
    const int stageId = labelStaysBehind_ && animation_ ? animation_->playerIsOnStageId : progress->GetCurrentStageId();
    const Career3DStageInstance* pad = career3DStageHandler->GetInGameStage(stageId);
    Show(playerLabelCanvas, pad != nullptr);
    if (pad && playerLabelCanvas) {
        playerLabelCanvas->SetPosition(pad->playerLabelPlaceholder->Position());
        playerLabelCanvas->SetLocalScale(pad->Owner().LocalScale() * playerLabelScaleFactor);
    }
    OnPlayerLabelSetted.Invoke(stageId, progress->GetStageData(stageId)->chapterID);
}

void Career3DManager::SetLabelAlpha(float alpha) {
    if (playerLabelCanvasGroup_) playerLabelCanvasGroup_->SetAlpha(alpha);
}

// ---- The camera, and the chapter in view

void Career3DManager::FitCamera() {
    Camera& camera = *career3DCamera->Get<Camera>();
    camera.fieldOfView = camera.Aspect() < 0.56f ? 68 : 60;
}

void Career3DManager::AllowInput(bool allowed) {
    *UICareer3DPage::canTap = allowed;
    SetUserDragEnabled(allowed);
}

void Career3DManager::SetUserDragEnabled(bool enabled) {
    quantizedDragMovementHandler->SetUserInteractable(enabled);
}

void Career3DManager::AnimateToPlayerStage() {
    if (animation_) return;
    const CareerManager* progress = CareerManager::Instance();
    AllowInput(false);
    career3DStadiumHandler->AnimateMoveToStage(progress->GetStageData(progress->GetCurrentStageId())->chapterID);
}

void Career3DManager::SetNormalizedPosition(float pos) {
    quantizedDragMovementHandler->SetAbsoluteNormalizedPosition(pos, true, true);
}

void Career3DManager::SetPositionOnStadium() {
    using Drag = QuantizedDragMovementHandler;
    quantizedDragMovementHandler->AnimateToClosestKeyPositionOfType(Career3DStadiumHandler::kMoveAnimation,
                                                                    Drag::KeyPositionType::Primary, false, true, 0.5f,
                                                                    Drag::Ease::InOutSin);
}

void Career3DManager::TellChapter(int chapterId) {
    OnCurrentVisualizedChapterChanged.Invoke(chapterId);
    CareerSnapsHandler::Get()->DownloadSnapsForChapter(chapterId);
}

void Career3DManager::PretendChapter(std::optional<int> chapterId) {
    if (chapterId && chapterId != GetCurrentVisualizedChapter()) TellChapter(*chapterId);
    fakeChapter_ = chapterId;
}

void Career3DManager::SetFakeVisualizedChapterValue() {
    PretendChapter(nextFakeChapter_);
}
