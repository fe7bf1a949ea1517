#pragma once
#include "promotions/game/bundles/PromoBundlesDownloader.h"

namespace Brum_PromotionSystem {

class PromoSystem;

// Watches a promotion system. A promotion is alive once it has started, and active once its bundle is there too.
class PromoSystemLifecycle : public PromoBundlesDownloaderListener {
public:
    explicit PromoSystemLifecycle(PromoBundlesDownloader& bundlesDownloader);
    PromoSystemLifecycle(const PromoSystemLifecycle&) = delete;
    ~PromoSystemLifecycle() override;

    void SetPromoSystem(std::shared_ptr<PromoSystem> promoSystem) { promoSystem_ = std::move(promoSystem); }
    void AddActivationListener(PromoLifecycleListener* listener);
    void RemoveActivationListener(PromoLifecycleListener* listener);

    void Initialize(double unixTimestamp);
    void Update(double unixTimestamp);
    // Promotions that are alive in both systems stay alive; listeners aren't notified of them.
    void RestartWithNewPromoSystem(std::shared_ptr<PromoSystem> promoSystem, double unixTimestamp);
    void Reset();  // clears all promotions without notifying listeners

    // The definition of a promotion that is alive; else the null object.
    const PromoDefinition& GetPromoDefinition(const std::string& promoId) const;
    bool IsPromoActive(const std::string& promoId) const;
    int GetNumActivePromos() const { return static_cast<int>(activePromos_.size()); }
    const TextList& GetActivePromosIds() const { return activePromos_; }  // in the order of their activation

    void OnPromoBundleReady(const std::string& promoSystemId, const std::string& bundleId,
                            engine::SceneObject* data) override;

private:
    void PollStateChanges();
    void OnBorn(const PromoDefinition& promo);
    void OnEnded(const PromoDefinition& promo);
    void Activate(const std::string& promoId, engine::SceneObject* data);
    void Notify(const std::string& promoId, const std::function<void(PromoLifecycleListener&)>& notice);

    std::shared_ptr<PromoSystem> promoSystem_;
    PromoBundlesDownloader& bundlesDownloader_;
    TextList activePromos_;
    PromoDefinitions alivePromos_;
    std::vector<PromoLifecycleListener*> activationListeners_;
};

}  // namespace Brum_PromotionSystem
