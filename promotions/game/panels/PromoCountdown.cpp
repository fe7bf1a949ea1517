#include "promotions/game/panels/PromoCountdown.h"

#include <climits>
#include <cmath>

#include "app/GameManager.h"
#include "core/native/PluginsUtils.h"
#include "engine/ui/Text.h"

void PromoCountdown::Start(bool visible, double seconds) {
    isVisible_ = visible;
    nextRefresh_ = PluginsUtils::GetNativeRealtimeSinceStartup();
    endsAt_ = nextRefresh_ + seconds;
}

bool PromoCountdown::Refresh(engine::Text* label) {
    constexpr double kSecondsBetween = 0.5;
    const double now = PluginsUtils::GetNativeRealtimeSinceStartup(), left = endsAt_ - now;
    if (!isVisible_ || !label || now < nextRefresh_) return false;
    nextRefresh_ = now + kSecondsBetween;
    isVisible_ = left >= 0 && left < INT_MAX;
    if (isVisible_) label->SetText(GameManager::GetTimeString(std::trunc(left)));
    return !isVisible_;
}
