#pragma once
// The player's social network.
#include <functional>
#include <string>

#include "engine/scene/Component.h"

class ZireriZadoruzi : public engine::Component {
public:
    static ZireriZadoruzi* Instance();  // none where there is no network

    bool IsLoggedIn() const;
    void HideFBLikeButton();
    void SafeFeed(const std::string& message, std::function<void(bool)> onDone);  // posts it
    void LogPurchase(const std::string& productId, double price, const std::string& currency);
};
