#pragma once
// The coins or cash that the server gives new players when a session starts.
#include <optional>
#include <string>

#include "core/Manager.h"
#include "economy/goods/WelcomeBonusData.h"
#include "engine/scene/Event.h"
#include "protocol/forward.h"

class WelcomeBonusManager : public Manager<WelcomeBonusManager> {
public:
    engine::Event<int, const std::string&> OnWelcomeBonusReceived;  // one is due: amount, and "coins" or "cash"

    bool WelcomeBonusEnabled = false;      // the session's data contains a bonus
    bool EligibleForWelcomeBonus = false;  // it is due, and has not been shown

    void Initialize(const vazizo::welcome_bonus* welcomeBonus);
    void ShowWelcomeBonus();
    float GetRemainingTime() const;  // seconds; negative when they have passed
    bool StillValuableForLevel(int level) const;
    std::optional<WelcomeBonusData> GetCurrentWelcomeBonusData() const;

private:
    int prizeId_ = 0;
    float remainingTime_ = 0;
    double timeWhenReceivedData_ = 0;
};
