#include "app/GameManager.h"

#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "career/lives/CareerHealthBarHandler.h"
#include "career/map/Career3DManager.h"
#include "career/tiers/TierData.h"
#include "config/ConfigurationManager.h"
#include "core/TimeManager.h"
#include "economy/goods/WelcomeBonusManager.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "economy/wheel/UIWheelPanel.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "events/ActiveEventState.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "localbackend/match/FakeServer.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "progression/achievements/AchievementsManager.h"
#include "screens/match/ingame/LevelManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "services/notices/NotificationsManager.h"
#include "services/platform/VazizoSocialPlatformManager.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "stage/camera/CameraManager.h"
#include "stage/lighting/StageGraphicManager.h"
#include "stage/personalization/StadiumPersonalization.h"
#include "stage/render/GraphicPerformanceManager.h"
#include "stage/weather/WeatherManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using engine::Settings;
using Role = GameManager::AttackerDefenderRoleType;

DESCRIBE(GameManager) {
    FIELDS(IngameElementsOnOff, IngameElementsOffOnly, CurrentTierId, IsInCutScene);
    METHODS(ResetGameplay, OnSwitchRolesBtReleased, IsOffgame, OnAbortMatch, OnConnectionLost, OnNetworkNotReachable);
}

GameManager* GameManager::Instance() {
    return *engine::instanceOf<GameManager>;
}

// --- The session

void GameManager::OnCreate() {
    *engine::instanceOf<GameManager> = this;
    ReadSettings();
}

void GameManager::ReadSettings() {
    Settings& settings = Settings::Shared();
    *DiagonalForShotsEnabled = settings.GetInt("DiagonalForShotsEnabled") > 0;
    *UsePracticeSolo = settings.GetInt("UsePracticeSolo", 1) > 0;
    *BotEnabled = settings.GetInt("BotEnabled") > 0;
    *ForceBotEnabled = settings.GetInt("BotEnabled") == 1;
    *NoBotLogicEnabled = settings.GetInt("BotLogicEnabled") == 1;
    *ReceiveFriendsOnlineStatusEnabled = settings.GetInt("ReceiveFriendsOnlineStatus") == 1;
    FirstSession = settings.GetInt("first_session", 1) == 1;
    settings.SetInt("first_session", 0);
    settings.Save();
}

bool GameManager::ShootAndMoveInputMode() const {
    return Settings::Shared().GetInt("ShootAndMove") == 1;
}

bool GameManager::DiscardEndSwipe() const {
    return Settings::Shared().GetInt("DiscardEndSwipe", 1) == 1;
}

void GameManager::OnStart() {
    SubscribeToAchievements();
    if (WelcomeBonusManager* bonus = WelcomeBonusManager::Get())
        bonus->OnWelcomeBonusReceived.Add(this, &GameManager::OnWelcomeBonusReceived);
}

void GameManager::SubscribeToAchievements() {
    using Report = AchievementsManager::AchievementAndroidEventArgs;
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!achievements) return;
    achievements->OnUpdateInterface.Add(&GameManager::UpdateInterface);
    if (ConfigurationManager::ShouldSkipNativeAchievementsInit()) return;
    achievements->OnAchievementProgress.Add([](const Report& report) {
        if (auto* service = VazizoSocialPlatformManager::Instance())
            service->ProgressAchievement(report.androidId, report.progress, report.callback);
    });
    achievements->OnAchievementUnlock.Add([](const Report& report) {
        if (auto* service = VazizoSocialPlatformManager::Instance())
            service->UnlockAchievement(report.androidId, report.callback);
    });
}

void GameManager::UpdateInterface() {
    if (UIManager* screens = UIManager::Get()) screens->Owner().Broadcast("UpdateInterface");
}

void GameManager::OnFrame() {
    const PlayerData* player = PlayerData::Instance();
    if (!isOffgame_ || *FreeSpinAvailable || !player || player->GetDailySpinLeft() > 0) return;
    *FreeSpinAvailable = UpdateFreeSpinReady(true);
    if (UIWheelPanel* wheel = *FreeSpinAvailable ? OpenWheel() : nullptr) wheel->OnFreeSpinAvailable();
}

UIWheelPanel* GameManager::OpenWheel() {
    const UIRoot* root = UIRoot::Instance();
    return root && root->wheelPanel.IsActive() ? root->wheelPanel.Object()->Get<UIWheelPanel>() : nullptr;
}

void GameManager::InitSession() {
    if (std::exchange(IsInitialized, true)) return;
    if (LevelManager* level = LevelManager::Instance()) level->Owner().Broadcast("OnInitSession");
}

void GameManager::Initialize() {
    if (LevelManager* level = LevelManager::Instance()) level->Owner().Broadcast("OnLevelStarted");
}

// --- What is played

// nullptr in the gallery, which shows the pitch without the match page.
static UIIngamePage* MatchDisplay() {
    return UIRoot::Instance() ? UIRoot::Instance()->IngamePage.Get() : nullptr;
}

void GameManager::StartGameplay(std::shared_ptr<const TierData> tierData, int roomID) {
    using SwapLogic = TurnManager::TurnSwapLogic;
    ServerConnection* connection = ServerConnection::Instance();
    if (connection) {
        connection->shotsTimeoutArrivedPlayer = connection->shotsTimeoutArrivedOpponent = false;
        connection->turnEndSent = connection->aiTurnEndSent = false;
    }
    CurrentTierData = tierData;
    currentGameplay_ = tierData->gameplayType;
    currentRule_ = tierData->gameplayRuleType;
    if (LevelManager* level = LevelManager::Instance()) level->ResetPositions();
    const bool isFreeKicks = currentGameplay_ == GameplayTypes::Penaltykick;
    const bool isAlone = currentGameplay_ == GameplayTypes::Practice || currentGameplay_ == GameplayTypes::MiniGame;
    if (auto* analytics = isAlone ? nullptr : VazizoAnalyticsEvents::Instance())
        analytics->OnMatchMakingStart(isFreeKicks, tierData->id);

    if (isAlone || currentGameplay_ == GameplayTypes::Tutorial) {
        StartSoloGameplay(*tierData);
    } else if (isFreeKicks || currentGameplay_ == GameplayTypes::TargetRace) {
        TurnManager::Instance()->SetSwapLogic(isFreeKicks ? SwapLogic::AttackerDefender : SwapLogic::Together);
        if (connection) connection->StartMultiplayerSession(roomID);
    }
    if (Career3DManager* map = IsFriendChallenge() && *wasInCareerModeBefore ? Career3DManager::Instance() : nullptr)
        map->EndCareer(true);
}

// The tutorial starts its match itself.
void GameManager::StartSoloGameplay(const TierData& tier) {
    using SwapLogic = TurnManager::TurnSwapLogic;
    const bool isTutorial = currentGameplay_ == GameplayTypes::Tutorial;
    if (UIIngamePage* display = MatchDisplay())
        isTutorial ? display->SetupFramesForShots() : display->SetupFramesForPracticeShots();
    if (ServerConnection* connection = ServerConnection::Instance()) connection->multiplayerMatchActive = false;
    TurnManager::Instance()->SetSwapLogic(isTutorial ? SwapLogic::AttackerDefender : SwapLogic::OnlyPlayer);
    TurnManager::Instance()->StartTurn();
    if (currentGameplay_ == GameplayTypes::Practice)
        GameplayManager::Get()->StartGame(GameType::Targets, GameStartFlags::Practice, tier);
    else if (!isTutorial)
        GameplayManager::Get()->StartGame(GameType::MiniGame, GameStartFlags::SinglePlayer, tier);
    GameAudioManager::Instance()->PlayIngameMusic();
}

bool GameManager::IsFriendChallenge() {
    const PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    return friends && friends->ChallengeActive;
}

// A copy of the event's last tier for a shooting race, or for another gameplay; nullptr if there is none.
static std::shared_ptr<TierData> TierOfEvent(const ActiveEventState& event, bool shootingRace) {
    std::shared_ptr<TierData> found;
    for (int id : event.allowedTierIds)
        if (auto tier = ConfigurationManager::Instance()->tiersData.Get(id))
            if ((tier->gameplayType == GameplayTypes::TargetRace) == shootingRace) found = tier;
    return found ? found->Clone() : nullptr;
}

void GameManager::StartSpecialEventGame(bool shootingRace) {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    const auto event = events ? events->GetActiveEvent() : nullptr;
    if (!event) return;
    if (event->customFee > 0 && !PlayerData::Instance()->CanAfford(CurrencyType::SoftCurrency, event->customFee)) {
        *UIShopScrollerPage::shopOpenedFromFooter = false;
        return OpenShopFor(CurrencyType::SoftCurrency);
    }
    const std::shared_ptr<TierData> tier = TierOfEvent(*event, shootingRace);
    if (!tier || tier->IsComingSoonBlocked() || !tier->IsTierRedyOnDevice()) return;
    tier->entryFee = event->customFee;
    tier->prize = event->customPrize;
    tier->taxes = 0;
    if (auto stadiums = StadiumPersonalization::Get()->GetAllAvailableStadiumConfigurations();
        stadiums && !stadiums->empty())
        tier->stadiumId = GameUtils::Random(*stadiums)->id;
    tier->stageName =
        ConfigurationManager::Instance()->GetWeightedRandomSceneForStadium(event->thisEventId, tier->stageName);

    CurrentTierId = tier->id;
    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) friends->ChallengeActive = false;
    *UIMatchMakingPage::StageToLoad = tier->stageName;
    *UIMatchMakingPage::StageIsExternal = tier->package != StagePackage::Local;
    *isInSpecialEventMode = true;
    StartGameplay(tier, tier->id);
}

void GameManager::StartMultiplayerGameplayConfirm(GameplayTypes eType, bool isStartingPlayer) {
    TurnManager::Instance()->StartTurn();
    const GameStartFlags flags = *BotEnabled ? GameStartFlags::AgainstBot : GameStartFlags{};
    if (eType == GameplayTypes::TargetRace) {
        GameplayManager::Get()->StartGame(GameType::Targets, flags, *CurrentTierData);
    } else if (eType == GameplayTypes::Penaltykick) {
        GameplayManager::Get()->StartGame(GameType::PenaltyKicks,
                                          isStartingPlayer ? flags : flags | GameStartFlags::StartAsGoalkeeper,
                                          *CurrentTierData);
        SetRoles(isStartingPlayer);
        ShowRoles();
    }
    StartGameplayTime = TimeManager::time();
    GameAudioManager::Instance()->PlayIngameMusic();
    UIManager::Get()->GoToPage("IngamePage");
}

void GameManager::ResetGameplay() {
    if (currentGameplay_ != GameplayTypes::Practice) return;
    auto tier = std::make_shared<TierData>();
    tier->gameplayType = GameplayTypes::Practice;
    tier->stadiumId = StadiumPersonalization::DefaultStadiumConfigId;
    StartGameplay(tier, 1);
}

// --- Roles in free kicks

void GameManager::SetRoles(bool playerAttacks) {
    PlayerAttackerDefenderRole = playerAttacks ? Role::Attacker : Role::Defender;
    OpponentAttackerDefenderRole = playerAttacks ? Role::Defender : Role::Attacker;
}

void GameManager::ShowRoles() {
    if (UIIngamePage* display = MatchDisplay()) display->SetupFramesForAttackerDefender();
}

void GameManager::SwitchToAttacker(bool newPos) {
    SetRoles(true);
    GameplayManager::Get()->SwitchToStriker(newPos);
}

void GameManager::SwitchToDefender(bool newPos) {
    SetRoles(false);
    GameplayManager::Get()->SwitchToGoalkeeper(newPos);
}

void GameManager::SwitchRoles(bool newPos) {
    PlayerAttackerDefenderRole == Role::Attacker ? SwitchToDefender(newPos) : SwitchToAttacker(newPos);
    ShowRoles();
}

void GameManager::KeepRoles(bool newPos) {
    PlayerAttackerDefenderRole == Role::Attacker ? SwitchToAttacker(newPos) : SwitchToDefender(newPos);
    ShowRoles();
}

void GameManager::ForceRole(Role role) {
    if (role == PlayerAttackerDefenderRole) return;
    if (role == Role::Defender)
        SwitchToDefender(true);
    else if (PlayerAttackerDefenderRole != Role::Attacker)
        SwitchToAttacker(true);
}

// --- Switching between menus and match

static void PutMatchAway(bool initialize) {
    if (WeatherManager* weather = WeatherManager::Instance()) weather->ResetWeather();
    if (FakeServer* botServer = FakeServer::Instance()) botServer->ActivateBot(false);
    if (TurnManager* turns = TurnManager::Instance()) turns->ResetTurn();
    if (UIRoot* root = UIRoot::Instance()) root->RemoveWaitingMiniPanel();
    if (GameplayManager* match = GameplayManager::Get()) {
        const StateData& data = match->GetStateData();
        if (data.ballPhysics && !initialize) data.ballPhysics->Owner().SetActive(false);
        for (const auto& ball : data.otherPlayerBalls) ball->Owner().SetActive(false);
        // Otherwise wall and camera would still be drawn behind the menus.
        data.wallManager->HideWall();
        match->mainCamera->cam()->SetEnabled(false);
    }
    if (ServerConnection* connection = ServerConnection::Instance()) connection->StopStartTurnReceivedDelayed();
}

static void ShowMenuBackground(bool shown) {
    if (auto* camera = engine::World::FindFirst<UIBackgroundCamera>(true)) camera->Owner().SetActive(shown);
    if (auto* background = UIBackgroundController::Instance()) background->Owner().SetActive(shown);
}

void GameManager::SetupForOffgame(bool menus, bool initialize) {
    if (auto* performance = GraphicPerformanceManager::Instance()) performance->OnSetupForOffGame(menus);
    isOffgame_ = menus;
    if (menus)
        PutMatchAway(initialize);
    else if (CareerHealthBarHandler* lives = UIRoot::Instance() ? UIRoot::Instance()->careerHealthUI.Get() : nullptr)
        lives->EnableHealthUpdate(false);
    ShowMenuBackground(menus);
    if (StageGraphicManager* stage = StageGraphicManager::Instance()) {
        stage->SetStageActive(!menus);
        menus ? stage->SetupOffgameAmbientLight() : stage->SetupIngameAmbientLight();
    }
    if (menus) GameAudioManager::Instance()->PlayOffgameMusic();
    IngameElementsHandling(!menus);
    if (NotificationsManager* notices = NotificationsManager::Instance()) notices->OnStateChanged();
}

void GameManager::IngameElementsHandling(bool isInGame) {
    for (const auto& object : IngameElementsOnOff) object->SetActive(isInGame);
    if (!isInGame)
        for (const auto& object : IngameElementsOffOnly) object->SetActive(false);
    if (GameplayManager* match = GameplayManager::Get()) match->IngameElementsHandling(isInGame);
}

void GameManager::OnChangingToPage(std::string_view page, bool /*immediately*/) {
    UIBackgroundController* background = UIBackgroundController::Instance();
    if (auto state = UIBackgroundController::StateOfPage(page); state && background) background->SetState(*state);
}

void GameManager::GoToPage(std::string_view page) {
    if (GameManager* game = Instance()) game->OnChangingToPage(page);
    UIManager::Get()->GoToPage(page);
}
