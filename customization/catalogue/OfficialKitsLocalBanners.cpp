#include "customization/catalogue/OfficialKitsLocalBanners.h"

#include <algorithm>

#include "customization/catalogue/OfficialKitsManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/ui/RectTransform.h"

// Templates, in the order of the ids. They are keys, which no player sees.
static constexpr const char* kLocalBannerPaths[] = {
    "OfficialKits/Barcelona18ShopBanner", "OfficialKits/Esteghlal26ShopBanner", "OfficialKits/Perspolis26ShopBanner",
    "OfficialKits/Madrid26ShopBanner"};

static bool HasBannerTemplate(int officialKitId) {
    const auto* manager = OfficialKitsManager::Get();
    const auto kit = manager ? manager->GetOfficialKitDescription(officialKitId) : nullptr;
    return kit && kit->bannerTemplate;
}

bool OfficialKitsLocalBanners::IsLocalBannerKit(int officialKitId) {
    return std::ranges::count(LocalBannerKitIds, officialKitId) > 0;
}

void OfficialKitsLocalBanners::Register() {
    for (size_t i = 0; i < LocalBannerKitIds.size(); ++i)
        RegisterFromResources(LocalBannerKitIds[i], kLocalBannerPaths[i]);
}

void OfficialKitsLocalBanners::EnsureRegistered(int officialKitId) {
    if (IsLocalBannerKit(officialKitId) && !HasBannerTemplate(officialKitId)) Register();
}

// The template needn't be cloned: it is never active, and outlives all scenes.
void OfficialKitsLocalBanners::RegisterFromResources(int officialKitId, std::string_view resourcePath) {
    auto* manager = OfficialKitsManager::GetOrCreate(true);
    if (!manager || HasBannerTemplate(officialKitId)) return;
    const engine::SceneObject* resource = engine::Content::Template(resourcePath);
    engine::SceneObject* banner = resource ? resource->Child(0) : nullptr;
    if (banner && banner->Get<engine::RectTransform>())
        manager->SetBannerTemplate(officialKitId, banner);
    else
        engine::Log::Warning(engine::Str("[OfficialKitsLocalBanners] there is no banner in ", resourcePath));
}
