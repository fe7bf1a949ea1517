#include "net/ServerConnection.h"

#include "app/PlayerData.h"
#include "config/BuildConfigurationHandling.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "net/ServerLink.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(ServerConnection) {
    FIELDS(serverDataList);
    METHODS(RestartGame);
}

DESCRIBE_RECORD(ServerData) {
    FIELDS(category, defaultForSet1, defaultForSet2, defaultForSet3, display_name, url, server_port, local_port);
}

ServerConnection* ServerConnection::Instance() {
    return *engine::instanceOf<ServerConnection>;
}

void ServerConnection::OnCreate() {
    int version = 0;
    engine::Parse(PluginsUtils::GetVersionCode(), version);
    *CLIENT_VERSION = version > 1 ? version : CLIENT_VERSION_ANDROID;
    *engine::instanceOf<ServerConnection> = this;
    engine::World::Keep(Owner());
    if (!serverDataList.empty()) currentServerData = serverDataList[0];
    BuildConfigurationHandling::SetupConfigs();
}

void ServerConnection::RestartGame() {
    if (UIRoot* root = UIRoot::Instance()) {
        if (root->waitConnectionPanelGo.IsActive()) root->RemoveWaitConnectionPanel();
        root->RemoveWaitingPanel();
    }
    if (UIManager* pages = UIManager::Get()) pages->GoToPage("MainPage");
}

vazizo::create_session::realm_enum ServerConnection::GetStoredRealmEnum(bool repair) {
    using Realm = vazizo::create_session::realm_enum;
    std::string stored = engine::Settings::Shared().GetText("realm_id");
    for (const auto& [name, realm] : engine::EnumNames<Realm>::names)
        if (stored == name || stored == engine::ToText(realm)) return realm;
    if (repair && !stored.empty()) {
        engine::Settings::Shared().SetText("realm_id", engine::NameOf(Realm::guest));
        engine::Settings::Shared().Save();
    }
    return Realm::guest;
}

int ServerConnection::GetTextureSize(AvatarUrlSizeTier tier) {
    return tier == AvatarUrlSizeTier::Small ? 128 : tier == AvatarUrlSizeTier::Large ? 480 : 320;
}

std::string ServerConnection::GetAvatarUrl(std::string_view playerId, int& textureSize, AvatarUrlSizeTier tier) const {
    textureSize = GetTextureSize(tier);
    std::string url =
        engine::Str("http://", currentServerData.url, ":", currentServerData.local_port, "/v1/user/avatar/", playerId);
    return tier == AvatarUrlSizeTier::Default ? url : engine::Str(url, "/size/", textureSize);
}

std::string ServerConnection::GetDefaultAvatarUrl() {
    const auto& server = *BuildConfigurationHandling::ConfigurationData;
    return (server ? server->GetCurrentValue() : "") + "/gfx/Match_Screen_Default_Image.png";
}

void ServerConnection::PurchaseProductTest(const std::string& type, const std::string& itemId, int quantity,
                                           bool updatePlayerData) {
    PlayerData* player = PlayerData::Instance();
    int id;
    if (type == "products" && updatePlayerData && player && engine::Parse(itemId, id))
        player->productsOwned.Set(id, {id, quantity});
}

void ServerConnection::RequestImage(const std::string& url, int,
                                    std::function<void(std::shared_ptr<engine::Texture>, const std::string&)>,
                                    std::function<void(const std::string&)> failedCallback) {
    failedCallback(url);
}

ServerConnection::ServerConnection() = default;
ServerConnection::~ServerConnection() = default;
