#include "customization/catalogue/OfficialKitsDownloadsManager.h"

#include "customization/catalogue/OfficialKitsManager.h"
#include "customization/catalogue/PackageObjects.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(OfficialKitsDownloadsManager, AssetBundleDownloadsManager) {}

std::string OfficialKitsDownloadsManager::GetManifestName() const {
    return AssetBundleDownloadsManager::GetManifestName() + "_kits";
}

void OfficialKitsDownloadsManager::FinalizeLoading(AssetBundlePackState& packState) {
    OfficialKitsManager* kits = OfficialKitsManager::Get();
    for (const engine::SceneObject* object : ObjectsOfPackage(packState)) {
        engine::SceneObject* banner = object->Child(0);
        if (!kits || !object->Name().starts_with("data_") || !banner || !banner->Get<engine::RectTransform>()) continue;
        if (int id; engine::Parse(engine::Split(object->Name(), '_')[1], id)) kits->SetBannerTemplate(id, banner);
    }
    AssetBundleDownloadsManager::FinalizeLoading(packState);
}
