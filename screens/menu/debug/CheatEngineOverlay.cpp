#include "screens/menu/debug/CheatEngineOverlay.h"

#include "app/GameManager.h"
#include "app/opponent/OtherUserDataStorage.h"
#include "app/PlayerData.h"
#include "career/CareerStageData.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/InputField.h"
#include "localbackend/match/FakeServer.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerInputs.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "protocol/game_ended.h"
#include "protocol/shot_outcome.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "screens/menu/debug/DebugRuntimeGate.h"
#include "social/profile/UIUserPanel.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::Input;

DESCRIBE(CheatEngineOverlay) {
    FIELDS(menuPanel, incrementInput, toggleButton);
    METHODS(ToggleMenu, CloseMenu, GetIncrement, ApplyGrant, AddCoins, AddCash, AddXp, TryForceMatchWin, ForceMatchEnd,
            IsInActiveMatch);
}

void CheatEngineOverlay::OnCreate() {
    CloseMenu();
    if (!DebugRuntimeGate::IsEnabled()) Owner().Destroy();
}

void CheatEngineOverlay::OnFrame() {
    if (engine::InputField::Focused()) return;
    if (toggleButton && Input::DeveloperKeyWentDown('d')) Show(toggleButton, !toggleButton->Owner().IsActiveSelf());
    const bool wins = Input::DeveloperKeyWentDown('w');
    if ((wins || Input::DeveloperKeyWentDown('l')) && IsInActiveMatch()) ForceMatchEnd(wins);
}

void CheatEngineOverlay::ToggleMenu() {
    if (menuPanel) menuPanel->SetActive(!menuPanel->IsActiveSelf());
}

void CheatEngineOverlay::CloseMenu() {
    Show(menuPanel, false);
}

// --- Grants

int CheatEngineOverlay::GetIncrement() const {
    int amount = 0;
    return incrementInput && engine::Parse(incrementInput->GetText(), amount) && amount > 0 ? amount : DefaultIncrement;
}

void CheatEngineOverlay::ApplyGrant(const std::string& grantType) {
    const int amount = GetIncrement();
    PlayerData& player = *PlayerData::Instance();
    if (grantType == "coins") player.AddSoftCurrency(amount);
    if (grantType == "cash") player.AddHardCurrency(amount);
    if (grantType == "progression") {
        player.userData.xp += amount;
        player.CacheExpData();
    }
    // First the backend, whose balance the bar shows.
    ServerConnection::Instance()->PurchaseProductTest(grantType, amount, true);
    if (UICurrencyBar* bar = CurrencyBarManager::Get()->CurrencyBar()) bar->UpdateInterface();
    if (UIUserPanel* strip = engine::World::FindFirst<UIUserPanel>()) strip->SetupUserPanel(false);
}

// --- Ending a match

bool CheatEngineOverlay::IsActiveMinigame() const {
    const GameManager& game = *GameManager::Instance();
    const GameplayManager& match = *GameplayManager::Get();
    const bool isSoloStage = *GameManager::isInCareerMode && game.CurrentCareerStageData &&
                             game.CurrentCareerStageData->stageType == CareerStageTypes::single;
    return match.IsGameStarted() && !match.IsMinigameEnded() &&
           (game.CurrentGameplay() == GameplayTypes::MiniGame || isSoloStage);
}

bool CheatEngineOverlay::IsInActiveMatch() const {
    if (UIManager::Get()->ActivePageName() != "IngamePage") return false;
    const ServerConnection& connection = *ServerConnection::Instance();
    return IsActiveMinigame() ||
           (connection.state == ClientState::Playing && !connection.matchEnded && !connection.waitingForResults);
}

void CheatEngineOverlay::TryForceMatchWin() {
    if (IsInActiveMatch())
        ForceMatchEnd(true);
    else
        engine::Log::Info("[CheatEngine] Win match ignored — not in an active match.");
}

void CheatEngineOverlay::ForceMatchEnd(bool playerWins) {
    if (PlayerInputs* inputs = GameplayManager::Get()->GetStateData().playerInputs) inputs->DisableInputs();
    if (IsActiveMinigame()) return ForceMinigameEnd(playerWins);

    ServerConnection& connection = *ServerConnection::Instance();
    if (FakeServer* server = FakeServer::Instance()) server->ActivateBot(false);
    connection.isTimeOut = true;
    const UIIngamePage& display = *UIRoot::Instance()->IngamePage;
    const int points = display.PlayerHits(), opponentPoints = display.OpponentHits();

    vazizo::shot_outcome outcome;
    outcome.type = vazizo::shot_outcome::type_enum::game_over;
    outcome.winner_id =
        playerWins ? PlayerData::Instance()->userData.id : OtherUserDataStorage::Get()->GetOpponentIdForServer();
    outcome.final_player_points = points;
    outcome.final_opponent_points = opponentPoints;
    outcome.shot_type = -1;
    connection.CurrentEndGameStatus.SetScores(points, opponentPoints);
    connection.OpponentShotOutcome(outcome, 0);

    if (*GameManager::BotEnabled || *ServerConnection::UseOfflineBackend) {
        ReportBotMatch(playerWins, points, opponentPoints);
    } else if (connection.multiplayerMatchActive) {
        vazizo::game_ended end;
        end.type = vazizo::game_ended::type_enum::normal;
        connection.GameEndedReceived(end);
    }
    engine::Log::Info(engine::Str("[CheatEngine] Forced match ", playerWins ? "win" : "lose"));
}

void CheatEngineOverlay::ReportBotMatch(bool playerWins, int points, int opponentPoints) {
    CareerStageData* stage =
        *GameManager::isInCareerMode ? GameManager::Instance()->CurrentCareerStageData.get() : nullptr;
    const int result = !playerWins ? 0 : stage ? 3 : 1;
    if (stage && playerWins) stage->starsWon = result;
    const UIIngamePage& display = *UIRoot::Instance()->IngamePage;
    ServerConnection& connection = *ServerConnection::Instance();
    connection.RemovePendingMatch(PendingMatch::Bot);
    connection.SendBotMatchEnded(result, points, opponentPoints, display.PlayerHitsForBest(),
                                 display.OpponentHitsForBest(), false, -1, stage ? stage->ID : -1);
}

void CheatEngineOverlay::ForceMinigameEnd(bool playerWins) {
    GameplayManager& match = *GameplayManager::Get();
    if (BallPhysics* ball = match.GetStateData().ballPhysics) ball->DisableCustomPhysics();
    match.ShowEndMinigame(playerWins ? 3 : 0);
    engine::Log::Info(engine::Str("[CheatEngine] Forced minigame ", playerWins ? "win (3 stars)" : "lose"));
}
