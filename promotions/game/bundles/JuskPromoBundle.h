#pragma once
// The package of one promotion, and the state of its download by JuskPromoBundlesDownloadManager.
#include <memory>
#include <string>

class ContentPackage;
namespace AssetBundles2 {
class AssetBundleDownloadOperation;
}
namespace engine {
class SceneObject;
}

class JuskPromoBundle {
public:
    explicit JuskPromoBundle(std::string assetID) : AssetID(std::move(assetID)) {}

    const std::string AssetID;
    bool SilentMode = false;
    double NextTryDownloadTime = -1;  // real seconds since the start

    const std::string& AssetBundleManifestName() const { return manifestName_; }  // empty until it is known
    std::shared_ptr<ContentPackage> LoadedBundle() const;
    engine::SceneObject* DataObject() const;  // "data" of the loaded package, or nullptr
    bool HasError() const;
    bool DownloadStarted() const { return started_; }
    bool DownloadFinished() const { return finished_; }

    void ResetDownload();
    void BeginDownload();  // a package that is in no manifest is finished at once
    void FinishDownload();
    bool IsDownloadedCompleted() const;
    bool UpdateDownload();  // true: it has just finished

private:
    std::shared_ptr<AssetBundles2::AssetBundleDownloadOperation> downloadOp_;
    std::string manifestName_;
    bool started_ = false, finished_ = false;
};
