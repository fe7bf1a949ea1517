#include "progression/minigames/LuckyShotManager.h"

#include <algorithm>

#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "match/GameplayManager.h"
#include "match/shooting/GhostLineRenderer.h"
#include "match/shooting/PlayerInputs.h"
#include "match/shooting/SwipeTrail.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotPrize.h"
#include "protocol/lucky_shot.h"

DESCRIBE(LuckyShotManager) {
    FIELDS(targetTemplate, targetPlaceholder, positionInFrontOfGoalForCamera, rotationInFrontOfGoalForCamera,
           entryCameraAnimationInitialWaitDuration, cameraTransitionDuration, entryCameraAnimationFinalWaitDuration,
           outThresholdSquared);
    METHODS(Setup, FreeShotAvailable, AreTherePrizesAvailable);
}

GhostLineRenderer* LuckyShotManager::Ghost() {
    GameplayManager* match = GameplayManager::Get();
    const PlayerInputs* inputs = match ? match->GetStateData().playerInputs.Get() : nullptr;
    return inputs && inputs->trail ? inputs->trail->ghostLine.Get() : nullptr;
}

// --- The status

void LuckyShotManager::SetConfigurationData(const vazizo::lucky_shot* status) {
    hasDataFromServer_ = status != nullptr;
    if (!status) return;
    updateRequestRequested_ = false;
    if (GhostLineRenderer* ghost = status->setupId != currentSetupId_ ? Ghost() : nullptr) ghost->ClearAndHide();
    currentSetupId_ = status->setupId;
    currentPrizeConfigurationId_ = status->prizeId;
    secsToNextFreeShot_ = static_cast<float>(status->secs_until_next_free_lucky_shot);
    alreadyWonItems_ = status->already_won;
    windPowerDelta_ = static_cast<float>(status->delta_value);
    timeWhenReceivedData_ = PluginsUtils::GetNativeRealtimeSinceStartup();
    freeShotAvailable_ = secsToNextFreeShot_ < 1;
    if (freeShotAvailable_) lastPrizeConfigurationId_ = currentPrizeConfigurationId_;
}

void LuckyShotManager::OnNewData(const vazizo::lucky_shot& status) {
    SetConfigurationData(&status);
    if (freeShotAvailable_) canChangeWeather_ = true;
    OnLuckyShotStatusUpdate.Invoke();
    LoadPrizes();
}

float LuckyShotManager::GetRemainingTime() const {
    return timeWhenReceivedData_ - PluginsUtils::GetNativeRealtimeSinceStartup() + secsToNextFreeShot_;
}

void LuckyShotManager::OnFrame() {
    if (!hasDataFromServer_ || freeShotAvailable_ || updateRequestRequested_ || *ChallengeOnGoing) return;
    if (GetRemainingTime() < 0) RequestUpdate();
}

void LuckyShotManager::RequestUpdate() {
    updateRequestRequested_ = true;
    ServerConnection::Instance()->SendMinigameUpdateRequest();
}

// --- Prizes

void LuckyShotManager::LoadPrizes() {
    currentLuckyShotPrizeData_ = ConfigurationManager::Instance()->GetLuckyShotPrizeById(currentPrizeConfigurationId_);
    for (int i = 0; currentLuckyShotPrizeData_ && i < std::ssize(alreadyWonItems_); ++i)
        currentLuckyShotPrizeData_->SetPrizeCollected(i, alreadyWonItems_[i] == 1);
}

bool LuckyShotManager::AreTherePrizesAvailable() const {
    return !std::ranges::all_of(activeRadiuses_, &CircleData::collected);
}

const PrizeData* LuckyShotManager::GetPrizeData(int prizeIndex, bool previousPrize) const {
    if (!previousPrize || !HasPreviousPrizeConfigurationId())
        return currentLuckyShotPrizeData_ ? currentLuckyShotPrizeData_->GetPrizeData(prizeIndex) : nullptr;
    const auto previous = ConfigurationManager::Instance()->GetLuckyShotPrizeById(lastPrizeConfigurationId_);
    if (!previous) return nullptr;
    for (int i = 0; i < std::ssize(alreadyWonItems_); ++i) previous->SetPrizeCollected(i, i == lastHitIndex_);
    return previous->GetPrizeData(prizeIndex);
}

// --- What is kept for each player

std::string LuckyShotManager::SettingKey(const char* suffix) {
    return PlayerData::Instance()->userData.id + suffix;
}

void LuckyShotManager::RecallWeather() {
    const engine::Settings& settings = engine::Settings::Shared();
    canChangeWeather_ = settings.GetInt(SettingKey("_ls_id"), -1) != currentSetupId_;
    currentWeather_ =
        canChangeWeather_ ? WeatherType::Sunny : static_cast<WeatherType>(settings.GetInt(SettingKey("_ls_weather")));
    if (canChangeWeather_) winSomethingThisSession_ = false;
}

void LuckyShotManager::SetWeather(WeatherType weather) {
    currentWeather_ = weather;
    canChangeWeather_ = false;
    engine::Settings::Shared().SetInt(SettingKey("_ls_weather"), static_cast<int>(weather));
    engine::Settings::Shared().SetInt(SettingKey("_ls_id"), currentSetupId_);
}

void LuckyShotManager::SetTutorialSeen() {
    waitingForTutorialTap_ = false;
    engine::Settings::Shared().SetInt(SettingKey("_ls_tutorial"), 1);
}
