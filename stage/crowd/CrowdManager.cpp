#include "stage/crowd/CrowdManager.h"

#include <algorithm>

#include "app/sound/GameAudioManager.h"
#include "engine/base/Random.h"
#include "engine/scene/Time.h"
#include "stage/crowd/CrowdUVTileAnimationController.h"

using engine::Time;

DESCRIBE(CrowdManager) {
    FIELDS(crowdEnabled, publicFavour, minTimeBetweenExultations, blueTargetExultationTime, autoControlEndOfExultation,
           exultationBaseDuration, endOfExultationIntervalRandomized, endOfExultationIntervalRange);
    METHODS(Exult);
}

bool CrowdManager::Subscribe(CrowdUVTileAnimationController& group) {
    auto& groups = allCrowdUVTileAnimationControllers_;
    if (std::ranges::any_of(groups, [&](const auto& known) { return known.Get() == &group; })) return false;
    groups.emplace_back(&group);
    return true;
}

bool CrowdManager::Unsubscribe(CrowdUVTileAnimationController& group) {
    return std::erase_if(allCrowdUVTileAnimationControllers_, [&](const auto& known) { return known.Get() == &group; });
}

// --- Reasons to cheer

void CrowdManager::OnGameEnded(bool win) {
    if (win == (publicFavour == PublicFavour::Player)) Exult();
    ResetValues();
}

void CrowdManager::OnPlayerScored() {
    if (publicFavour == PublicFavour::Player) Exult();
}

void CrowdManager::OnOpponentScored() {
    if (publicFavour == PublicFavour::Opponent && HasRested(minTimeBetweenExultations)) Exult();
}

void CrowdManager::OnTargetHit(PublicFavour side, bool perfectShot) {
    if (publicFavour != side || !HasRested(minTimeBetweenExultations)) return;
    if (perfectShot || HasRested(blueTargetExultationTime)) Exult();
}

void CrowdManager::ResetValues() {
    lastExultation_ = Time::Now();
}

bool CrowdManager::HasRested(float seconds) const {
    return Time::Now() - lastExultation_ >= seconds;
}

// --- Standing up, and sitting down again

void CrowdManager::Exult() {
    if (!crowdEnabled) return;
    if (autoControlEndOfExultation) endOfExultationTime_.clear();
    StartSittingDown();
    double end = Time::Now() + exultationBaseDuration;
    for (const auto& group : allCrowdUVTileAnimationControllers_) {
        group->Exult(!autoControlEndOfExultation);
        if (!autoControlEndOfExultation) continue;
        endOfExultationTime_.push_back(end);
        end += endOfExultationIntervalRange *
               (endOfExultationIntervalRandomized ? 0.5f + 0.5f * engine::Random::Shared().Value() : 1);
    }
    GameAudioManager::Instance()->PlayExultSound(true);
    ResetValues();
}

void CrowdManager::OnApplicationFocus(bool focused) {
    if (focused)
        StartSittingDown();
    else
        sittingDown_.Stop();
}

void CrowdManager::StartSittingDown() {
    if (autoControlEndOfExultation && !sittingDown_.IsRunning() && Owner().IsActive())
        sittingDown_ = StartRoutine(SitDownInTurn());
}

engine::Routine CrowdManager::SitDownInTurn() {
    while (autoControlEndOfExultation) {
        const float wait = SitNextGroupDown() ? 0.016f : 0.05f;
        co_await engine::Seconds(wait);
    }
    for (const auto& group : allCrowdUVTileAnimationControllers_) group->SitDown();
}

bool CrowdManager::SitNextGroupDown() {
    if (endOfExultationTime_.empty() || Time::Now() < endOfExultationTime_.front()) return false;
    for (const auto& group : allCrowdUVTileAnimationControllers_) {
        if (!group->IsExulting()) continue;
        endOfExultationTime_.pop_front();
        group->SitDown();
        return true;
    }
    endOfExultationTime_.clear();
    return false;
}
