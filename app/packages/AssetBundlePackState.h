#pragma once
// What a manager of downloads knows of one package.
#include <memory>
#include <optional>
#include <string>

#include "app/packages/ContentPackage.h"

namespace AssetBundles2 {
class AssetBundleDownloadOperation;
}

enum class PackPriority { NotDefined, BackgroundSecondary, BackgroundPrimary, Foreground };

struct AssetBundlePackState {
    enum class State {
        None,
        Downloading,
        DownloadError,
        Downloaded,
        Cached,
        LoadingFromCache,
        Loading,
        Loaded,
        Unloading
    };

    static constexpr int MAX_CONSECUTIVE_ERRORS_POINTS = 1000, SMALL_ERROR_POINTS = 1, BIG_ERROR_POINTS = 100;

    std::string packageName;
    int packageNumericId = -1;
    bool isNew = false;  // it wasn't in the cache
    State state = State::None;
    int timesLoaded = 0;
    PackPriority intrinsicPriority = PackPriority::Foreground;
    bool loadInRam = false;      // it is wanted in memory
    bool loadFromCache = false;  // it may be opened from the cache even if loadInRam is false
    bool download = false;       // it may be downloaded
    std::shared_ptr<AssetBundles2::AssetBundleDownloadOperation> downloadOp, loadFromCacheOp;
    std::shared_ptr<ContentPackage> assetBundle;
    std::optional<ContentPackage::Assets> assets;  // all that is in it, while it is in memory
    int consecutiveErrorsCounter = 0;              // points
    double lastUsageTime = 0;                      // game time

    PackPriority GetPackPriority() const;  // the priority in its present state
    bool IsOnDevice() const { return state >= State::Downloaded; }

    void AddSmallError() { consecutiveErrorsCounter += SMALL_ERROR_POINTS; }
    void AddBigError() { consecutiveErrorsCounter += BIG_ERROR_POINTS; }
    void ResetErrorPoints() { consecutiveErrorsCounter = 0; }
    bool HasConsecutiveErrors() const { return consecutiveErrorsCounter > 0; }
    bool IsCompromized() const { return consecutiveErrorsCounter >= MAX_CONSECUTIVE_ERRORS_POINTS; }  // given up

    void SetUsed();
    float NotUsedSince() const;  // seconds
    bool RecentlyUsed(float minutes) const { return NotUsedSince() < minutes * 60; }
};
