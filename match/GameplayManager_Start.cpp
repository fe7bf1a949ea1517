// How a match begins and ends.
#include "app/AssetBundleDownloadsManager.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/sound/GameplaySounds.h"
#include "career/CareerChapterData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "customization/equipment/PlayerCustomizationDataHolder.h"
#include "engine/draw/Camera.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "match/bot/PlayerAI.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "match/shooting/ShootPositionsGroup.h"
#include "match/skills/SkillsManager.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/crossbar/CrossbarChallengeManager.h"
#include "physics/keeper/GoalkeeperAI.h"
#include "physics/keeper/GoalkeeperBehaviour.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/LuckyShotData.h"
#include "progression/minigames/LuckyShotManager.h"
#include "promotions/game/VazizoPromotions.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "stage/camera/CameraManager.h"
#include "stage/render/DevicePerformanceEvaluator.h"
#include "stage/render/GraphicPerformanceManager.h"
#include "stage/render/MeshRendererDeactivator.h"
#include "stage/weather/WeatherManager.h"
#include "ui/UIRoot.h"

// --- The weather

// The lucky shot keeps its weather for some shots. Then it gets a random one of the chapter with the same stadium.
static WeatherType WeatherOfLuckyShot(WeatherManager& weather, LuckyShotManager& luckyShot) {
    if (!luckyShot.CanChangeWeather()) return luckyShot.CurrentWeather();
    const CareerManager& career = *CareerManager::Instance();
    std::vector<StadiumWP>* list = nullptr;
    for (int id = 1; id <= career.GetCareerMaxChapterID(); ++id) {
        const auto chapter = career.GetChapterUIData(id);
        if (!chapter || chapter->configurationId != luckyShot.currentLuckyShotData->stadiumId) continue;
        list = weather.CareeWPS.Find(chapter->ID);
        break;
    }
    luckyShot.SetWeather(list ? WeatherManager::GetWeatherTypeFromRandomList(*list) : WeatherType::Sunny);
    return luckyShot.CurrentWeather();
}

static WeatherType ChooseWeather(WeatherManager& weather, bool isLuckyShot, const std::string& named) {
    const GameManager* game = GameManager::Instance();
    if (*GameManager::isInCareerMode && game && game->CurrentCareerStageData)
        return WeatherManager::WeatherOfChapter(game->CurrentCareerStageData->chapterID);
    const SpecialEventsManager* events = *GameManager::isInSpecialEventMode ? SpecialEventsManager::Get() : nullptr;
    const auto event = events ? events->ActiveDescription() : nullptr;
    if (auto* list = event ? weather.CareeWPS.Find(event->id) : nullptr)
        return WeatherManager::GetWeatherTypeFromRandomList(*list);
    if (LuckyShotManager* luckyShot = isLuckyShot ? LuckyShotManager::Instance() : nullptr)
        return WeatherOfLuckyShot(weather, *luckyShot);
    return WeatherManager::WeatherFromString(named);
}

void GameplayManager::SetupWeather(GameType gameType, const TierData& tierData) {
    WeatherManager* weather = WeatherManager::Instance();
    if (!weather) return;
    const bool isLuckyShot = gameType == GameType::MiniGame && tierData.miniGameType == MiniGameType::LuckyShot;
    weather->SetWeatherType(ChooseWeather(*weather, isLuckyShot, nextGameWeather));
    weather->SetupAutoConfigurableCharacters(false);  // also sets up the balls
}

// --- The start of a match

// Promotions don't update during a match, and the device's drawing speed is only measured during one.
void GameplayManager::SetPlaying(bool playing) {
    gameStarted_ = playing;
    if (VazizoPromotions* promotions = VazizoPromotions::Instance())
        playing ? promotions->LockUpdates() : promotions->UnlockUpdates();
    DevicePerformanceEvaluator::SetEvaluation(playing);
}

static void ClearSpots(GameType gameType) {
    for (ShotDistance distance : {ShotDistance::Near, ShotDistance::Mid, ShotDistance::Far})
        for (ShootPositionsGroup* group : ShootPositionsGroup::Of(distance))
            if (group->gameType == gameType)
                for (ShootPosition* spot : group->Spots()) spot->ResetFlags();
}

static void CountMatchStart() {
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!achievements || !achievements->IsInitialized()) return;
    const GameManager& game = *GameManager::Instance();
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    achievements->AchievementEvent("match_start", {{"tierNum", game.CurrentTierId},
                                                   {"tierMode", static_cast<int>(game.CurrentGameplay())},
                                                   {"isFriendChallange", friends && friends->ChallengeActive},
                                                   {"isInCareer", *GameManager::isInCareerMode}});
}

void GameplayManager::StartGame(GameType gameType, GameStartFlags flags, const TierData& tierData) {
    if (auto* graphics = GraphicPerformanceManager::Instance()) graphics->OnStartGame();
    cachedShootTaken_.reset();
    minigameEnded_ = toTheBitterEndOngoing = UseReplay = IsReplay = false;
    if (UIIngamePage* page = Page()) {
        page->ResetFeintsToggle();
        page->SetVisibleHitShotOppDest(false, 0);
    }
    SetPlaying(true);
    mainCamera->cam()->SetEnabled(true);
    mainCamera->SetState(CamStates::None);
    if (ServerConnection* connection = ServerConnection::Instance()) connection->isTimeOut = false;
    for (const auto& object : disableObjectsInGame) object->SetActive(false);
    ClearSpots(gameType);
    if (auto* equipment = PlayerCustomizationDataHolder::Get(); equipment && !equipment->PlayerDataReady())
        equipment->ReadPlayerDataFromPrefs(true);
    if (SkillsManager* skills = SkillsManager::Get()) skills->UpdatePlayerSkill();

    StateData& data = stateData_;
    data.OnStartGame(gameType, flags, tierData);
    SetupWeather(gameType, tierData);  // after OnStartGame(), where dressing a bot resets it
    data.ballPhysics->UndoShot();
    data.otherBallPhysics->UndoShot();
    data.ResetPlungeQueue();
    if (data.isPractice) {
        data.ballBonus->ResetParams();
        data.otherBallBonus->ResetParams();
    }
    if (gameType == GameType::Targets) StartRace(data);
    if (gameType == GameType::PenaltyKicks) StartFreeKicks(data, Has(flags, GameStartFlags::StartAsGoalkeeper));
    if (gameType == GameType::MiniGame) StartMiniGame(data);
    if (auto* sounds = Owner().Get<GameplaySounds>()) {
        sounds->PlayAmbientSound();
        sounds->StartRandomSounds();
    }
    CountMatchStart();
}

void GameplayManager::StartRace(StateData& data) {
    playerFsm_.SetState(State::PrepareShot);
    if (!data.otherPlayerActive()) return otherPlayerFsm_.SetState(OtherState::Disabled);
    AwaitOpponentShot();
    data.otherPlayerShots->PlaceStriker(false, data, true);
    ShowOpponentBesidePlayer(data);
}

void GameplayManager::StartFreeKicks(StateData& data, bool asGoalkeeper) {
    if (asGoalkeeper) {
        AwaitOpponentShot();
        playerFsm_.SetState(State::GoalkeeperPrepare);
    } else {
        playerFsm_.SetState(State::PrepareShot);
        AwaitOpponentKeeper();
    }
    data.wallManager->ResetWallCountInGK(data.randomSeed);
    data.wallManager->Setup(data);
    ShowFreeKickWall();
}

// --- The end of a match

void GameplayManager::QuitGame(bool aborted) {
    StateData& data = stateData_;
    if (aborted) {
        AssetBundleDownloadsManager::ResumeAssetBundles();
    } else if (const PlayerData* profile = PlayerData::Instance()) {
        lastNotifiedLevelUp_ = profile->userData.Level();
        lastNotifiedMatchWasLocal_ = data.aiEnabled;
    }
    if (CrossbarChallengeManager* crossbar = CrossbarChallengeManager::Running()) crossbar->EndChallenge();
    if (BoxTakedownChallengeManager* boxes = BoxTakedownChallengeManager::Running()) boxes->EndChallenge();
    data.OnQuitGame();
    data.ballBonus->ResetParams();
    data.otherBallBonus->ResetParams();
    if (auto* sounds = Owner().Get<GameplaySounds>()) {
        sounds->StopAmbientSound();
        sounds->StopRandomSounds();
    }
    SetPlaying(false);
    minigameEnded_ = true;
    isWinningShotShown_ = false;
    if (MeshRendererDeactivator* renderers = std::exchange(meshRendererDeactivator_, nullptr))
        for (int set : {0, 1}) renderers->ActivateSet(set);

    for (PlayerShots* shots : {data.playerShots.Get(), data.otherPlayerShots.Get()}) shots->StopAllRoutines();
    data.otherPlayerShots->StopIndicatorMovement();
    for (GoalkeeperBehaviour* keeper : {data.goalkeeper.Get(), data.otherGoalkeeper.Get()}) keeper->StopAllRoutines();
    delayedShot_.Stop();
    data.otherGoalkeeperAI->EndPlunge(data);
    data.otherPlayerAI->StopFeigning();
}

void GameplayManager::OnOpponentLeaveReceived() {
    if (!gameStarted_ || toTheBitterEndOngoing) return;
    toTheBitterEndOngoing = true;
    delayedShot_.Stop();
    otherPlayerFsm_.SetState(OtherState::Disabled);
    stateData_.otherBallPhysics->UndoShot();
    stateData_.HideOpponent();
    UIIngamePage* page = Page();
    if (!page) return;
    UIRoot::Instance()->RemoveWaitingMiniPanel();
    page->SetVisibleHitShotOppDest(true, 0);
    page->ShowOpponentNotificationArea("gameend_opponent_left_descr");
}

// --- The level of the last match

void GameplayManager::OnLevelUpNotified(int level) {
    if (lastNotifiedLevelUp_ < level) SessionStateReceived();
}

void GameplayManager::SessionStateReceived() {
    lastNotifiedLevelUp_ = 0;
    lastNotifiedMatchWasLocal_ = false;
}

void GameplayManager::OnDisconnected() {
    showEndMinigameRoutine_.Stop();
    SessionStateReceived();
    if (GameManager* game = GameManager::Instance()) game->StopReward();
}
