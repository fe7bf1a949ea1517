#include "screens/match/ingame/UIIngamePage.h"

#include <algorithm>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "app/sound/GameAudioManager.h"
#include "app/sound/GameplaySounds.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "localbackend/match/FakeServer.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallBonus.h"
#include "screens/match/ingame/ScorePlusContainer.h"
#include "screens/match/ingame/SimpleNotificationArea.h"
#include "screens/match/ingame/UISwipeSpeed.h"
#include "screens/match/MatchFacts.h"
#include "screens/menu/main/UIMainPage.h"
#include "services/platform/ZororuVuruRu.h"
#include "stage/camera/CameraManager.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

DESCRIBE(UIIngamePage) {
    FIELDS(Page, StuffToDisableInReward, TimeNotices, countdownStarted);
    FIELDS(tfScoreValue, tfOppScoreValue, playerScoreContainer, opponentScoreContainer, PointsNoticeOpponent,
           PointsNoticeOpponentTextPoints);
    FIELDS(PlayerGroup, OpponentGroup, avatarImage, avatarImageOpponent, tfPlayerName, tfOppName, playerScoreGroup,
           shotPlayerScoreBackground, shotOppScoreBackground, playerPenaltyGroup, opponentPenaltyGroup, matchResult,
           SwitchRoleButton);
    FIELDS(PlayerTimeFill, OpponentTimeFill, PlayerTimeAlertAnim, OpponentTimeAlertAnim, TimeFillColor, ClockColor,
           ClockHurryColor, tfMatchClock);
    FIELDS(GeneralNotice, GeneralNoticeParent, GeneralNoticeText, DefaultColorOutline, PositiveColorOutline,
           NegativeColorOutline, GoalPositive, GoalNegative, SuperCharged, GoldBonus, superChargedText, goldBonusText,
           scorePlusContainer, opponentNotificationArea, PlayerSwipeSpeedGo, swipeSpeedOpp);
    FIELDS(thunderModeGO, thunderEffect, thunderIcon, thunderProgressFill, thunderProgressBack, SuperChargedPlayer,
           SuperChargedOpponent);
    FIELDS(miniGamesUiContainer, miniGamesLifesGroup, miniGamesTimeGroup, miniGamesShotCountGroup, miniGamesScoreGroup,
           miniGamesMedalsGroup, penaltyMedalsGroup, tfMiniGameTime, miniGameTimeFill);
    FIELDS(PauseButton, btPause, practiceGo, barrierToggle, targetsToggle, feintsToggle, FeintsToggleEffect,
           windPlaceHolder, windDirection, windSpeed);
    METHODS(OnShow, OnExit, OnPlayerAvatarReceived, PlayerHits, OpponentHits, SetPlayerHits, SetOpponentHits, DrawCount,
            UpdateTexts, ShowTimeCountdown, ShowGoalNotice, ShowSuperCharged, ShowGoldBonus, HideNotices);
    METHODS(Signal_BtPauseRelease, isPauseButtonActive, Signal_ToggleFeint, Signal_OnToggleInUse,
            OnReleasePracticeDistance, OnReleasePracticePosition, OnTogglePracticeWall, OnTogglePracticeTargets);
}

// --- Entry and exit

void UIIngamePage::PageInitialize() {
    pageInitialized_ = true;
    ShowTimeNotice(-1);
    UIRoot& root = *UIRoot::Instance();
    root.PlayerScoreChanged.Add(this, &UIIngamePage::OnPlayerScoreChanged);
    root.OpponentScoreChanged.Add(this, &UIIngamePage::OnOpponentTargetHit);
}

void UIIngamePage::OnEnd() {
    UIRoot* root = UIRoot::Instance();
    if (!root) return;
    root->PlayerScoreChanged.Remove(this);
    root->OpponentScoreChanged.Remove(this);
}

void UIIngamePage::OnShow(UIPage* /*page*/) {
    if (!pageInitialized_) PageInitialize();
    StateData& match = MatchFacts::State();
    const GameManager& game = *GameManager::Instance();

    ResetNotices();
    if (match.cameraManager) match.cameraManager->cam()->SetEnabled(true);
    if (FakeServer* botServer = FakeServer::Instance()) botServer->ingamePage = this;
    UIBackgroundController::Instance()->SetState(UIBackgroundController::States::None);
    *UIMainPage::allowChangeBackground = true;
    Show(Page, game.IsInPracticeGameplay());  // in other matches, it is shown after the countdown
    ZororuVuruRu* rating = ZororuVuruRu::Instance();
    if (rating && game.CurrentGameplay() != GameplayTypes::Practice) rating->OnNewMatchStarted();

    SetupIngamePage();
    UpdateTextsPK(true);
    UpdateTextsPK(false);
    SetupPractice();
    SetupPlayers();
    OnSetupNewShot();
    SetupGroups();
    if (MatchFacts::Stage() && match.gameType != GameType::MiniGame) SetupCareerMedals();

    match.playerShots->trickIndex = 0;
    ResetFeintsToggle();
    Show(FeintsToggleEffect, feintsToggle->IsActiveSelf() &&
                                 std::ranges::any_of(feintsToggle->Children(), &engine::SceneObject::IsActiveSelf));
}

void UIIngamePage::SetupPractice() {
    const StateData& match = MatchFacts::State();
    Show(practiceGo, match.isPractice);
    if (!match.isPractice) return;
    match.wallManager->HideWall();
    match.wallManager->showWall = false;
    barrierToggle->SetIsOn(false);
    targetsToggle->SetIsOn(true);
}

// Shows only what this kind of match has.
void UIIngamePage::SetupGroups() {
    const StateData& match = MatchFacts::State();
    const GameplayTypes gameplay = GameManager::Instance()->CurrentGameplay();
    const bool isMiniGame = match.gameType == GameType::MiniGame, isShootOut = gameplay == GameplayTypes::Penaltykick;
    const bool isCareer = *GameManager::isInCareerMode;

    Show(matchResult, false);
    Show(playerScoreGroup, !isMiniGame);
    Show(miniGamesScoreGroup, isMiniGame);
    Show(miniGamesUiContainer, isMiniGame);
    Show(miniGamesMedalsGroup, isMiniGame || (isCareer && gameplay == GameplayTypes::TargetRace));
    Show(penaltyMedalsGroup, isCareer && isShootOut);
    Show(tfMatchClock->Owner().Parent(), gameplay == GameplayTypes::TargetRace);
    Show(windDirection->Parent(), isMiniGame && match.miniGameData.useWind && !showingWind_.IsRunning());
    for (const Object& part : {playerPenaltyGroup, opponentPenaltyGroup, playerScoreContainer, opponentScoreContainer})
        Show(part, isShootOut);
    for (const Object& part : {shotPlayerScoreBackground, shotOppScoreBackground}) Show(part, !isShootOut);
    Show(thunderModeGO, !isShootOut && match.ballBonus && !match.ballBonus->disabled);
}

void UIIngamePage::OnExit(UIPage* /*page*/) {
    StateData& match = MatchFacts::State();
    if (match.playerInputs) match.playerInputs->isTouchingUI = false;
    OnFinish();
    ResetFeintsToggle();
    HideNotices();
    UIManager::Get()->PopPopup();
    if (match.cameraManager) match.cameraManager->cam()->SetEnabled(false);
    scorePlusContainer->ClearInstantiated();
}

void UIIngamePage::DisableStuffForReward() {
    for (const Object& object : StuffToDisableInReward) Show(object, false);
    StopHurryUp();
}

void UIIngamePage::OnEnable() {
    Show(PointsNoticeOpponent, false);
}

void UIIngamePage::OnDisable() {
    if (GameAudioManager* audio = GameAudioManager::Get()) audio->StopSound("fire_ball");
    countdownStarted = false;
    extraCountdownStart_.reset();
}

void UIIngamePage::OnFrame() {
    UpdateCountdown();
    UpdateExtraTimeCountdown();
    UpdateVisibleOpponentScore();
    UpdateClocks();
    DrawThunderBar();
}

// --- The countdowns

void UIIngamePage::ShowTimeCountdown() {
    countdownStarted = true;
    countdownStart_ = engine::Time::SinceStartup();
    extraCountdownStart_.reset();
    Show(Page, false);
    BeginCounting();
}

void UIIngamePage::ShowTimeCountdownForExtraTime(double matchTime) {
    extraCountdownStart_ = matchTime;
    BeginCounting();
}

void UIIngamePage::BeginCounting() {
    countdownShown_ = 0;
    ShowTimeNotice(-1);
    Show(SuperCharged, false);
    Show(GoldBonus, false);
}

void UIIngamePage::ShowTimeNotice(int index) {
    if (index >= 0) HideExtraTimeNotice();  // the number takes its place
    for (int i = 0; const Object& number : TimeNotices) Show(number, i++ == index);
}

// Each number is shown for a second. One that a slow frame has skipped isn't shown any more.
bool UIIngamePage::CountDown(double seconds) {
    const int second = engine::ToInt(seconds);
    if (second >= std::ssize(TimeNotices)) return true;
    if (seconds < 0 || countdownShown_ > second) return false;
    countdownShown_ = second + 1;
    GameAudioManager::Instance()->PlaySound("321");
    ShowTimeNotice(second);
    return false;
}

void UIIngamePage::UpdateCountdown() {
    if (!countdownStarted || !CountDown(engine::Time::SinceStartup() - countdownStart_)) return;
    countdownStarted = false;
    if (ServerConnection* server = ServerConnection::Instance()) server->OnCountdownFinish();
    StartPlaying();

    const StateData& match = MatchFacts::State();
    if (match.gameType == GameType::MiniGame) return;
    auto charge = [](BallBonus* bonus, const PlayerShots* shots) {
        if (bonus && shots) bonus->SetThunderProgress(Vazizo::FireMode(shots->ballFire).startProgress);
    };
    charge(match.ballBonus, match.playerShots);
    charge(match.otherBallBonus, match.otherPlayerShots);
}

void UIIngamePage::UpdateExtraTimeCountdown() {
    if (!extraCountdownStart_ || !CountDown((PlayerData::currentServerUnixTimestamp() - *extraCountdownStart_) / 1000))
        return;
    extraCountdownStart_.reset();
    StartPlaying();
}

void UIIngamePage::StartPlaying() {
    ShowTimeNotice(-1);
    Show(Page, true);
    if (*GameManager::BotEnabled) FakeServer::Instance()->ActivateBot(true);

    GameplayManager& manager = *GameplayManager::Get();
    StateData& match = manager.GetStateData();
    Show(practiceGo, match.isPractice);
    if (match.isPractice) {
        if (match.wallManager->showWall) barrierToggle->SetIsOn(true);  // this also shows the wall
        targetsToggle->SetIsOn(true);
    }
    manager.Owner().Get<GameplaySounds>()->PlayWistle();
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->OnGameStarted();
    if (match.ballBonus->thunderBonus) ShowSuperCharged();  // earned before extra time, or time that was bought
    if (match.ballBonus->goldBonus) ShowGoldBonus();

    if (match.gameType != GameType::MiniGame) return;
    manager.UnPauseMatchTime();
    if (match.miniGameType != MiniGameType::Goalkeeper && match.miniGameType != MiniGameType::LuckyShot)
        match.playerInputs->EnableInputs();
}
