// The shipped game, but with the tests' server; see README.md.
#include <csignal>

#include "app/packages/AssetBundleDownloadSettings.h"
#include "config/BuildConfigurationHandling.h"
#include "engine/program/Program.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "net/ServerConnection.h"
#include "tests/server/Hosts.h"

static const engine::AtPhase serve(engine::Phase::End, 0, [] { Hosts::running->game.Serve(); });

// With a local server, the game would only use its built-in configuration.
static void PointAtHosts() {
    ServerConnection::Instance()->currentServerData.category = ServerCategory::Development;
    for (auto* address :
         {&BuildConfigurationHandling::ConfigurationData, &BuildConfigurationHandling::AssetBundlePathData})
        (**address)->SetCustomData(Hosts::running->web.Address());
}

int main(int argc, char** argv) {
    std::signal(SIGPIPE, SIG_IGN);
    const engine::TemporaryData certificate;  // also the data folder, if the command line has none
    Hosts hosts(certificate.Folder());
    *ServerConnection::UseOfflineBackend = *AssetBundleDownloadSettings::SkipAllDownloads = false;
    *ServerConnection::localServer = {
        .url = "localhost", .server_port = hosts.game.Port(), .local_port = hosts.web.Port()};
    engine::World::OnSceneLoaded([](const std::string& scene) {
        if (scene == "preloader") PointAtHosts();
    });
    return engine::Program::Run(argc, argv, "Quibbleton", "preloader", {"fa", "en"});
}
