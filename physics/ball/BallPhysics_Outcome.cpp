// The outcome of a shot, and whom it is reported to.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "economy/balls/BallJsonData.h"
#include "economy/balls/BallsManager.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "match/GameplayManager.h"
#include "match/SceneNames.h"
#include "match/shooting/PlayerShots.h"
#include "net/ServerConnection.h"
#include "physics/ball/BallBonus.h"
#include "physics/ball/BallPhysics.h"
#include "physics/ball/BallSounds.h"
#include "physics/targets/TargetsManager.h"
#include "progression/achievements/AchievementsManager.h"
#include "progression/minigames/BoxTakedownChallengeManager.h"
#include "progression/minigames/LuckyShotManager.h"
#include "screens/match/ingame/UIIngamePage.h"
#include "stage/crowd/CrowdManager.h"
#include "ui/UIRoot.h"

using engine::Vector3;

void BallPhysics::CheckGoal(const Vector3& from, const Vector3& to) {
    if (isGoal || isOut || willBeBlocked) return;
    float before = goalPlane.Side(from), after = goalPlane.Side(to);
    if (before < 0 || after >= 0) return;
    Vector3 crossing = LerpUnclamped(from, to, before / (before - after));
    if (!goalArea.Contains({crossing.x, crossing.y})) {
        isOut = true;
        return;
    }
    isGoal = true;
    playerStats.AddGoal();
    if (UIRoot* root = UIRoot::Instance()) root->SendGoalsChangedEvent(isPlayerBall);
}

// For targets without a trigger.
void BallPhysics::CheckTargets(const Vector3& from, const Vector3& to) {
    if (!targetsManager_ || !shots || hasHitTarget || !firstNetHit) return;
    if (targetsManager_->SphereCast(shots->playerId, from, to, now_.velocity, lastTargetHitData))
        HitTarget(nullptr, from, goalPlane.normal);
}

// Returns whether a target was hit.
bool BallPhysics::OnTrigger(const engine::RayHit& contact) {
    engine::SceneObject& object = contact.collider->Owner();
    if (object.Parent() && object.Parent()->Tag() == tags::kFireRing) EnterFireRing(*object.Parent());
    if (!targetsManager_ || !shots || isOut || !firstNetHit || hasHitTarget) return false;

    const std::string& tag = object.Tag();
    bool hit = tag == tags::kTarget || tag == tags::kAnimatedTarget
                   ? targetsManager_->OnTargetTrigger(shots->playerId, *contact.collider, contact.point, now_.velocity,
                                                      lastTargetHitData)
               : tag == tags::kAngleTarget
                   ? targetsManager_->OnAngleTargetTrigger(shots->playerId, *contact.collider, contact.point,
                                                           now_.velocity, lastTargetHitData)
                   : false;
    if (hit) HitTarget(contact.collider, contact.point, contact.normal);
    return hit;
}

void BallPhysics::EnterFireRing(engine::SceneObject& ring) {
    if (stateData_ && stateData_->ballBonus) stateData_->ballBonus->SetThunderBonus(true, true);
    hasFireRing = true;
    if (auto* sounds = Get<BallSounds>()) sounds->PlayFireRing();
    for (engine::ParticleSystem* particles : ring.GetAllBelow<engine::ParticleSystem>()) particles->Play();
}

static void Cheer(bool isPlayer, bool perfect) {
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchTargetHit(isPlayer);
    if (CrowdManager* crowd = CrowdManager::Get())
        isPlayer ? crowd->OnPlayerHitTarget(perfect) : crowd->OnOpponentHitTarget(perfect);
}

void BallPhysics::HitTarget(engine::Collider* collider, const Vector3& point, const Vector3& normal) {
    const TargetHit& hit = lastTargetHitData;
    hasHitTarget = true;
    SetLastHit(ColliderType::Target, collider, point, normal);
    lastHit.targetPart = hit.part;
    lastHit.targetType = hit.target ? hit.target->targetType : TargetType::Bullseye;
    now_.velocity *= 0.38f;
    now_.angularVelocity *= 0.38f;
    SendHit();
    if (collider) Cheer(isPlayerBall, hit.part == TargetPart::Inner);
    playerStats.AddTargetHit();
    if (IsRemote()) {  // his own game counts his points
        targetsManager_->lastTargetHit = hit.id;
        targetsManager_->lastTargetHitData = hit;
    } else {
        playerStats.AddScore(lastHit.targetType, hit.part);
        if (UIRoot* root = UIRoot::Instance())
            isPlayerBall ? root->SendPlayerScoreChangedEvent(hit)
                         : root->SendOpponentScoreChangedEvent(hit.target, hit.part);
    }
    ReportOutcome();
}

bool BallPhysics::IsRemote() const {
    return !isPlayerBall && stateData_ && !stateData_->aiEnabled && !stateData_->isPractice;
}

void BallPhysics::CheckPassedGoal() {
    if (hasPassGoal_ || goalETA_ >= 0 || hasHitTarget || !IsRemote() || !targetsManager_) return;
    hasPassGoal_ = true;
    targetsManager_->lastTargetHit = -1;
    targetsManager_->lastTargetHitData = lastTargetHitData;
}

// --- The end of a flight

// Seconds after the planned arrival, in which the shot can still succeed.
float BallPhysics::WaitAfterFlight() const {
    if (!stateData_) return 0.73f;
    if (stateData_->HasKeepers()) return 1;
    if (stateData_->IsMiniGame(MiniGameType::TargetShoting)) return 0.73f;
    if (const LuckyShotManager* luckyShot = LuckyShotManager::Running(); luckyShot && luckyShot->alreadyCollided)
        return 0.8f;
    return stateData_->gameType == GameType::Targets && !hasHitTarget ? 0.73f : 0.765f;
}

// The server connection if this match counts for the server, or nullptr.
static ServerConnection* ServerOf(const StateData* data) {
    return data && !data->isPractice && data->gameType != GameType::MiniGame ? ServerConnection::Instance() : nullptr;
}

void BallPhysics::ReportOutcome() {
    ServerConnection* server = ServerOf(stateData_);
    if (!server || std::exchange(shotOutcomeSent_, true)) return;
    if (hasHitTarget)
        server->SendShotOutcome(true, false, false, false, lastTargetHitData, !isPlayerBall);
    else
        server->SendShotOutcome(false, false, false, false, !isPlayerBall);
}

void BallPhysics::OnMissedTargets() {
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnMatchTargetMiss(isPlayerBall);
    playerStats.AddTargetMiss();
    if (bonuses_) bonuses_->SetThunderBonus(false, bonuses_->thunderBonus);
    if (!stateData_ || stateData_->gameType != GameType::MiniGame) return;

    if (UIIngamePage* page = stateData_->miniGameData.useLifesLimit ? GameplayManager::Page() : nullptr) {
        const bool wantsTargets = stateData_->HasTargets();
        if (wantsTargets || (stateData_->IsMiniGame(MiniGameType::Crossbar) && !hasHitCrossbar)) page->UpdateLifes(-1);
        if (wantsTargets)
            page->ShowGeneralNotice(isGoal ? "ingame_miss" : "ingame_out", UIIngamePage::GeneralNoticeTypes::Negative,
                                    1);
    }
    if (auto* boxes = hasHitMinigameBox ? nullptr : BoxTakedownChallengeManager::Running()) boxes->OnShotMiss();
    if (LuckyShotManager* luckyShot = LuckyShotManager::Running()) luckyShot->OnShotEnded();
}

// In a match against the bot, the reports are answered inside these calls, which may end the match.
void BallPhysics::EndFlight() {
    if (!isGoal) playerStats.AddGoalMiss();
    if (!hasHitTarget) OnMissedTargets();
    DisableTrail();
    disableTime_ = 2;
    ReportOutcome();
    if (ServerConnection* server = ServerOf(stateData_)) {
        using Reason = GameManager::EndTurnReason;
        // The gallery has balls, but no GameManager.
        if (IsPenalty() && GameManager::Instance())
            server->SendEndTurn(isGoal ? Reason::Score : Reason::Out, !isPlayerBall);
        if (isPlayerBall) SendShotAchievementEvent();
    }
    physicsEnabled = false;
}

void BallPhysics::SendShotAchievementEvent() const {
    AchievementsManager* achievements = AchievementsManager::Instance();
    if (!achievements || !achievements->IsInitialized()) return;
    const ShotData& shot = lastHit.lastShotData;
    const BallsManager* balls = BallsManager::Get();
    const BallObj* ball = balls ? balls->CurrentBall.get() : nullptr;
    const TargetBase* target = hasHitTarget ? lastTargetHitData.target.Get() : nullptr;
    const bool hasKeeper = stateData_->HasKeepers();
    achievements->AchievementEvent(
        "shot",
        {{"tierMode", static_cast<int>(GameManager::Instance()->CurrentGameplay())},
         {"thunder", bonuses_->thunderBonus},
         {"lucky", bonuses_->goldBonus},
         {"speed", shot.speed},
         {"strength", shot.strength},
         {"lateral", shot.lateralForce.Length()},
         {"directShot", shot.directShot},
         {"distance", static_cast<int>(shot.distance)},
         {"positionIndex", shot.positionIndex},
         {"topPost", topPost},
         {"pole", pole},
         {"isSpecial", shot.isSpecial},
         {"wallHit", wallCollided},
         {"keept", gkCollided},
         {"out", isOut},
         {"ballId", ball ? ball->ID : Vazizo::kDefaultBallId},
         {"ballCategory", ball && ball->BallData ? static_cast<int>(ball->BallData->category) : 0},
         {"result", hasKeeper ? int{isGoal}
                    : target  ? static_cast<int>(lastTargetHitData.part)
                              : -1},
         {"targetType", target ? static_cast<int>(target->targetType) : -1},
         {"targetMoving", hasKeeper ? engine::Json(-1) : engine::Json(target && lastTargetHitData.movingTarget)}});
}
