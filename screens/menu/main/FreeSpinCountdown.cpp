#include "screens/menu/main/FreeSpinCountdown.h"

#include "app/GameManager.h"
#include "app/Translate.h"
#include "engine/scene/Time.h"
#include "engine/ui/Text.h"
#include "net/ServerConnection.h"

std::string FreeSpinCountdown::BuildFreeSpinCountdownText(float remainingSeconds) {
    if (remainingSeconds <= 0) return Translate("spin_minigames_free_spin_available");
    return Translate("spin_minigames_free_spin_not_available",
                     "\n" + GameManager::GetLimitedTimeString(remainingSeconds, false, false));
}

void FreeSpinCountdown::Update(engine::Text& label) {
    const float remaining = GameManager::Instance()->TimeToNextFreeSpin();
    const double now = engine::Time::SinceStartup();
    if (float told = ServerConnection::Instance()->freeSpinSecsUntilNext; told != syncedSecsUntilNext_) {
        syncedSecsUntilNext_ = told;
        Reset();
    }
    if (remaining <= 0)
        *GameManager::FreeSpinAvailable = true;
    else if (lastUpdate_ >= 0 && now - lastUpdate_ <= 0.5f)
        return;
    lastUpdate_ = now;
    label.SetText(BuildFreeSpinCountdownText(remaining));
}
