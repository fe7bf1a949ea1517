#pragma once
// Decides when the player is asked to rate the game: right after a victory, if he has won often enough since the last
// question and some days have passed.
#include "services/platform/RateManager.h"

class ZororuVuruRu : public RateManager {
public:
    static constexpr const char* keyVictoriesCounter = "rate_victories_counters";
    static constexpr const char* keyDayOfGameOfLastPopup = "rate_day_of_game_last_popup";
    static constexpr const char* keyCanSkipIntermediatePopup = "rate_can_skip_intermediate";

    static ZororuVuruRu* Instance();  // or nullptr

    std::string storeAddress;  // of the game's page; set by the scene
    bool rateIsEnabledOnServer = false;
    int dayOfGameToday = 0;  // days since the player's first session

    void OnCreate() override;
    void OnApplicationPause(bool paused) override;
    void OnConfigDataParsed();
    void OnConnectedToServer() { dayOfGameOfLastPopup_ = Stored(keyDayOfGameOfLastPopup, dayOfGameToday); }
    void SetDaysSinceFirstSession(int days) { dayOfGameToday = days; }
    void SetRateIsEnabledOnServer(bool enabled) { rateIsEnabledOnServer = enabled; }
    void OnNewMatchStarted() { lastMatchWasWon_ = false; }
    void OnMatchFinished(bool matchWasWonWithoutOpponentDisconnection);

    bool RateItWouldBeShow() const { return ConditionsAreMet() && RateIsEnabled(); }
    bool IsShowingNativePopup() const { return isShowingPopup && IntermediatePopupIsEnabled(); }
    static bool IntermediatePopupIsEnabled();
    bool ElapsedEnoughDaysSinceLastPopup() const;
    int GetGamesWonThreshold() const;
    void ForceCondition();  // in development builds
    void InvalidateRateFlags() { forcedCondition_ = lastMatchWasWon_ = false; }
    void ResetVictoriesCounter() { Store(keyVictoriesCounter, victoriesCounter_ = 0); }

    // Called by the popups that ask.
    void OnPopupAppears() { PopupWillAppearBehaviour(); }
    void OnPopupAppeared() { PopupDidAppearBehaviour(); }
    void OnPopupDisappears() { PopupWillDisappearBehaviour(); }
    void OnPopupDisappeared() { PopupDidDisappearBehaviour(); }
    void OnIntermediatePopupShown() { InvalidateRateFlags(); }
    void OnIntermediatePopupCallback(bool likesTheGame);

    RateSettings GetSettings() const override;
    void CustomRatePopupBehaviour(Action rate, Action cancel) override;
    bool RateIsEnabled() const override;
    bool ConditionsAreMet() const override;
    std::string GetVersionString() const override;
    bool ShouldTriggerIntermediatePopup() const override;
    void TriggerIntermediatePopup() override;
    void OnPopupShown() override;

private:
    void NoteDayOfPopup() { Store(keyDayOfGameOfLastPopup, dayOfGameOfLastPopup_ = dayOfGameToday); }

    bool lastMatchWasWon_ = false;
    int victoriesCounter_ = 0;  // since the last prompt
    bool forcedCondition_ = false;
    int dayOfGameOfLastPopup_ = 0;
    int daysIntervalBeforeAskingAgain_ = 7;
};
