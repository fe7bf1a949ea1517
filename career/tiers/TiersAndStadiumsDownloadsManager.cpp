#include "career/tiers/TiersAndStadiumsDownloadsManager.h"

#include "app/packages/AssetBundleManager2.h"
#include "app/packages/DynamicImageCacher.h"
#include "engine/draw/Sprite.h"

DESCRIBE(TiersAndStadiumsDownloadsManager, AssetBundleDownloadsManager) {}

std::string TiersAndStadiumsDownloadsManager::GetManifestName() const {
    return AssetBundles2::Utility::GetPlatformName() + "_stadiums";
}

void TiersAndStadiumsDownloadsManager::FinalizeLoading(AssetBundlePackState& pack) {
    if (DynamicImageCacher* cacher = DynamicImageCacher::Get(); cacher && pack.assets) {
        for (const PackageAsset& asset : *pack.assets) {
            if (!asset.sprite) continue;
            cacher->allTextures.push_back({asset.name, asset.sprite->texture});
            cacher->allSprites.push_back({asset.name, asset.sprite});
        }
    }
    AssetBundleDownloadsManager::FinalizeLoading(pack);
}
