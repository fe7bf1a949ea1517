#pragma once
// The connection to the game's server, or to the backend inside the game.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"
#include "net/ServerData.h"
#include "protocol/create_session.h"

namespace engine {
class Texture;
}

namespace vazizo {
struct req;
}

class StateData;

class ServerConnection : public engine::Component {
public:
    enum class ClientState { Offline = -1, Connecting, Logging, Matching, Playing, Rematching, Offgame };

    static ServerConnection* Instance();

    static inline engine::PerRun<bool> UseOfflineBackend{true};
    static constexpr int CLIENT_VERSION_ANDROID = 40;  // of builds without a version code of their own
    static inline engine::PerRun<int> CLIENT_VERSION{1};

    std::vector<ServerData> serverDataList;  // set by the scene, one of each category in their order
    ServerData currentServerData;

    ClientState state = ClientState::Offline;
    static inline engine::PerRun<bool> resumeFromPause;
    bool keepReconnectionOnShop = false, keepReconnectionOnSpinAndWin = false;

    std::string guestPrefix = "Guest";  // how the names of new players begin
    float lastRTT_LERP = 0;             // milliseconds to the server and back, evened out

    // With what the player last logged in. Where the settings hold nonsense it is a guest; `repair` writes that down.
    static vazizo::create_session::realm_enum GetStoredRealmEnum(bool repair);
    bool IsConnected() const;
    // Requests of a match against the bot go to the bot's own server, unless they avoid it.
    void SendRequest(const vazizo::req& r, bool isBot, bool avoidFakeServer);
    void GetUserInfo();  // asks for the player's own statistics
    void ChangeLocaleRequest();
    void RestartGame();  // from the main page, with what was downloaded meanwhile

    // The player's dive, for an opponent elsewhere.
    void SendGoalkeeperOutcome(bool ballSaved, const engine::Vector3& target, float time, int animationId, int hitboxId,
                               engine::Vector2 deltaMovement, float speed, bool mirrored, bool isBot,
                               StateData& stateData);

    // ==== Pictures of players

    enum class AvatarUrlSizeTier { Default, Small, Normal, Large };
    static int GetTextureSize(AvatarUrlSizeTier tier);
    std::string GetAvatarUrl(std::string_view playerId, int& textureSize, AvatarUrlSizeTier tier) const;
    static std::string GetDefaultAvatarUrl();
    // One at a time. One of the two is called on the main thread.
    virtual void RequestImage(const std::string& url, int textureSize,
                              std::function<void(std::shared_ptr<engine::Texture>, const std::string& url)> callback,
                              std::function<void(const std::string& url)> failedCallback);

    // Gives the player a product.
    void PurchaseProductTest(const std::string& type, const std::string& itemId, int quantity, bool updatePlayerData);

    void OnCreate() override;
};
