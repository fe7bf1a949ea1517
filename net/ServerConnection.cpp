#include "net/ServerConnection.h"

#include "app/PlayerData.h"
#include "config/BuildConfigurationHandling.h"
#include "core/native/PluginsUtils.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"

static const auto type =
    engine::Describe<ServerConnection>("ServerConnection").Field("serverDataList", &ServerConnection::serverDataList);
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

void ServerConnection::PurchaseProductTest(const std::string& type, const std::string& itemId, int quantity,
                                           bool updatePlayerData) {
    PlayerData* player = PlayerData::Instance();
    int id;
    if (type == "products" && updatePlayerData && player && engine::Parse(itemId, id))
        player->productsOwned.Set(id, {id, quantity});
}
