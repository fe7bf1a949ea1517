// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "analytics/VazizoAnalyticsEvents.h"
#include "analytics/VazizoPandrel.h"

MISSING auto VazizoAnalyticsEvents::Instance() -> VazizoAnalyticsEvents* { return {}; }
MISSING auto VazizoAnalyticsEvents::OnConnectionError(Text reason) -> void {}
MISSING auto VazizoAnalyticsEvents::OnCurrencyButtonSendingToShop() -> void {}
MISSING auto VazizoAnalyticsEvents::OnFooterButtonSendingToShop() -> void {}
MISSING auto VazizoAnalyticsEvents::OnKicksTooEarly() -> void {}
MISSING auto VazizoAnalyticsEvents::OnKicksTooHigh() -> void {}
MISSING auto VazizoAnalyticsEvents::OnKicksTooLate() -> void {}
MISSING auto VazizoAnalyticsEvents::OnKicksTooLow() -> void {}
MISSING auto VazizoAnalyticsEvents::OnKicksWrongDirection() -> void {}
MISSING auto VazizoPandrel::Instance() -> VazizoPandrel* { return {}; }
