#include "customization/catalogue/OfficialKitDescription.h"

#include "customization/catalogue/OfficialKitsDownloadsManager.h"
#include "customization/catalogue/OfficialKitsLocalBanners.h"
#include "customization/types.h"

static void KeepBannerPackage(const std::string& packageName, bool keep) {
    auto* downloads = OfficialKitsDownloadsManager::Get();
    if (downloads && NamesPackage(packageName)) downloads->SetRequestLoadInRam(packageName, keep, false);
}

int OfficialKitDescription::hash() const {
    return name.empty() ? 0 : CustomizationHash(name);
}

std::string OfficialKitDescription::ToString() const {
    return engine::Str("id: ", id, ", name: ", name, ", packageName: ", packageName, ", purchaseId: ", purchaseId,
                       ", canBeNew: ", canBeNew, ", minClientVersion: ", minClientVersion,
                       ", maxClientVersion: ", maxClientVersion);
}

engine::SceneObject* OfficialKitDescription::GetBannerInstance(engine::SceneObject* parent) {
    if (bannerInstance) {
        bannerInstance->SetParent(parent, false);
    } else {
        if (!bannerTemplate) OfficialKitsLocalBanners::EnsureRegistered(id);
        if (!bannerTemplate) {
            KeepBannerPackage(packageName, true);
            return nullptr;
        }
        bannerInstance = engine::World::Clone(*bannerTemplate, parent);
    }
    bannerInstance->SetLocalPosition({});
    bannerInstance->SetLocalScale(engine::Vector3::One());
    return bannerInstance;
}

void OfficialKitDescription::FreeBannerInstance(bool alsoTemplate) {
    if (bannerInstance) bannerInstance->Destroy();
    bannerInstance = nullptr;
    if (!alsoTemplate) return;
    bannerTemplate = nullptr;
    KeepBannerPackage(packageName, false);
}
