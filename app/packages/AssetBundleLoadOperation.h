#pragma once
// Work of AssetBundleManager2 that takes some frames. Wait with `while (!operation->IsDone()) co_await NextFrame();`.
#include <memory>
#include <string>

class ContentPackage;
struct PackageAsset;
namespace engine {
class HttpCall;
struct SceneLoad;
}  // namespace engine

namespace AssetBundles2 {

class AssetBundleLoadOperation {
public:
    virtual ~AssetBundleLoadOperation() = default;
    virtual bool Update() = 0;  // called each frame for as long as it returns true
    virtual bool IsDone() const = 0;
    bool MoveNext() const { return !IsDone(); }
};

// ==== Fetching a package

class AssetBundleDownloadOperation : public AssetBundleLoadOperation {
public:
    AssetBundleDownloadOperation(std::string manifest, std::string package)
        : manifestName(std::move(manifest)), assetBundleName(std::move(package)) {}

    const std::string manifestName, assetBundleName;
    std::shared_ptr<ContentPackage> assetBundle;  // one of these two is set when it is done
    std::string error;

    bool Update() override;
    bool IsDone() const override { return done_; }

    virtual bool downloadIsDone() const = 0;
    virtual float progress() const = 0;  // 0 to 1
    virtual void FinishDownload() = 0;
    virtual void AbortDownload() = 0;
    virtual std::string GetSourceURL() const = 0;

private:
    bool done_ = false;
};

// Takes the package from the cache if it is there with this hash, else from the server. Manifests have no hash.
class AssetBundleDownloadFromWebOperation : public AssetBundleDownloadOperation {
public:
    AssetBundleDownloadFromWebOperation(std::string manifest, std::string package, std::string url, std::string hash);
    ~AssetBundleDownloadFromWebOperation() override;

    bool downloadIsDone() const override;
    float progress() const override;
    void FinishDownload() override;
    void AbortDownload() override;
    std::string GetSourceURL() const override { return url_; }

private:
    void Open(const std::string& bytes);
    void KeepManifestCopy(const std::string& bytes) const;

    std::string url_, hash_;
    std::unique_ptr<engine::HttpCall> request_;  // nullptr if the package is on the device
};

// ==== Loading from a package

class AssetBundleLoadAssetOperation : public AssetBundleLoadOperation {
public:
    virtual std::shared_ptr<const PackageAsset> GetAsset() const = 0;  // nullptr until it is done, and after a failure
};

class AssetBundleLoadAssetOperationFull : public AssetBundleLoadAssetOperation {
public:
    AssetBundleLoadAssetOperationFull(std::string manifest, std::string package, std::string assetName);
    bool Update() override;
    bool IsDone() const override { return loaded_ || !error_.empty(); }
    std::shared_ptr<const PackageAsset> GetAsset() const override { return asset_; }

protected:
    std::string manifestName_, assetBundleName_, assetName_, error_;
    std::shared_ptr<const PackageAsset> asset_;
    bool loaded_ = false;
};

// Hands the manifest to the manager.
class AssetBundleLoadManifestOperation : public AssetBundleLoadAssetOperationFull {
public:
    explicit AssetBundleLoadManifestOperation(const std::string& manifest)
        : AssetBundleLoadAssetOperationFull(manifest, manifest, "AssetBundleManifest") {}
    bool Update() override;
};

// For an asset that is loaded already.
class AssetBundleLoadAssetOperationSimulation : public AssetBundleLoadAssetOperation {
public:
    explicit AssetBundleLoadAssetOperationSimulation(std::shared_ptr<const PackageAsset> asset)
        : asset_(std::move(asset)) {}
    bool Update() override { return false; }
    bool IsDone() const override { return true; }
    std::shared_ptr<const PackageAsset> GetAsset() const override { return asset_; }

private:
    std::shared_ptr<const PackageAsset> asset_;
};

// Loads the package's scenes/NAME.xml.
class AssetBundleLoadLevelOperation : public AssetBundleLoadOperation {
public:
    AssetBundleLoadLevelOperation(std::string manifest, std::string package, std::string levelName, bool isAdditive);
    bool Update() override;
    bool IsDone() const override;

private:
    std::string manifestName_, assetBundleName_, levelName_, error_;
    bool isAdditive_;
    std::shared_ptr<engine::SceneLoad> request_;
};

}  // namespace AssetBundles2
