// How the bot waits, and passes its decision on to PlayerShots.
#include "match/bot/PlayerAI.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "core/TimeManager.h"
#include "localbackend/match/FakeServer.h"
#include "match/GameplayManager.h"
#include "match/shooting/PlayerShots.h"
#include "net/ServerConnection.h"
#include "ui/UIRoot.h"

DESCRIBE(PlayerAI) {
    FIELDS(skillLevel, shotPower, willGoal, botFrozen);
}

float PlayerAI::Range::Draw() const {
    return engine::Random::Shared().Range(min, max);
}

float PlayerAI::Draw(float from, float to) {
    return engine::Random::Shared().Range(from, to);
}

int PlayerAI::DrawInteger(int from, int below) {
    return engine::Random::Shared().Range(from, below);
}

void PlayerAI::InitPlayerAI(GameType gameType) {
    const StateData& data = GameplayManager::Get()->GetStateData();
    botFrozen = forceShoot = hasUsedTrickShot = false;
    showFakeConnectionPopup_ = fakeConnectionShown_ = false;
    trait = AITraits::None;
    prevTarget_ = nullptr;
    lastPrepareData = {};
    gameType == GameType::Targets ? InitRace(data) : InitFreeKicks(data);
}

// --- Waiting for its next shot

void PlayerAI::OnBeginThink(StateData& data) {
    SetupAISkill(data);
    const bool isRace = data.gameType == GameType::Targets;
    if (isRace) KeepRaceClose(data.score.hitShotOpp - data.score.hitShot);
    chooseTargetDelay_ = isRace ? nextShotTimer * reactionToTargetLoss_ : 1;
}

void PlayerAI::SetupAISkill(const StateData& data) {
    data.gameType == GameType::Targets ? BeginRaceShot(data) : BeginFreeKick(data);
}

void PlayerAI::BeginFreeKick(const StateData& data) {
    nextShotTimer = nextShotDelay_.Draw();
    const bool hesitates = IntegerRoll() <= 19;
    if (data.gameType == GameType::MiniGame) {
        if (data.HasKeepers() && data.miniGameData.redBlueConfig.useRedBlue) nextShotTimer = Draw(2, 2.4f);
        return;
    }
    if (hesitates) nextShotTimer += Draw(0.5f, 1.2f);
    const PlayerData* player = PlayerData::Instance();
    if (IntegerRoll() <= 5 && player && player->userData.Level() >= 13) FeignBadConnection();
}

bool PlayerAI::OnThink(StateData& data) {
    const ServerConnection* connection = ServerConnection::Instance();
    if (botFrozen || (connection && connection->problemsWithNetwork)) return false;
    if (showFakeConnectionPopup_) ShowBadConnection();
    for (float* timer : {&fakeConnectionRemoveTimer_, &fakeConnectionTimer_, &nextShotTimer})
        *timer -= TimeManager::deltaTime();
    if (chooseTargetDelay_ >= 0 && nextShotTimer <= chooseTargetDelay_) {
        PrepareTarget(data);
        HandOver(data, nextShotTimer);
    }
    return nextShotTimer <= 0;
}

void PlayerAI::ForceShoot(StateData& data) {
    forceShoot = true;
    if (chooseTargetDelay_ >= 0) PrepareTarget(data);
    HandOver(data, 0);
}

void PlayerAI::RestartBot(float secondsPassed) {
    if (FakeServer* server = FakeServer::Instance()) server->BotRandomPointsForMinimize(secondsPassed);
    UnfreezeBot();
    StateData& data = GameplayManager::Get()->GetStateData();
    if (data.gameType != GameType::Targets) OnBeginThink(data);  // in a race it goes on with its shot
}

// --- Passing on its decision

void PlayerAI::PrepareTarget(StateData& data) {
    const float kind = Roll();
    const bool isSlow = kind < pace_.slowShotChance, isNormal = kind < pace_.slowShotChance + pace_.normalShotChance;
    const float speed = (isSlow ? pace_.slow : isNormal ? pace_.normal : pace_.fast).Draw();
    if (data.HasKeepers()) return ChooseKick(data, {.speed = speed, .isSlow = isSlow});
    ChooseTarget(data);
    PrepareShot(data, speed);
}

void PlayerAI::HandOver(StateData& data, float extraTime) {
    chooseTargetDelay_ = -1;
    data.otherPlayerShots->ComputeAIShotData(data, lastShotData.targetPos, lastShotData.speed,
                                             lastShotData.lateralForce,
                                             data.HasTargets() ? lastPrepareData.willHit : willGoal, extraTime);
}

// --- Faked connection problems

void PlayerAI::FeignBadConnection() {
    const float lasts = Draw(2.2f, 3.5f);
    showFakeConnectionPopup_ = true;
    nextShotTimer += lasts + 0.1f;
    fakeConnectionTimer_ = Draw(0.1f, 1.1f);
    fakeConnectionRemoveTimer_ = fakeConnectionTimer_ + lasts * Draw(0.52f, 0.82f);
}

void PlayerAI::ShowBadConnection() {
    UIRoot* root = UIRoot::Instance();
    if (fakeConnectionTimer_ > 0 && !fakeConnectionShown_) {
        if (root && !root->IsWaitingMiniPanelActive())
            root->ShowWaitingMiniPanel(Translate("feedback_stabilizing_connection"), 1000);
        fakeConnectionShown_ = true;
    } else if (fakeConnectionRemoveTimer_ < 0) {
        StopFeigning();
    }
}

void PlayerAI::StopFeigning() {
    if (UIRoot* root = UIRoot::Instance(); root && fakeConnectionShown_) root->RemoveWaitingMiniPanel();
    fakeConnectionShown_ = showFakeConnectionPopup_ = false;
}
