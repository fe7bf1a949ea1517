// Lives, the time in which matches cost none, and the status in which the server sends both.
#include <algorithm>

#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "career/lives/CareerHealthBarHandler.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "economy/goods/CostData.h"
#include "net/ServerConnection.h"

static double ReceivedAt(double time) {
    return time > 0 ? time : PluginsUtils::GetNativeRealtimeSinceStartup();
}

float CareerManager::Countdown::Remaining() const {
    float left = seconds - (PluginsUtils::GetNativeRealtimeSinceStartup() - receivedAt);
    return seconds < 0 || left < 0 ? -1 : left;
}

float CareerManager::NextFreeLifeRemainingTime() const {
    return nextFreeLife_.seconds > 0 ? nextFreeLife_.Remaining() : -1;
}

float CareerManager::TimeToFullLifes() const {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration || Health >= MaxHealth) return -1;
    int afterTheNext = (MaxHealth - Health - 1) * configuration->GetInt("careerRefillLifeTime", 7200);
    return NextFreeLifeRemainingTime() + static_cast<float>(afterTheNext);
}

float CareerManager::CareerInfiniteMatchesElapsedTime() const {
    return infiniteMatches_.Remaining();
}

bool CareerManager::IsInfiniteMatchesActive() const {
    return IsEndlessInfiniteMatchesActive() || CareerInfiniteMatchesElapsedTime() >= 0;
}

bool CareerManager::IsEndlessInfiniteMatchesActive() const {
    const PlayerData* player = PlayerData::Instance();
    return endlessInfiniteMatchesProductId_ > 0 && player && player->OwnProduct(endlessInfiniteMatchesProductId_);
}

CostData CareerManager::GetRefillCost() {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetProductCost(RefillProductId) : CostData();
}

void CareerManager::SetupEndlessInfiniteMatches() {
    if (const ConfigurationManager* configuration = ConfigurationManager::Instance())
        configuration->ParseEndlessInfiniteMatchesForCareer(enableEndlessInfiniteMatches_,
                                                            endlessInfiniteMatchesProductId_);
}

// ---- The status

void CareerManager::SetupNextFreeLifeTime(const vazizo::career_status_data& status, double receivedTime) {
    nextFreeLife_ = {static_cast<float>(status.secs_to_next_free_life), ReceivedAt(receivedTime)};
}

void CareerManager::SetupInfiniteMatchesTime(const vazizo::career_status_data& status, double receivedTime) {
    infiniteMatches_ = {static_cast<float>(status.secs_to_infinite_match_end), ReceivedAt(receivedTime)};
}

void CareerManager::SetNextFreeLifeTimeForTest(float seconds) {
    nextFreeLife_ = {seconds, ReceivedAt(0)};
}

void CareerManager::SetupLives(const vazizo::career_status_data& status, double receivedTime) {
    SetupNextFreeLifeTime(status, receivedTime);
    SetupInfiniteMatchesTime(status, receivedTime);
    constexpr uint32_t kMostLives = 1000;  // a server may name any number
    Health = static_cast<int>(std::min(status.lives, kMostLives));
    MaxHealth = static_cast<int>(std::min(status.max_lives, kMostLives));
}

void CareerManager::SetupCareerStatus(const vazizo::career_status_data* status) {
    if (!status) return;
    ResetProgressStatus();  // the old one may be another player's
    CareerStatusUpdateReceived(*status);
    UpdateCareerDataAfterMatch(true);
}

void CareerManager::CareerStatusUpdateReceived(const vazizo::career_status_data& status) {
    deferredStatus_ = status;
    deferredStatusReceiveTime_ = ReceivedAt(0);
    CareerHealthBarHandler::OnCareerStatusUpdateReceived(status);
    WaitingUpdateStatus = freeLifeRefillPollRequested_ = infiniteMatchExpiryPollRequested_ = false;
}

void CareerManager::UpdateCareerDataAfterMatch(bool updateProgressStatus) {
    auto status = std::exchange(deferredStatus_, std::nullopt);
    if (!status) return;
    SetupLives(*status, deferredStatusReceiveTime_);
    SetupProgressStatus(*status, updateProgressStatus);
}

// ---- Status requests

void CareerManager::Poll(bool& isRequested, bool isDue) {
    ServerConnection* connection = ServerConnection::Instance();
    if (WaitingUpdateStatus || !connection) return;
    if (!*ServerConnection::UseOfflineBackend && !connection->IsConnected()) return;
    if (!std::exchange(isRequested, isDue) && isDue) connection->SendCareerStatusRequest();
}

void CareerManager::TryPollFreeLifeRefillIfDue() {
    if (IsInfiniteMatchesActive()) return;
    Poll(freeLifeRefillPollRequested_, Health < MaxHealth && NextFreeLifeRemainingTime() < 0);
}

void CareerManager::TryPollInfiniteMatchExpiryIfDue() {
    Poll(infiniteMatchExpiryPollRequested_, infiniteMatches_.seconds > -1 && !IsInfiniteMatchesActive());
}
