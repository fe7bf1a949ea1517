#pragma once
// The server's settings for the placements of videos. A placement is off until the server sends its settings.
#include <optional>

#include "protocol/video_progressive.h"

struct PlacementConfiguration {
    bool isEnabled = false;
};

// A placement that pauses after each video.
struct CooldownPlacementConfiguration : PlacementConfiguration {
    int initCooldown = 0;  // seconds, as received; -1: no pause
    int initTimestamp = 0;
    double initRealTimeSinceStartUp = 0;

    void OnDataFromSessionStateReceived(const vazizo::video_cooldown* received);
    void ResetCooldownFromServer(int cooldown);

    int InitCooldown() const { return initCooldown; }
    int InitTimestamp() const { return initTimestamp; }
    int GetCooldownTime() const;  // whole seconds left
    int GetResetTime() const { return initCooldown == -1 ? -1 : GetCooldownTime(); }
    bool IsReady() const { return GetCooldownTime() == 0; }
};

// The "ladder": a list of prizes, one for each video, that starts again after a pause.
struct ProgressivePlacementConfiguration : CooldownPlacementConfiguration {
    std::optional<vazizo::video_progressive> data, prevData;
    bool canResetCooldown = true;  // false while a screen shows how a prize is collected
    bool isResetting = false;

    void OnDataFromSessionStateReceived(const vazizo::video_progressive* received);
    bool IsCompleted() const;
};

// Videos between matches, without a reward.
struct InterstitialPlacementConfiguration : PlacementConfiguration {
    int matchRate = 0;  // matches between two videos
    int maxPerSession = 0;
    int sessionsToSkip = 0;
    int numberOfVideoAdsSeen = 0;  // in this run
    bool interstitialWasShownAfterLastMatch = false;
    bool interstitialWasShownAfterLastSessionState = false;

    static int matchesPlayed();  // since the last such video, on this device

    bool CanShowInterstitial(int sessionCounter, int matchesPlayedInThisSession) const;
    void OnDataFromSessionStateReceived(const vazizo::video_interstitial* received);
    void OnInterstitialShown();
    void OnNewGameStarted() { interstitialWasShownAfterLastMatch = false; }
    void OnMatchPlayed();
};

struct VideoAdsConfiguration {
    bool videoAdsAreEnabled = false;
    bool justInterstitialsAreEnabled = false;
    ProgressivePlacementConfiguration progressivePrizeConfig;
    CooldownPlacementConfiguration timedBagConfig, cupEventConfig;
    InterstitialPlacementConfiguration interstitialConfig;

    static bool AreVideoAdsEnabled(const vazizo::video_ads& data);
    static bool AreJustInterstitialsEnabled(const vazizo::video_ads& data);
    void OnDataFromSessionStateReceived(const vazizo::video_ads* data);
};
