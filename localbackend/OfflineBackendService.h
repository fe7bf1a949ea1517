#pragma once
// The backend inside the game, which answers when there is no server. It owns the player's saved profile, and hands
// each request to one of its services. They reply with the same messages as a server. Replies reach the game after
// HandleRequest has returned.
#include <memory>
#include <set>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "protocol/forward.h"

struct OfflineBackendState;

class OfflineBackendService : public engine::Component {
public:
    OfflineBackendService();
    ~OfflineBackendService() override;

    static OfflineBackendService* Instance();        // nullptr before the first login
    static OfflineBackendService* EnsureInstance();  // the first call loads the profile

    void HandleRequest(const vazizo::req& r);  // unsupported requests get no answer
    void SaveState(std::string_view reason, bool force);

    // Sets the player's money to the saved balances. Does nothing while there is no backend.
    static void SynchronizeCurrencyBalances();
    // Sets the final amount of a change of coins or cash to the saved balance.
    void RefreshCurrencyUpdate(vazizo::user_info_update& update) const;

    // For developers: "coins", "cash", "progression", "level", or "products" with an id. 0: nothing was granted.
    int GrantDevCheat(std::string_view type, int amount, std::string_view itemId);
    int GetProductQuantity(int productId) const;
    int SavedCoins() const;  // with these two, scripts compare the screens with the profile
    int SavedCash() const;
    void CompleteVideoAdsReward(std::string_view placement, int timedBagSlot);  // a video was watched to its end

    OfflineBackendState* State() const;  // nullptr before it is created

    void OnCreate() override;
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;

private:
    struct Services;

    bool Route(const vazizo::req& r);
    void LogUnsupportedOnce(const std::string& name);

    std::unique_ptr<Services> services_;
    std::set<std::string> loggedUnsupported_;
};
