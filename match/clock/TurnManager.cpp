#include "match/clock/TurnManager.h"

#include "app/GameManager.h"
#include "app/sound/GameAudioManager.h"
#include "core/Order.h"
#include "core/TimeManager.h"
#include "engine/base/Text.h"
#include "localbackend/match/FakeServer.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallPhysics.h"
#include "ui/Show.h"

DESCRIBE(TurnManager) {
    type.FrameOrder(FrameRank::MatchClock);
    FIELDS(turnTime);
    METHODS(RemainingTime, SetTogheterTime, OnLevelStarted, OnShootBall);
}

TurnManager* TurnManager::Instance() {
    return *engine::instanceOf<TurnManager>;
}

void TurnManager::OnCreate() {
    *engine::instanceOf<TurnManager> = this;
}

void TurnManager::OnStart() {
    const GameplayManager* match = GameplayManager::Get();
    if (!match) return;
    playerRef_ = match->player;
    opponentRef_ = match->otherPlayer;
    playerBallRef_ = &match->playerBalls.front()->Owner();
    opponentBallRef_ = &match->opponentBalls.front()->Owner();
}

// --- Time

bool TurnManager::SharesTime() const {
    return turnSwapLogic == TurnSwapLogic::Together || turnSwapLogic == TurnSwapLogic::AttackerDefender;
}

float TurnManager::RemainingTime() const {
    return SharesTime() ? togheterTimer_ : turnSwapLogic == TurnSwapLogic::Alternate ? turnTimer_ : -1;
}

void TurnManager::ExtendTime(int extraTime) {
    matchDuration_ = togheterTimer_ += static_cast<float>(extraTime);
}

void TurnManager::OnFrame() {
    if (SharesTime()) {
        togheterTimer_ -= TimeManager::deltaTime();
        if (togheterTimer_ > 0 || !gameStarted_) return;
        togheterTimer_ = 0;
        // Called every frame until the match is over: EndMatch() waits until the balls have come to rest.
        if (*GameManager::BotEnabled && GameManager::Instance()->CurrentGameplay() == GameplayTypes::TargetRace)
            FakeServer::Instance()->EndMatch();
    } else if (turnSwapLogic == TurnSwapLogic::Alternate) {
        turnTimer_ -= TimeManager::deltaTime();
        if (turnTimer_ >= 0 || !gameStarted_) return;
        SwitchTurn();
        Owner().Broadcast("SetupNewShot");
    }
}

// --- Turns

void TurnManager::StartTurn() {
    if (GameAudioManager* audio = GameAudioManager::Instance()) audio->PlayIngameMusic();
    gameStarted_ = true;
    currentTurn_ = SharesTime() ? TurnType::Undefined : TurnType::Player;
    if (SharesTime()) togheterTimer_ = togheterTime_;
    if (ServerConnection* connection = ServerConnection::Instance()) connection->FindReferences();
}

void TurnManager::SwitchTurn() {
    if (turnSwapLogic == TurnSwapLogic::OnlyPlayer) {
        currentTurn_ = TurnType::Player;
        return;
    }
    Show(opponentRef_, true);
    Show(opponentBallRef_, true);
    if (SharesTime()) {
        currentTurn_ = TurnType::Undefined;
        return;
    }
    currentTurn_ = currentTurn_ == TurnType::Player ? TurnType::Opponent : TurnType::Player;
    Owner().Broadcast("OnSwapTarget");
}

bool TurnManager::IsMyTurn(int role) const {
    return currentTurn_ != TurnType::Undefined && role == static_cast<int>(currentTurn_);
}

engine::SceneObject* TurnManager::BallRef() const {
    return currentTurn_ == TurnType::Opponent ? opponentBallRef_ : playerBallRef_;
}

void TurnManager::OnShootBall(int role) {
    const bool byPlayer = role == static_cast<int>(TurnType::Player);
    engine::SceneObject* ball = turnSwapLogic == TurnSwapLogic::Alternate ? BallRef()
                                : SharesTime() && !byPlayer               ? opponentBallRef_.Get()
                                                                          : playerBallRef_.Get();
    if (ball) {
        ball->SetActive(true);
        ball->Send("OnShootBall");
    }
    Owner().Broadcast("OnValidPointTriggerShoot", byPlayer ? TurnType::Player : TurnType::Opponent);
    if (byPlayer) Owner().Broadcast("OnShootPlayer", role);
}

void TurnManager::SetOpponentClientVersion(std::string_view text) {
    if (!engine::Parse(text, opponentClientVersion_)) opponentClientVersion_ = kUnknownClientVersion;
}
