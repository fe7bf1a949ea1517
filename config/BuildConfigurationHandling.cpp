#include "config/BuildConfigurationHandling.h"

#include "core/native/PluginsUtils.h"
#include "engine/base/Log.h"
#include "net/ServerConnection.h"

using Set = BuildConfigurationPredefinedSet;

// Always TLS, because prices, rules and texts of the game come from here.
static constexpr const char* kHost = "https://configuration.quibbleton.example";

static BuildConfigurationData::Values ServerAddresses() {
    BuildConfigurationData::Values values;
    ServerConnection* connection = ServerConnection::Instance();
    if (!connection) return values;
    for (const auto& [name, category] : engine::EnumNames<ServerCategory>::names) {
        for (const ServerData& server : connection->serverDataList) {
            if (server.category != category) continue;
            values.Set(std::string(name),
                       {server.url, {server.defaultForSet1, server.defaultForSet2, server.defaultForSet3}});
            break;
        }
    }
    return values;
}

void BuildConfigurationHandling::SetupConfigs() {
    *thisPlatformPredefinedSet = PluginsUtils::IsDevelopmentBuild() ? Set::DEVELOPMENT : Set::LIVE;
    auto make = [](const char* id, BuildConfigurationData::Values values) {
        return std::make_shared<BuildConfigurationData>(id, std::move(values), *thisPlatformPredefinedSet);
    };
    const std::vector<Set> all = {Set::EDITOR, Set::DEVELOPMENT, Set::TEST_CONFIG, Set::TEST_BUNDLES, Set::LIVE};

    BuildConfigurationData::Values servers = ServerAddresses();
    if (servers.empty()) engine::Log::Warning("[Configuration] There is no list of servers");
    *ServerData = servers.empty() ? nullptr : make("bcd_server_data", std::move(servers));
    *ConfigurationData =
        make("bcd_configuration_data", {{"LIVE", {kHost, {Set::LIVE, Set::TEST_BUNDLES}}}, {"LIVE https", {kHost}}});
    *AssetBundlePathData =
        make("bcd_asset_bundle_path_data", {{"LIVE", {kHost, {Set::LIVE, Set::TEST_CONFIG}}}, {"LIVE https", {kHost}}});
    *AssetBundlePostfixData = make("bcd_asset_bundle_postfix_data",
                                   {{"GFX-1", {"gfx-3"}},
                                    {"GFX-2", {"gfx-3"}},
                                    {"GFX-3", {"gfx-3", {Set::EDITOR, Set::DEVELOPMENT, Set::TEST_CONFIG, Set::LIVE}}},
                                    {"GFX-TEST", {"gfx-3"}}});
    *LatestFileNameData =
        make("bcd_local_file_name_data",
             {{"LATEST", {"latest.txt", {Set::EDITOR, Set::DEVELOPMENT, Set::TEST_BUNDLES, Set::LIVE}}},
              {"LATEST_LOCAL", {"latest_local.txt"}},
              {"LATEST_LIVE_TEST", {"latest_live_test.txt", {Set::TEST_CONFIG}}}});
    *BTLData = make("bcd_btl_data", {{"STANDARD", {"STANDARD", all}}});
    *TimestampData = make("bcd_timestamp_data", {{"DEVICE", {"DEVICE", all}}});
    *ServicesData = make("bcd_services_data", {{"LIVE", {"Live", {Set::LIVE}}}});
}

void BuildConfigurationHandling::RestorePredefinedDataSet(BuildConfigurationPredefinedSet predefinedSet) {
    for (auto* entry : {&ServerData, &ConfigurationData, &AssetBundlePathData, &AssetBundlePostfixData,
                        &LatestFileNameData, &BTLData, &ServicesData})
        if (**entry) (**entry)->OverrideWithPredefinedSet(predefinedSet);
    if (*TimestampData) (*TimestampData)->SavePrefs();
}

void BuildConfigurationHandling::SaveAllPrefs() {
    for (auto* entry : {&ServerData, &ConfigurationData, &AssetBundlePathData, &AssetBundlePostfixData,
                        &LatestFileNameData, &BTLData, &TimestampData, &ServicesData})
        if (**entry) (**entry)->SavePrefs();
}
