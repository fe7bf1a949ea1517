#include "customization/catalogue/CustomizationDownloadsManager.h"

#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/PackageObjects.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/figure/joints/AttachableMesh.h"
#include "economy/balls/BallCustomizationModelSO.h"

DESCRIBE(CustomizationDownloadsManager, AssetBundleDownloadsManager) {}

static void ApplyStoredEquipment() {
    if (auto* player = PlayerCustomizationDataManager::Get()) player->ApplyData(false);
}

static void NoteInCache(const AssetBundlePackState& pack) {
    if (auto* catalogue = CharacterCustomizationManager::Get())
        catalogue->SetCharacterCustomizationModelIsInCache(pack.packageName);
}

void CustomizationDownloadsManager::OnManifestInitialized() {
    if (!std::exchange(bundleCacheReady_, true)) ApplyStoredEquipment();
    AssetBundleDownloadsManager::OnManifestInitialized();
}

void CustomizationDownloadsManager::OnTimeouted() {
    ApplyStoredEquipment();
    AssetBundleDownloadsManager::OnTimeouted();
}

void CustomizationDownloadsManager::OnDownloadsSkipped() {
    bundleCacheReady_ = true;
    AssetBundleDownloadsManager::OnDownloadsSkipped();
}

void CustomizationDownloadsManager::FinalizePackageCacheHitAtInitialization(AssetBundlePackState& packState) {
    NoteInCache(packState);
    AssetBundleDownloadsManager::FinalizePackageCacheHitAtInitialization(packState);
}

void CustomizationDownloadsManager::FinalizeDownloadSuccess(AssetBundlePackState& packState) {
    NoteInCache(packState);
    AssetBundleDownloadsManager::FinalizeDownloadSuccess(packState);
}

void CustomizationDownloadsManager::FinalizeLoading(AssetBundlePackState& packState) {
    if (auto* catalogue = CharacterCustomizationManager::Get())
        for (const engine::SceneObject* object : ObjectsOfPackage(packState)) {
            catalogue->AddCharacterCustomizationModel(object->Get<CharacterCustomizationModelSO>());
            catalogue->AddCharacterCustomizationExtra1(object->Get<CharacterCustomizationModelExtra1SO>());
            catalogue->AddBallCustomizationModel(object->Get<BallCustomizationModelSO>());
            if (const auto* meshes = object->Get<AttachableMeshesListSO>()) catalogue->AddAttachableMeshes(*meshes);
        }
    AssetBundleDownloadsManager::FinalizeLoading(packState);
}
