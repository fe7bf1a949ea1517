#include "net/ServerConnection.h"

#include "app/PlayerData.h"
#include "config/BuildConfigurationHandling.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

static const auto type = engine::Describe<ServerConnection>("ServerConnection")
                             .Field("serverDataList", &ServerConnection::serverDataList)
                             .Method("RestartGame", &ServerConnection::RestartGame);
static const auto record = engine::DescribeRecord<ServerData>()
                               .Field("category", &ServerData::category)
                               .Field("defaultForSet1", &ServerData::defaultForSet1)
                               .Field("defaultForSet2", &ServerData::defaultForSet2)
                               .Field("defaultForSet3", &ServerData::defaultForSet3)
                               .Field("display_name", &ServerData::display_name)
                               .Field("url", &ServerData::url)
                               .Field("server_port", &ServerData::server_port)
                               .Field("local_port", &ServerData::local_port);

static engine::PerRun<engine::Ref<ServerConnection>> instance;

ServerConnection* ServerConnection::Instance() {
    return *instance;
}

void ServerConnection::OnCreate() {
    int version = 0;
    engine::Parse(PluginsUtils::GetVersionCode(), version);
    *CLIENT_VERSION = version > 1 ? version : CLIENT_VERSION_ANDROID;
    *instance = this;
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
