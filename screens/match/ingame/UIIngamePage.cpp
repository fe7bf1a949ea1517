#include "screens/match/ingame/UIIngamePage.h"

#include "app/GameAudioManager.h"
#include "app/GameManager.h"
#include "app/GameplaySounds.h"
#include "app/LocalizationManager.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UIImage.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/PlayerShots.h"
#include "match/Vazizo.h"
#include "match/wall/WallManager.h"
#include "physics/ball/BallBonus.h"
#include "screens/match/ingame/ScorePlusContainer.h"
#include "stage/camera/CameraManager.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/shell/UIBackgroundController.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"

DESCRIBE(UIIngamePage) {
    FIELDS(Page, PlayerGroup, OpponentGroup, PauseButton, TimeNotices, tfScoreValue, tfOppScoreValue,
           playerScoreContainer, opponentScoreContainer, PointsNoticeOpponent, PointsNoticeOpponentTextPoints,
           GeneralNotice, GeneralNoticeText, DefaultColorOutline, PositiveColorOutline, NegativeColorOutline,
           GoalPositive, GoalNegative, SuperCharged, GoldBonus, scorePlusContainer, thunderModeGO, thunderEffect,
           thunderProgressFill, practiceGo, barrierToggle, targetsToggle, feintsToggle, FeintsToggleEffect,
           windPlaceHolder, windDirection, windSpeed);
    METHODS(OnShow, OnExit, PlayerHits, OpponentHits, ShowTimeCountdown, ShowGoalNotice, ShowSuperCharged,
            ShowGoldBonus, HideNotices, Signal_BtPauseRelease, isPauseButtonActive, Signal_ToggleFeint,
            Signal_OnToggleInUse, OnReleasePracticeDistance, OnReleasePracticePosition, OnTogglePracticeWall,
            OnTogglePracticeTargets);
}

// --- Entry and exit

void UIIngamePage::PageInitialize() {
    pageInitialized_ = true;
    UIRoot& root = *UIRoot::Instance();
    root.PlayerScoreChanged.Add(this, &UIIngamePage::OnPlayerScoreChanged);
    root.OpponentScoreChanged.Add(this, &UIIngamePage::OnOpponentTargetHit);
    root.GoalsChanged.Add(this, &UIIngamePage::OnGoal);
}

void UIIngamePage::OnShow(UIPage* /*page*/) {
    if (!pageInitialized_) PageInitialize();
    const StateData& match = GameplayManager::Get()->GetStateData();
    const GameManager& game = *GameManager::Instance();
    const bool isPractice = game.CurrentGameplay() == GameplayTypes::Practice;
    const bool isShootOut = game.CurrentGameplay() == GameplayTypes::Penaltykick;
    const bool isMiniGame = match.gameType == GameType::MiniGame;

    HideNotices();
    for (const Object& notice : {SuperCharged, GoldBonus, PointsNoticeOpponent}) Show(notice, false);
    for (const Object& number : TimeNotices) Show(number, false);
    HideTouchSpeed();
    if (match.cameraManager) match.cameraManager->cam()->SetEnabled(true);
    if (auto* background = UIBackgroundController::Instance())
        background->SetState(UIBackgroundController::States::None);
    Show(Page, game.IsInPracticeGameplay());  // the others wait for their countdown

    SetupIngamePage();
    UpdateTextsPK(true);
    UpdateTextsPK(false);
    Show(playerScoreContainer, isShootOut);
    Show(opponentScoreContainer, isShootOut);
    Show(PlayerGroup, true);
    Show(OpponentGroup, !isPractice && !isMiniGame);
    Show(thunderModeGO, !isShootOut && match.ballBonus && !match.ballBonus->disabled);

    Show(practiceGo, match.isPractice);
    if (match.isPractice) {
        if (match.wallManager) match.wallManager->HideWall();
        barrierToggle->SetIsOn(false);
        targetsToggle->SetIsOn(true);
    }
    Show(windDirection ? windDirection->Parent() : nullptr, isMiniGame && match.miniGameData.useWind);
    match.playerShots->trickIndex = 0;
    ResetFeintsToggle();
    OnSetupNewShot();
}

void UIIngamePage::OnExit(UIPage* /*page*/) {
    StateData& match = GameplayManager::Get()->GetStateData();
    if (match.playerInputs) match.playerInputs->isTouchingUI = false;
    if (GameManager* game = GameManager::Instance()) {
        game->PlayerHits = PlayerHits();
        game->OpponentHits = OpponentHits();
    }
    if (const LocalizationManager* texts = LocalizationManager::Instance())
        UIRoot::Instance()->RemoveWaitingMiniPanel(texts->GetLocaleString("ingame_waiting_opponent"));
    ResetFeintsToggle();
    HideNotices();
    UIManager::Get()->PopPopup();
    if (match.cameraManager) match.cameraManager->cam()->SetEnabled(false);
}

void UIIngamePage::OnEnable() {
    Show(PointsNoticeOpponent, false);
}

void UIIngamePage::OnDisable() {
    countdownStarted = false;
}

void UIIngamePage::OnFrame() {
    UpdateCountdown();
    UpdateVisibleOpponentScore();
    DrawThunderBar();
}

// --- Frames

void UIIngamePage::SetupPlayerFrames(bool, bool) {}
void UIIngamePage::OnEnd() {}
void UIIngamePage::OnApplicationPause(bool) {}

void UIIngamePage::SetupFramesForPracticeShots() {
    Show(PlayerGroup, true);
    Show(OpponentGroup, false);
}

void UIIngamePage::OnSetupNewShot() {
    Show(PauseButton, true);
    HideBanners();
}

// --- The countdown

void UIIngamePage::ShowTimeCountdown() {
    countdownStart_ = engine::Time::ExactSinceStartup();
    countdownShown_ = 0;
    countdownStarted = true;
    Show(Page, false);
    for (const Object& number : TimeNotices) Show(number, false);
    Show(SuperCharged, false);
    Show(GoldBonus, false);
}

// Each number has its second. One that a slow frame has skipped isn't called any more.
void UIIngamePage::UpdateCountdown() {
    if (!IsCountdownActive()) return;
    const double time = engine::Time::ExactSinceStartup() - countdownStart_;
    const int second = engine::ToInt(time);
    if (second >= std::ssize(TimeNotices)) return StartPlaying();
    if (countdownShown_ > second) return;
    countdownShown_ = second + 1;
    GameAudioManager::Instance()->PlaySound("321");
    for (int i = 0; i < std::ssize(TimeNotices); ++i) Show(TimeNotices[static_cast<size_t>(i)], i == second);
}

void UIIngamePage::StartPlaying() {
    countdownStarted = false;
    for (const Object& number : TimeNotices) Show(number, false);
    Show(Page, true);
    GameplayManager& manager = *GameplayManager::Get();
    StateData& match = manager.GetStateData();
    Show(practiceGo, match.isPractice);
    if (auto* sounds = manager.Owner().Get<GameplaySounds>()) sounds->PlayWistle();
    if (CrowdManager* crowd = CrowdManager::Get()) crowd->OnGameStarted();
    if (match.gameType == GameType::MiniGame) {
        manager.UnPauseMatchTime();
        if (match.miniGameType != MiniGameType::Goalkeeper) match.playerInputs->EnableInputs();
        return;
    }
    auto start = [](BallBonus* bonus, const PlayerShots* shots) {
        if (bonus && shots) bonus->SetThunderProgress(Vazizo::FireMode(shots->ballFire).startProgress);
    };
    start(match.ballBonus, match.playerShots);
    start(match.otherBallBonus, match.otherPlayerShots);
}
