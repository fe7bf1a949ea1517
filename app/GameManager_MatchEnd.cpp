// The end of a match: played to the end, given up, or disconnected. And the reward scene that follows it.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/GameUtils.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/state/AppStateManager.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/map/Career3DManager.h"
#include "career/map/UICareer3DPage.h"
#include "career/tiers/TierData.h"
#include "economy/balls/BallsBonuses.h"
#include "economy/shop/UIShopPopup.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/ui/RectTransform.h"
#include "localbackend/economy/OfflineCurrencyHelper.h"
#include "localbackend/match/FakeServer.h"
#include "localbackend/OfflineBackendService.h"
#include "match/clock/TurnManager.h"
#include "match/GameplayManager.h"
#include "match/shooting/LookAtShotPos.h"
#include "net/LoginManager.h"
#include "net/ServerConnection.h"
#include "physics/keeper/LookAtTarget.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "screens/match/ingame/LevelManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/menu/connection/UINetworkError.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "stage/animation/AnimatorHandler.h"
#include "stage/camera/CameraManager.h"
#include "stage/crowd/CrowdManager.h"
#include "stage/lighting/LightingManager.h"
#include "stage/weather/WeatherManager.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using engine::Ref;
using engine::SceneObject;

void GameManager::EndGameplay(bool fromRewardPage) {
    FakeServer* botServer = FakeServer::Instance();
    ServerConnection* connection = ServerConnection::Instance();
    botServer->firstMatchAfterTutorial = false;
    UIRoot::Instance()->RemoveWaitingPanel();
    UIRoot::Instance()->RemoveWaitingMiniPanel();
    if (*BotEnabled) botServer->EndBotMatch();
    botServer->ActivateBot(false);
    TurnManager::Instance()->ResetTurn();
    if (!fromRewardPage) connection->EndGame();
    if (GameAudioManager* audio = GameAudioManager::Instance(); audio && !audio->PlayOffgameMusic())
        audio->FadeMusicToValue(4.5f, GameAudioManager::STANDARD_MUSIC_VOLUME);
    UIFader::Instance()->Reset();
    connection->RemoveMinimizePanel();
    *BotEnabled = false;
}

// --- Aborted matches

static void ReportAbort(GameplayTypes gameplay, bool hasQuit, bool isCutOff) {
    VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance();
    if (!analytics) return;
    const TutorialManager* tutorials = TutorialManager::Get();
    if (tutorials && (tutorials->IsInState(TutorialStates::MatchWithBotShootingRace) ||
                      tutorials->IsInState(TutorialStates::MatchWithBotFreeKicks))) {
        if (hasQuit) analytics->OnTutorialMatchQuit();
        if (isCutOff) analytics->OnTutorialMatchDisconnected();
    }
    if (gameplay == GameplayTypes::Practice)
        analytics->OnPracticeEnd();
    else if (gameplay != GameplayTypes::Tutorial)
        analytics->OnMatchAborted();
}

static bool IsMiniGamePlayed() {
    return GameplayManager::Get()->GetStateData().gameType == GameType::MiniGame;
}

void GameManager::OnAbortMatch(std::string_view condition) {
    const bool hasQuit = condition == "quit", isCutOff = condition == "connection_lost";
    ServerConnection* connection = ServerConnection::Instance();
    ReportAbort(currentGameplay_, hasQuit, isCutOff);
    if (IsInPracticeGameplay())
        SetupForOffgame(true, false);
    else
        LeaveMatchAsLoser();
    EndGameplay(false);
    if (!connection->exceptionCatched) connection->GetUserInfo();
    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) friends->ChallengeActive = false;
    const bool returns = hasQuit || isCutOff;
    const bool retries = returns && std::exchange(connection->retryConnection, false) && !connection->IsConnected();
    if (returns && !retries && *isInCareerMode) BookCareerGame(hasQuit);
    GameplayManager::Get()->QuitGame(returns);  // hides the player's figure: so before the main page, which shows it
    if (retries)
        LoginManager::Instance()->PreloaderLogin("OnAbortMatch", false);
    else if (returns)
        ReturnToMenus();
    IsInCutScene = false;
    connection->state = ClientState::Offgame;
    if (!isOffgame_) ResetGameplay();  // behind the menus, practice would silence their music and take swipes
}

// The balls' bonus for losses refunds a part of the fee.
void GameManager::LeaveMatchAsLoser() {
    if (!IsMiniGamePlayed()) {
        const int fee =
            *isInCareerMode && CurrentCareerStageData ? CurrentCareerStageData->entryFee() : CurrentTierData->entryFee;
        const float bonus = IsFriendChallenge() ? 0 : BallsBonuses::Get()->GetBallBonusValueByType(BallBonusType::loss);
        if (*ServerConnection::UseOfflineBackend && OfflineBackendService::Instance())
            OfflineBackendService::SynchronizeCurrencyBalances();
        else
            PlayerData::Instance()->AddSoftCurrency(OfflineCurrencyHelper::CalculateLossRefund(fee, bonus));
    }
    if (LuckyShotManager* luckyShot = LuckyShotManager::Running()) luckyShot->QuitLuckyShot(false, true);
    RaiseMatchEndPromotionEvents(false, *CurrentTierData);
}

// 0 unless the game had ended before the player left it.
static int MedalsWon() {
    const GameplayManager& match = *GameplayManager::Get();
    if (IsMiniGamePlayed()) return match.IsMinigameEnded() ? match.lastMinigameResult : 0;
    const ServerConnection& connection = *ServerConnection::Instance();
    const bool hasWon = connection.waitingForResults && connection.CurrentEndGameStatus.GetGameWon();
    return hasWon ? GameManager::Instance()->CurrentCareerStageData->starsWon : 0;
}

void GameManager::BookCareerGame(bool hasQuit) {
    ServerConnection* connection = ServerConnection::Instance();
    const int medals = MedalsWon();
    if (hasQuit && medals < 1) {
        connection->CurrentEndGameStatus.SetMatchLost();
        if (!CareerManager::Instance()->CareerStageWasPlayedWithInfiniteMatchesActive)
            *UICareer3DPage::LifeLostQuitting = true;
    }
    // Reports the mini-game's saved result: no medals, unless it had ended.
    if (IsMiniGamePlayed()) connection->CheckForPendingMatch(PendingMatch::Minigame);
    if (Career3DManager* map = medals > 0 ? Career3DManager::Instance() : nullptr)
        map->UpdateCareerUpdateData(CurrentCareerStageData, true, medals);
}

void GameManager::ReturnToMenus() {
    UIManager::Get()->PopPopup();
    if (!*isInCareerMode) return GoToPage("MainPage");
    *UICareer3DPage::NoEnterAnim = *UICareer3DPage::FromReward = true;
    if (CareerManager::Instance()->use3DCareer) GoToPage("Career3DPage");
    GameplayManager::Get()->StopAllRoutines();
}

// --- The connection

void GameManager::OnConnectionLost(bool forced, bool doLogin) {
    if (IsInPracticeGameplay() && !forced) return;
    if (freeGameOffer_.IsRunning()) UIRoot::SetInputsEnabled(true);
    StopAllRoutines();
    if (ServerConnection::Instance()->state == ClientState::Playing) OnAbortMatch("connection_lost");
    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) friends->OnConnectionLost();
    UIRoot::Instance()->RemovePanelsConnectionLost(forced);
    if (LuckyShotManager* luckyShot = LuckyShotManager::Running()) luckyShot->QuitLuckyShot(false, forced);
    const UIPopup* front = UIManager::Get()->FrontPopup();
    if (front && front->isQuestion) {  // nobody waits for the answer any more
        UIManager::Get()->PopPopup();
        front = UIManager::Get()->FrontPopup();
    }
    const UIShopPopup* shop = front ? front->Get<UIShopPopup>() : nullptr;
    const bool isShopping = shop && shop->currentState != UIShopPopup::State::NONE;
    if (!doLogin || !isShopping) UIManager::Get()->PopPopup();
    if (doLogin) LoginManager::Instance()->PreloaderLogin("OnConnectionLost", false);
}

void GameManager::OnNetworkNotReachable() {
    UIRoot* root = UIRoot::Instance();
    if (!root->networkErrorGo.IsActive()) root->ShowNetworkError(UINetworkError::NETWORK_NOT_REACHABLE);
}

// --- Winner and loser on the pitch

namespace {

// Moves the match's camera and message line for the reward scene. The destructor restores them, however the scene ends.
class RewardShot {
public:
    explicit RewardShot(std::string_view clip)
        : camera_(LevelManager::Instance()->Camera()),
          clips_(camera_->Get<engine::ClipPlayer>()),
          notice_(UIRoot::Instance()->IngamePage->GeneralNoticeParent->Get<engine::RectTransform>()),
          fieldOfView_(std::exchange(camera_->fieldOfView, 50)),
          noticePlace_(notice_->AnchoredPosition()) {
        notice_->SetAnchoredPosition(noticePlace_ + engine::Vector2(0, kNoticeLift));
        if (clips_) clips_->Play(clip);
    }
    RewardShot(const RewardShot&) = delete;
    ~RewardShot() {
        if (clips_) clips_->Stop();
        if (camera_) camera_->fieldOfView = fieldOfView_;
        if (notice_) notice_->SetAnchoredPosition(noticePlace_);
    }

private:
    static constexpr float kNoticeLift = 85;

    Ref<engine::Camera> camera_;
    Ref<engine::ClipPlayer> clips_;
    Ref<engine::RectTransform> notice_;
    float fieldOfView_;
    engine::Vector2 noticePlace_;
};

void ClearPitchForReward(bool hasWon) {
    UIManager::Get()->ClearPopups();
    AppStateManager::Report(StateManagement::State::Ingame_RewardAnimation);
    GameplayManager::Get()->ChangeGoalMatsShooting();
    UIRoot::Instance()->IngamePage->HideNotices();
    UIFader::Instance()->Reset();
    if (LightingManager* lighting = LightingManager::Instance()) lighting->SetState(LightStates::Reward);
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->OnGameEnded(hasWon);
    GameplayManager::Get()->QuitGame(false);
    CameraManager::Instance()->SetState(CamStates::FinishGameCutscene);
    UIRoot::Instance()->IngamePage->DisableStuffForReward();
}

void SendFootballersOff(const LevelManager& level) {
    for (SceneObject* figure :
         {level.PlayerStriker, level.OpponentStriker, level.PlayerGoalkeeper, level.OpponentGoalkeeper}) {
        figure->SetActive(false);
        if (auto* gaze = figure->GetBelow<LookAtShotPos>(true)) gaze->SetEnabled(false);
        if (auto* gaze = figure->GetBelow<LookAtTarget>(true)) gaze->SetEnabled(false);
    }
}

void StandAt(SceneObject& figure, const SceneObject& spot) {
    figure.SetLocalScale(engine::Vector3::One());
    figure.SetPosition(spot.Position());
    figure.SetRotation(spot.Rotation());
}

}  // namespace

engine::Routine GameManager::Reward(Action finalAction) {
    if (*RewardHasBeenBlocked) co_return;
    IsInCutScene = true;
    const bool hasWon = ServerConnection::Instance()->CurrentEndGameStatus.GetGameWon();
    ClearPitchForReward(hasWon);
    const bool isDuel = !IsMiniGamePlayed() && !GameplayManager::Get()->toTheBitterEndOngoing;
    {
        const RewardShot shot(isDuel ? "RewardCameraMulti@" : hasWon ? "RewardCamera@" : "RewardCameraSingleLose@");
        const std::array<Ref<SceneObject>, 2> figures = BringOnFootballers(isDuel, hasWon);
        co_await engine::EndOfFrame();
        GameAudioManager::Instance()->PlaySound("jingle", 0.4f);
        co_await engine::Seconds(0.7f);
        using Notice = UIIngamePage::GeneralNoticeTypes;
        UIRoot::Instance()->IngamePage->ShowGeneralNotice(hasWon ? "ingame_you_win" : "ingame_you_loose",
                                                          hasWon ? Notice::Positive : Notice::Negative, 0.4f);
        co_await engine::Seconds(2.4f);
        UIFader::FadeToBlack(0.35f);
        co_await engine::Seconds(0.4f);
        for (SceneObject* figure : figures) figure->SetActive(false);
    }
    IsInCutScene = false;
    if (finalAction) finalAction();
}

// The player's figure and the opponent's, in their last roles.
std::array<Ref<SceneObject>, 2> GameManager::BringOnFootballers(bool isDuel, bool hasWon) {
    const LevelManager& level = *LevelManager::Instance();
    SendFootballersOff(level);
    const bool isFreeKicks = isDuel && currentGameplay_ == GameplayTypes::Penaltykick;
    const bool hasKept = isDuel ? isFreeKicks && PlayerAttackerDefenderRole == AttackerDefenderRoleType::Defender
                                : GameplayManager::Get()->GetStateData().miniGameType == MiniGameType::Goalkeeper;
    SceneObject* player = hasKept ? level.PlayerGoalkeeper : level.PlayerStriker;
    SceneObject* opponent = isFreeKicks && !hasKept ? level.OpponentGoalkeeper : level.OpponentStriker;
    const bool showsBoth = isFreeKicks || (isDuel && currentGameplay_ == GameplayTypes::TargetRace);
    if (showsBoth || !isDuel) {
        player->SetActive(true);
        PlayerRewardAnim(player, hasWon);
    }
    if (showsBoth) {
        opponent->SetActive(true);
        PlayerRewardAnim(opponent, !hasWon);
    }
    StandAt(*player, *level.RewardPos_Player);
    StandAt(*opponent, *level.RewardPos_Opponent);
    if (WeatherManager* weather = WeatherManager::Instance()) {
        weather->OnPlayerPositionChanged(*player, false, false);  // the camera sees him from the front
        weather->OnMatchEnd();
    }
    return {player, opponent};
}

engine::RoutineHandle GameManager::StartReward(Action finalAction) {
    rewardCoroutine_.Stop();
    return rewardCoroutine_ = StartRoutine(Reward(std::move(finalAction)));
}

void GameManager::StopReward() {
    rewardCoroutine_.Stop();
    *RewardHasBeenBlocked = true;
}

void GameManager::PlayerRewardAnim(SceneObject* player, bool positive) {
    if (auto* animator = player->GetBelow<AnimatorHandler>(true))
        animator->PlayAnimation(positive ? "Reward_Win" : "Reward_Lose");
}
