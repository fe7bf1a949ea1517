#pragma once
// The content packages with the pictures of the stages' cards, as far as they don't come with the game.
#include <optional>

#include "app/AssetBundleDownloadsManager.h"
#include "core/Manager.h"

class CareerSnapsDownloadsManager : public Manager<CareerSnapsDownloadsManager, AssetBundleDownloadsManager> {
public:
    std::string GetManifestName() const override;

    void RefreshLoadRequest();  // after the configuration was read
    const Names& GetCareerSnapsAssetBundlePacks();
    void DownloadSpecific(const Names& packageNames);
    void LoadSpecific(const Names& packageNames);  // also keeps them in memory
    void LoadSpecific(const std::string& packageName) { LoadSpecific(Names{packageName}); }
    void UnloadAll();

    void OnStart() override;

protected:
    void FinalizeLoading(AssetBundlePackState& pack) override;

private:
    std::optional<Names> allPackages_;
};
