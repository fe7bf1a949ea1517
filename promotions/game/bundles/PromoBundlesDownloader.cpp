#include "promotions/game/bundles/PromoBundlesDownloader.h"

#include <algorithm>

#include "core/collections/DictionaryExtensions.h"
#include "engine/scene/SceneObject.h"

namespace Brum_PromotionSystem {

void PromoBundlesDownloader::AddListener(PromoBundlesDownloaderListener* listener) {
    if (!std::ranges::count(activeListeners_, listener)) activeListeners_.push_back(listener);
}

void PromoBundlesDownloader::RemoveListener(PromoBundlesDownloaderListener* listener) {
    std::erase(activeListeners_, listener);
}

TextList PromoBundlesDownloader::GetDownloadsInProgress(const std::string& promoSystemId) const {
    const TextList* bundles = downloadsInProgress_.Find(promoSystemId);
    return bundles ? *bundles : TextList();
}

bool PromoBundlesDownloader::IsBundleAvailable(const std::string& promoSystemId, const std::string& bundleId) const {
    return GetBundleForBundleId(promoSystemId, bundleId);
}

engine::SceneObject* PromoBundlesDownloader::GetBundleForBundleId(const std::string& promoSystemId,
                                                                  const std::string& bundleId) const {
    return DictionaryExtensions::GetElement(loadedBundles_, promoSystemId, bundleId);
}

void PromoBundlesDownloader::RequestBundle(const std::string& promoSystemId, const std::string& bundleId) {
    DictionaryExtensions::RemoveElement(bundlesToUnload_, promoSystemId, bundleId);
    if (DictionaryExtensions::HasElement(downloadsInProgress_, promoSystemId, bundleId)) return;
    DictionaryExtensions::AddElement(downloadsInProgress_, promoSystemId, bundleId);
    TriggerDownload(promoSystemId, bundleId);
}

void PromoBundlesDownloader::RequestBundleUnload(const std::string& promoSystemId, const std::string& bundleId) {
    if (DictionaryExtensions::HasElement(downloadsInProgress_, promoSystemId, bundleId))
        DictionaryExtensions::AddElement(bundlesToUnload_, promoSystemId, bundleId, /*onlyIfNotPresent=*/true);
    else
        UnloadBundle(promoSystemId, bundleId);
}

void PromoBundlesDownloader::UnloadBundle(const std::string& promoSystemId, const std::string& bundleId) {
    DictionaryExtensions::RemoveElement(bundlesToUnload_, promoSystemId, bundleId);
    TriggerUnload(promoSystemId, bundleId);
    DictionaryExtensions::RemoveElement(downloadsInProgress_, promoSystemId, bundleId);
    DictionaryExtensions::RemoveId(loadedBundles_, promoSystemId, bundleId);
}

void PromoBundlesDownloader::OnBundleDownloaded(const std::string& promoSystemId, const std::string& bundleId,
                                                engine::SceneObject* data) {
    DictionaryExtensions::RemoveElement(downloadsInProgress_, promoSystemId, bundleId);
    if (DictionaryExtensions::HasElement(bundlesToUnload_, promoSystemId, bundleId))
        return UnloadBundle(promoSystemId, bundleId);

    DictionaryExtensions::SetElement(loadedBundles_, promoSystemId, bundleId, data);
    for (PromoBundlesDownloaderListener* listener : std::vector(activeListeners_))
        if (std::ranges::count(activeListeners_, listener)) listener->OnPromoBundleReady(promoSystemId, bundleId, data);
}

}  // namespace Brum_PromotionSystem
