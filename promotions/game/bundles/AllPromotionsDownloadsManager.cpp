#include "promotions/game/bundles/AllPromotionsDownloadsManager.h"

#include "customization/catalogue/PackageObjects.h"
#include "promotions/game/bundles/JuskPromoBundlesDownloadManager.h"
#include "promotions/game/VazizoPromotions.h"

DESCRIBE(PromoDownloadsManager, AssetBundleDownloadsManager) {}
DESCRIBE(PomDownloadsManager, AssetBundleDownloadsManager) {}

void AllPromotionsDownloadsManager::FinalizeLoading(AssetBundlePackState& packState) {
    VazizoPromotions* promotions = VazizoPromotions::Instance();
    for (engine::SceneObject* object : ObjectsOfPackage(packState))
        if (promotions && object->Name() == "data")
            promotions->OnPromoBundleDownloaded(GetPromoSystemId(), packState.packageName, object);
    AssetBundleDownloadsManager::FinalizeLoading(packState);
}

std::string PromoDownloadsManager::GetManifestName() const {
    return JuskPromoBundlesDownloadManager::kManifestName();
}

std::string PomDownloadsManager::GetManifestName() const {
    return JuskPromoBundlesDownloadManager::kPomManifestName();
}
