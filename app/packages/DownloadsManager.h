#pragma once
// Downloads the packages of the tiers' stages. The manifest that is named after the platform lists them.
#include <memory>
#include <string>

#include "core/Manager.h"
#include "engine/base/OrderedMap.h"

namespace AssetBundles2 {
class AssetBundleDownloadOperation;
}

class DownloadsManager : public Manager<DownloadsManager> {
public:
    using Operation = std::shared_ptr<AssetBundles2::AssetBundleDownloadOperation>;

    static std::string kManifestName();

    void StartDownloads();  // downloads the next stage's package in the background
    std::string GetNextBundleToDownload(int& nextStageId) const;  // empty and -1 when there is none
    Operation GetCurrentDownloadOperation(int& stageId) const;
    bool GetDownloadError(int stageId, std::string& error) const;
    bool IsDownloaded(int stageId) const;
    bool IsDownloaded(const std::string& packageName) const;
    // `unmanaged`: true if this call has requested the download, false for the one in the background.
    Operation Download(const std::string& packageName, bool& unmanaged);
    Operation Download(int stageId, bool& unmanaged);
    Operation GetAssetBundleDownloadOperation(const std::string& stageName) const;
    bool InCorrectPage() const;  // whether the active page shows tiers

private:
    Operation asyncDownload_;
    int dlStageId_ = 0;
    engine::OrderedMap<int, std::string> stagesWithError_;
};
