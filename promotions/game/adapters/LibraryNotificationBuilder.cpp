#include "promotions/game/adapters/LibraryNotificationBuilder.h"

#include <array>

#include "engine/base/Math.h"
#include "promotions/engine/offers/NotificationDataVO.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/PromotionSystem.h"

namespace Brum_PromotionSystem {

std::vector<PromoNotification> LibraryNotificationBuilder::BuildNotifications(
    tessaron::promotionsystem::PromotionSystem& system, PromoNotification::NotificationType type) {
    using Offer = tessaron::promotionsystem::PromotionOffer;
    using System = tessaron::promotionsystem::PromotionSystem;
    static constexpr std::array kKinds{
        std::pair{&Offer::beforeBeginNotification, &System::getDeltaToDisplayCloseToBeginNotificationForOffer},
        std::pair{&Offer::activeNotification, &System::getDeltaToDisplayActiveNotificationForOffer},
        std::pair{&Offer::beforeEndNotification, &System::getDeltaToDisplayCloseToEndNotificationForOffer},
    };
    const auto [data, delay] = kKinds[static_cast<int>(type)];

    std::vector<PromoNotification> notifications;
    for (Offer* offer : system.GetOffersArray()) {
        offer->resolve(true);
        if (!(offer->*data)) continue;
        double exact = (system.*delay)(offer->uniqueId) * 0.001;
        int seconds = exact > INT32_MAX ? -1 : engine::RoundToInt(exact);
        if (seconds > 0) notifications.emplace_back((offer->*data)->text, seconds, type);
    }
    return notifications;
}

}  // namespace Brum_PromotionSystem
