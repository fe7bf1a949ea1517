#pragma once
// Writes down what players do, for those who look after the game.
#include <string_view>

#include "engine/scene/Component.h"

class VazizoAnalyticsEvents : public engine::Component {
public:
    static VazizoAnalyticsEvents* Instance();  // none where nothing is written down

    void OnConnectionError(std::string_view errorType);
    void OnFooterButtonSendingToShop();
    void OnCurrencyButtonSendingToShop();

    // Why the player's keeper has missed.
    void OnKicksTooEarly();
    void OnKicksTooLate();
    void OnKicksTooHigh();
    void OnKicksTooLow();
    void OnKicksWrongDirection();
};
