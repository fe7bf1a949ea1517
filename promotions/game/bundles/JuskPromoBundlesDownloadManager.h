#pragma once
// A simple download manager for the packages of promotions, without priorities or memory limits.
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/Component.h"

class JuskPromoBundle;
namespace AssetBundles2 {
class AssetBundleLoadOperation;
}

class JuskPromoBundlesDownloadManager : public engine::Component {
public:
    static JuskPromoBundlesDownloadManager* Instance();
    static std::string kManifestName();
    static std::string kPomManifestName();
    static std::array<std::string, 2> GetAllManifestNames() { return {kManifestName(), kPomManifestName()}; }

    void DownloadPromoBundle(const std::string& strAssetID, bool silentMode);
    void UnloadPromoBundle(const std::string& strAssetID);
    const JuskPromoBundle* FindBundle(const std::string& strAssetID) const;

    void OnCreate() override;
    void OnFrame() override;

private:
    using Operation = std::shared_ptr<AssetBundles2::AssetBundleLoadOperation>;

    bool AwaitManifest(const std::string& name, Operation& operation);  // true: it has arrived
    static bool Advance(JuskPromoBundle& bundle);                       // true: it is loaded

    engine::OrderedMap<std::string, std::shared_ptr<JuskPromoBundle>> downloadedBundles_;
    std::vector<std::shared_ptr<JuskPromoBundle>> activeDownloads_;
    Operation initOperation_, pomInitOperation_;
    double nextInitTime_ = 0;  // real seconds since the start
};
