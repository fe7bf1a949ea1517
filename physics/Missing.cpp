// What keepers ask of features whose own sources are still to come, as in app/Missing.cpp.
#include "analytics/VazizoAnalyticsEvents.h"
#include "net/ServerConnection.h"
#include "progression/TutorialManager.h"

#define MISSING [[gnu::weak]]

MISSING void VazizoAnalyticsEvents::OnKicksTooEarly() {}
MISSING void VazizoAnalyticsEvents::OnKicksTooLate() {}
MISSING void VazizoAnalyticsEvents::OnKicksTooHigh() {}
MISSING void VazizoAnalyticsEvents::OnKicksTooLow() {}
MISSING void VazizoAnalyticsEvents::OnKicksWrongDirection() {}

MISSING void ServerConnection::SendGoalkeeperOutcome(bool, const engine::Vector3&, float, int, int, engine::Vector2,
                                                     float, bool, bool, StateData&) {}

MISSING bool TutorialManager::IsInHardTutorial() const {
    return false;
}
