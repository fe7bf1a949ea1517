#include "economy/goods/WelcomeBonusManager.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "core/native/PluginsUtils.h"
#include "protocol/welcome_bonus.h"
#include "ui/UIRoot.h"

DESCRIBE(WelcomeBonusManager) {
    METHODS(ShowWelcomeBonus);
}

void WelcomeBonusManager::Initialize(const vazizo::welcome_bonus* welcomeBonus) {
    WelcomeBonusEnabled = welcomeBonus != nullptr;
    EligibleForWelcomeBonus = welcomeBonus && welcomeBonus->seconds_to_next_bonus < 1;
    if (!welcomeBonus) return;

    prizeId_ = welcomeBonus->type;
    remainingTime_ = static_cast<float>(welcomeBonus->seconds_to_next_bonus);
    timeWhenReceivedData_ = PluginsUtils::GetNativeRealtimeSinceStartup();
    if (!EligibleForWelcomeBonus) return;
    if (auto bonus = GetCurrentWelcomeBonusData()) OnWelcomeBonusReceived.Invoke(bonus->prizeAmount, bonus->prizeType);
}

std::optional<WelcomeBonusData> WelcomeBonusManager::GetCurrentWelcomeBonusData() const {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration ? configuration->GetWelcomeBonusDataById(prizeId_) : std::nullopt;
}

void WelcomeBonusManager::ShowWelcomeBonus() {
    static constexpr int kPicture = 3;  // index of the money's picture

    EligibleForWelcomeBonus = false;
    GameManager::Prize prize = std::exchange(*GameManager::WelcomeBonusPrize, {});
    auto bonus = GetCurrentWelcomeBonusData();
    if (!bonus) return;
    remainingTime_ = bonus->cooldown;
    if (prize)
        UIRoot::Instance()->ShowAcquisitionFeedback(Translate("welcome_bonus_title"), Translate("welcome_bonus_desc"),
                                                    std::move(prize), kPicture);
}

float WelcomeBonusManager::GetRemainingTime() const {
    return remainingTime_ - (PluginsUtils::GetNativeRealtimeSinceStartup() - timeWhenReceivedData_);
}

bool WelcomeBonusManager::StillValuableForLevel(int level) const {
    auto bonus = GetCurrentWelcomeBonusData();
    return bonus && bonus->minLevel <= level && level <= bonus->maxLevel;
}
