#include "promotions/game/bundles/VazizoPromoBundlesDownloader.h"

#include <algorithm>

#include "promotions/game/bundles/AllPromotionsDownloadsManager.h"
#include "promotions/game/VazizoPromotions.h"
#include "ui/UIManager.h"

static AssetBundleDownloadsManager* DownloadsOfPromoSystem(const std::string& promoSystemId) {
    if (promoSystemId == PromoDownloadsManager::PROMO_SYSTEM_ID) return PromoDownloadsManager::Get();
    return promoSystemId == PomDownloadsManager::PROMO_SYSTEM_ID ? PomDownloadsManager::Get() : nullptr;
}

VazizoPromoBundlesDownloader::~VazizoPromoBundlesDownloader() {
    if (attachedTo_) attachedTo_->OnChangingPage.Remove(attachment_);
}

void VazizoPromoBundlesDownloader::AttachToUIManager() {
    if (attachedTo_ || !UIManager::Get()) return;
    attachedTo_ = UIManager::Get();
    attachment_ = attachedTo_->OnChangingPage.Add([this](auto*, const auto&) { UIManager_OnChangingPage(); });
}

void VazizoPromoBundlesDownloader::TriggerDownload(const std::string& promoSystemId, const std::string& bundleId) {
    AttachToUIManager();
    const std::pair bundle(promoSystemId, bundleId);  // copies: the call below may clear the caller's strings
    // The download manager doesn't report a package that is loaded already.
    if (engine::SceneObject* data = GetBundleForBundleId(promoSystemId, bundleId))
        return VazizoPromotions::Instance()->OnPromoBundleDownloaded(bundle.first, bundle.second, data);
    AssetBundleDownloadsManager* downloads = DownloadsOfPromoSystem(promoSystemId);
    if (!downloads) return;
    if (std::erase(bundlesToBeUnloaded_, bundle) > 0) downloads->SetRequestLoadInRam(bundleId, false, false);
    downloads->LoadRequest({bundleId});
    downloads->SetRequestAsDownloadable(bundleId, true);
    downloads->SetRequestLoadInRam(bundleId, true, false);
}

void VazizoPromoBundlesDownloader::TriggerUnload(const std::string& promoSystemId, const std::string& bundleId) {
    AttachToUIManager();
    const std::pair bundle(promoSystemId, bundleId);
    if (!bundleId.empty() && DownloadsOfPromoSystem(promoSystemId) && !std::ranges::count(bundlesToBeUnloaded_, bundle))
        bundlesToBeUnloaded_.push_back(bundle);
}

void VazizoPromoBundlesDownloader::UIManager_OnChangingPage() {
    for (const auto& [promoSystemId, bundleId] : std::exchange(bundlesToBeUnloaded_, {}))
        if (auto* downloads = DownloadsOfPromoSystem(promoSystemId))
            downloads->SetRequestLoadInRam(bundleId, false, false);
}
