#pragma once
// The connection to the game's server, or to the backend inside the game.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "net/ServerData.h"

class ServerConnection : public engine::Component {
public:
    static ServerConnection* Instance();

    static inline engine::PerRun<bool> UseOfflineBackend{true};
    static constexpr int CLIENT_VERSION_ANDROID = 40;  // of builds without a version code of their own
    static inline engine::PerRun<int> CLIENT_VERSION{1};

    std::vector<ServerData> serverDataList;  // set by the scene, one of each category in their order
    ServerData currentServerData;

    // Gives the player a product.
    void PurchaseProductTest(const std::string& type, const std::string& itemId, int quantity, bool updatePlayerData);

    void OnCreate() override;
};
