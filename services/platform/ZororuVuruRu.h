#pragma once
// When the player is asked to rate the game.
#include "engine/scene/Component.h"

class ZororuVuruRu : public engine::Component {
public:
    static ZororuVuruRu* Instance();  // or none

    bool uiFlowLocksRate = false;  // a screen doesn't want the question now
    bool isShowingPopup = false;
    bool rateIsEnabledOnServer = false;
    int dayOfGameToday = 0;  // since the player's first session

    void OnConfigDataParsed();
    void OnConnectedToServer();
    void SetDaysSinceFirstSession(int days) { dayOfGameToday = days; }
    void SetRateIsEnabledOnServer(bool enabled) { rateIsEnabledOnServer = enabled; }
    void OnNewMatchStarted();
    void OnMatchFinished(bool matchWasWonWithoutOpponentDisconnection);

    bool RateItWouldBeShow() const;
    bool IsShowingNativePopup() const;
    void ShowPopupOnConditions();
    void ForceCondition();  // in development builds

    // Told by the popup that asks.
    void OnPopupAppears();
    void OnPopupAppeared();
    void OnPopupDisappears();
    void OnPopupDisappeared();
};
