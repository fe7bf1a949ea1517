// The game as it is shipped, but for where it finds its server: see README.md.
#include <csignal>

#include "app/packages/AssetBundleDownloadSettings.h"
#include "config/BuildConfigurationHandling.h"
#include "engine/program/Program.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"
#include "net/ServerConnection.h"
#include "tests/server/Hosts.h"

static const engine::AtPhase serve(engine::Phase::End, 0, [] { Hosts::running->game.Serve(); });

// A local server never has a configuration of its own.
static void PointAtHosts() {
    ServerConnection::Instance()->currentServerData.category = ServerCategory::Development;
    for (auto* address :
         {&BuildConfigurationHandling::ConfigurationData, &BuildConfigurationHandling::AssetBundlePathData})
        (**address)->SetCustomData(Hosts::running->web.Address());
}

int main(int argc, char** argv) {
    std::signal(SIGPIPE, SIG_IGN);
    const engine::TemporaryData certificate;  // and the data folder of a run that names none
    Hosts hosts(certificate.Folder());
    *ServerConnection::UseOfflineBackend = *AssetBundleDownloadSettings::SkipAllDownloads = false;
    *ServerConnection::localServer = {
        .url = "localhost", .server_port = hosts.game.Port(), .local_port = hosts.web.Port()};
    engine::World::OnSceneLoaded([](const std::string& scene) {
        if (scene == "preloader") PointAtHosts();
    });
    return engine::Program::Run(argc, argv, "Quibbleton", "preloader", {"fa", "en"});
}
