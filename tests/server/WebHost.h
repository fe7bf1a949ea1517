#pragma once
// One server for pictures, configurations and content packages, over HTTP on this machine.
#include <map>
#include <mutex>
#include <string>

#include "engine/base/Json.h"
#include "tests/engine/LoopbackServer.h"

class WebHost {
public:
    WebHost();
    int Port() const { return server_.Port(); }
    std::string Address() const;

    // Each file is served for every URL that ends with its path.
    void Put(const std::string& path, std::string bytes);
    void PutFaces(const std::string& sheet);  // the game's twelve, for the first made-up friends
    // The shipped configuration with changes, {"gameConfig": {"list": [{"id": …, …}]}}, that are merged into the rows
    // with the same id or, without an id, the same name. `others` replace whole files of the same name.
    void PutConfiguration(int version, const engine::Json& changes,
                          const std::map<std::string, std::string>& others = {});
    // `family` is the end of the manifest's name, after the platform: "", "_se", "_kits".
    void PutPackage(const std::string& family, const std::string& name, const std::string& folder);

    int Fetched(const std::string& path);  // how often it was requested

private:
    void PutManifest(const std::string& family);
    void Serve(engine::LoopbackServer& line);

    std::map<std::string, engine::JsonObject> manifests_;
    std::mutex lock_;
    std::map<std::string, std::string> files_;
    std::map<std::string, int> fetched_;
    engine::LoopbackServer server_;  // last: its thread uses the rest
};
