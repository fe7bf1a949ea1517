#pragma once
#include "engine/scene/Ref.h"
#include "promotions/game/types.h"

namespace Brum_PromotionSystem {

class PromoBundlesDownloaderListener {
public:
    virtual ~PromoBundlesDownloaderListener() = default;
    virtual void OnPromoBundleReady(const std::string& promoSystemId, const std::string& bundleId,
                                    engine::SceneObject* data) = 0;
};

// Keeps track of the promotions' content bundles, for each system separately. A subclass loads and unloads them.
class PromoBundlesDownloader {
public:
    virtual ~PromoBundlesDownloader() = default;

    void AddListener(PromoBundlesDownloaderListener* listener);
    void RemoveListener(PromoBundlesDownloaderListener* listener);

    TextList GetDownloadsInProgress(const std::string& promoSystemId) const;
    bool IsBundleAvailable(const std::string& promoSystemId, const std::string& bundleId) const;
    engine::SceneObject* GetBundleForBundleId(const std::string& promoSystemId, const std::string& bundleId) const;

    void RequestBundle(const std::string& promoSystemId, const std::string& bundleId);        // also when it is loaded
    void RequestBundleUnload(const std::string& promoSystemId, const std::string& bundleId);  // after its download
    void OnBundleDownloaded(const std::string& promoSystemId, const std::string& bundleId, engine::SceneObject* data);

protected:
    virtual void TriggerDownload(const std::string& promoSystemId, const std::string& bundleId) = 0;
    // Also called for a bundle that was never loaded, and with an empty id.
    virtual void TriggerUnload(const std::string& promoSystemId, const std::string& bundleId) = 0;

private:
    template <class T>
    using ById = engine::OrderedMap<std::string, T>;

    void UnloadBundle(const std::string& promoSystemId, const std::string& bundleId);

    ById<TextList> downloadsInProgress_, bundlesToUnload_;
    ById<ById<engine::Ref<engine::SceneObject>>> loadedBundles_;
    std::vector<PromoBundlesDownloaderListener*> activeListeners_;
};

}  // namespace Brum_PromotionSystem
