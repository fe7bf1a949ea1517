#pragma once
// Makes the game's notifications from the engine's offers.
#include "promotions/game/types.h"

namespace tessaron::promotionsystem {
class PromotionSystem;
}

namespace Brum_PromotionSystem {

struct LibraryNotificationBuilder {
    // The offers' notifications of one kind that are still to come.
    static std::vector<PromoNotification> BuildNotifications(tessaron::promotionsystem::PromotionSystem& system,
                                                             PromoNotification::NotificationType type);
};

}  // namespace Brum_PromotionSystem
