#include "app/packages/AssetBundleLoadOperation.h"

#include "app/packages/AssetBundleManager2.h"
#include "app/packages/AssetBundleManifest.h"
#include "app/packages/ContentPackage.h"
#include "app/packages/PackageCache.h"
#include "engine/base/Bytes.h"
#include "engine/net/Http.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/storage/Files.h"

using namespace engine;

namespace AssetBundles2 {

// --- Fetching a package

static constexpr std::string_view kFileScheme = "file://";

bool AssetBundleDownloadOperation::Update() {
    if (!done_ && downloadIsDone()) {
        FinishDownload();
        done_ = true;
    }
    return !done_;
}

using WebOperation = AssetBundleDownloadFromWebOperation;

WebOperation::AssetBundleDownloadFromWebOperation(std::string manifest, std::string package, std::string url,
                                                  std::string hash)
    : AssetBundleDownloadOperation(std::move(manifest), std::move(package)),
      url_(std::move(url)),
      hash_(std::move(hash)) {
    if (!AssetBundleManifest::IsPlainName(manifestName) || !AssetBundleManifest::IsPlainName(assetBundleName))
        error = "not the name of a package";
    else if (hash_.empty() && assetBundleName != manifestName)
        error = "not in the manifest";
    else if (!url_.starts_with(kFileScheme) && !PackageCache::Has(url_, hash_))
        request_ = std::make_unique<HttpCall>(hash_.empty() ? HttpRequest{url_} : HttpRequest::Archive(url_));
}

WebOperation::~AssetBundleDownloadFromWebOperation() = default;

bool WebOperation::downloadIsDone() const {
    return !request_ || request_->IsDone();
}

float WebOperation::progress() const {
    return request_ ? request_->Progress() : 1;
}

// The error tells all waiting callers that the download has ended.
void WebOperation::AbortDownload() {
    request_.reset();
    if (!IsDone()) error = "www aborted";
}

void WebOperation::FinishDownload() {
    if (!error.empty()) return;
    if (const std::unique_ptr<HttpCall> request = std::move(request_)) {
        const HttpReply& reply = request->Reply();
        error = reply.error;
        if (!error.empty()) return;
        AssetBundleManager2::IncrementBytesDonwloaded(static_cast<int>(reply.body.size()));
        Open(reply.body);
    } else if (PackageCache::Has(url_, hash_)) {
        assetBundle = std::make_shared<ContentPackage>(assetBundleName, PackageCache::FolderOf(url_, hash_));
    } else if (std::string bytes; Files::Read(url_.substr(kFileScheme.size()), bytes, &error)) {
        Open(bytes);
    }
}

void WebOperation::Open(const std::string& bytes) {
    const std::string hash = Md5Text(bytes);
    const bool isManifest = assetBundleName == manifestName;
    if ((!isManifest && hash != hash_) || !PackageCache::Store(url_, hash, bytes)) {
        error = assetBundleName + " is not a valid asset bundle.";
        return;
    }
    assetBundle = std::make_shared<ContentPackage>(assetBundleName, PackageCache::FolderOf(url_, hash));
    if (isManifest && AssetBundleManager2::CacheManifestsLocally()) KeepManifestCopy(bytes);
}

void WebOperation::KeepManifestCopy(const std::string& bytes) const {
    const std::string path = AssetBundleManager2::GetManifestLocalFileName(manifestName);
    if (path.empty()) return;
    std::string copy;
    bool isFirst = !Files::Read(path, copy);
    if (!isFirst && copy == bytes) return;
    AssetBundleManager2::CallManifestChanged(manifestName, isFirst);
    Files::Write(path, bytes);
}

// --- Loading from a package

AssetBundleLoadAssetOperationFull::AssetBundleLoadAssetOperationFull(std::string manifest, std::string package,
                                                                     std::string assetName)
    : manifestName_(std::move(manifest)), assetBundleName_(std::move(package)), assetName_(std::move(assetName)) {}

bool AssetBundleLoadAssetOperationFull::Update() {
    if (IsDone()) return false;
    if (auto package = AssetBundleManager2::GetLoadedAssetBundle(manifestName_, assetBundleName_, error_)) {
        asset_ = package->LoadAsset(assetName_);
        loaded_ = true;
    }
    return !IsDone();
}

bool AssetBundleLoadManifestOperation::Update() {
    if (AssetBundleLoadAssetOperationFull::Update()) return true;
    AssetBundleManager2::SetAssetBundleManifest(manifestName_,
                                                asset_ ? AssetBundleManifest::Parse(asset_->text) : nullptr);
    return false;
}

AssetBundleLoadLevelOperation::AssetBundleLoadLevelOperation(std::string manifest, std::string package,
                                                             std::string levelName, bool isAdditive)
    : manifestName_(std::move(manifest)),
      assetBundleName_(std::move(package)),
      levelName_(std::move(levelName)),
      isAdditive_(isAdditive) {}

bool AssetBundleLoadLevelOperation::Update() {
    if (request_) return false;
    auto package = AssetBundleManager2::GetLoadedAssetBundle(manifestName_, assetBundleName_, error_);
    if (!package) return error_.empty();
    Content::AddFolder(package->Folder());
    request_ = World::LoadScene(levelName_, isAdditive_);
    return false;
}

bool AssetBundleLoadLevelOperation::IsDone() const {
    return request_ ? request_->done : !error_.empty();
}

}  // namespace AssetBundles2
