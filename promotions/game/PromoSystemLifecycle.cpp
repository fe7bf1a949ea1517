#include "promotions/game/PromoSystemLifecycle.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "promotions/game/PromoStateChangesDetector.h"
#include "promotions/game/PromoSystem.h"

namespace Brum_PromotionSystem {

PromoSystemLifecycle::PromoSystemLifecycle(PromoBundlesDownloader& bundlesDownloader)
    : bundlesDownloader_(bundlesDownloader) {
    bundlesDownloader_.AddListener(this);
}

PromoSystemLifecycle::~PromoSystemLifecycle() {
    bundlesDownloader_.RemoveListener(this);
}

void PromoSystemLifecycle::AddActivationListener(PromoLifecycleListener* listener) {
    if (!std::ranges::count(activationListeners_, listener)) activationListeners_.push_back(listener);
}

void PromoSystemLifecycle::RemoveActivationListener(PromoLifecycleListener* listener) {
    std::erase(activationListeners_, listener);
}

void PromoSystemLifecycle::Initialize(double unixTimestamp) {
    PollStateChanges();
    Update(unixTimestamp);
}

void PromoSystemLifecycle::Update(double unixTimestamp) {
    promoSystem_->Update(unixTimestamp);
    PollStateChanges();
}

void PromoSystemLifecycle::RestartWithNewPromoSystem(std::shared_ptr<PromoSystem> promoSystem, double unixTimestamp) {
    SetPromoSystem(std::move(promoSystem));
    Initialize(unixTimestamp);
}

void PromoSystemLifecycle::Reset() {
    alivePromos_.clear();
    activePromos_.clear();
}

const PromoDefinition& PromoSystemLifecycle::GetPromoDefinition(const std::string& promoId) const {
    auto found = std::ranges::find(alivePromos_, promoId, &PromoDefinition::PromoId);
    return found == alivePromos_.end() ? PromoDefinition::NullObjectPromoDefinition() : **found;
}

bool PromoSystemLifecycle::IsPromoActive(const std::string& promoId) const {
    return std::ranges::count(activePromos_, promoId);
}

void PromoSystemLifecycle::OnPromoBundleReady(const std::string& promoSystemId, const std::string& bundleId,
                                              engine::SceneObject* data) {
    if (!promoSystem_ || promoSystemId != promoSystem_->PromoSystemId()) return;
    for (const auto& promo : PromoDefinitions(alivePromos_))
        if (promo->BundleId() == bundleId) Activate(promo->PromoId(), data);
}

void PromoSystemLifecycle::PollStateChanges() {
    PromoDefinitions started = promoSystem_->GetStartedPromos();
    if (started == alivePromos_) return;
    PromoStateChangesDetector changes(alivePromos_, started);
    alivePromos_ = std::move(started);
    for (const auto& promo : changes.GetJustBorn()) OnBorn(*promo);
    for (const auto& promo : changes.GetJustEnded()) OnEnded(*promo);
}

void PromoSystemLifecycle::OnBorn(const PromoDefinition& promo) {
    std::string systemId = promoSystem_->PromoSystemId();
    if (promo.BundleId().empty() || bundlesDownloader_.IsBundleAvailable(systemId, promo.BundleId()))
        Activate(promo.PromoId(), bundlesDownloader_.GetBundleForBundleId(systemId, promo.BundleId()));
    else
        bundlesDownloader_.RequestBundle(systemId, promo.BundleId());
}

void PromoSystemLifecycle::OnEnded(const PromoDefinition& promo) {
    std::erase(activePromos_, promo.PromoId());
    Notify(promo.PromoId(), [&](PromoLifecycleListener& listener) { listener.NotifyDeactivation(promo.PromoId()); });

    const std::string& bundleId = promo.BundleId();
    bool referenced = !bundleId.empty() && std::ranges::count(alivePromos_, bundleId, &PromoDefinition::BundleId);
    if (!referenced) bundlesDownloader_.RequestBundleUnload(promoSystem_->PromoSystemId(), bundleId);
}

void PromoSystemLifecycle::Activate(const std::string& promoId, engine::SceneObject* data) {
    if (IsPromoActive(promoId)) return;  // its bundle has come again
    activePromos_.push_back(promoId);
    Notify(promoId, [&](PromoLifecycleListener& listener) { listener.NotifyActivation(promoId, data); });
}

// If the content of one promotion is broken, the others are still announced.
void PromoSystemLifecycle::Notify(const std::string& promoId,
                                  const std::function<void(PromoLifecycleListener&)>& notice) {
    for (PromoLifecycleListener* listener : std::vector(activationListeners_)) {
        try {
            if (std::ranges::count(activationListeners_, listener)) notice(*listener);
        } catch (const std::exception& failure) {
            engine::Log::Error(
                engine::Str("[PromoSystemContainer] Failed to announce promo '", promoId, "': ", failure.what()));
        }
    }
}

}  // namespace Brum_PromotionSystem
