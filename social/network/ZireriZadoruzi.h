#pragma once
// The player's social network.
#include <functional>
#include <string>

#include "services/platform/FacebookManager.h"

class ZireriZadoruzi : public FacebookManager {
public:
    static ZireriZadoruzi* Instance();  // none where there is no network
    void OnConfigDataParsed();
    static std::string GiftObjectId();

    void LogIn(std::function<void(bool)> callback = {});
    void HideFBLikeButton();
    void SafeFeed(const std::string& message, std::function<void(bool)> onDone);  // posts it
    void LogPurchase(const std::string& productId, double price, const std::string& currency);
    bool ConditionsAreMet() const;  // for asking the player to like the game
    void RequestPermission(const std::string& permission, std::function<void(bool)> callback);

    void DisableLikeForFirstSessionAfterFirstLogin();
    void Initialize();
    void IncrementNumberOfMatches();
};
