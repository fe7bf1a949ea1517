#include "promotions/game/offers/VazizoPom.h"

#include <algorithm>

#include "analytics/VazizoAnalyticsEvents.h"
#include "config/ConfigurationManager.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/Settings.h"
#include "net/ServerConnection.h"
#include "net/Surroundings.h"
#include "promotions/game/offers/UIPOMSection.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "promotions/game/VazizoPromotions.h"
#include "protocol/item_won.h"

using namespace engine;

DESCRIBE(VazizoPom) {
    METHODS(ExistsActivePromo, HasBeenUnlocked);
}

VazizoPom* VazizoPom::Instance() {
    return *instanceOf<VazizoPom>;
}

void VazizoPom::OnCreate() {
    *instanceOf<VazizoPom> = this;
    World::Keep(Owner());
    constexpr int kLongAgo = 1'000'000;
    SetSessionsCounter(std::min(Settings::Shared().GetInt(pprefsKey_sessionsCounterWithClaimedPrize), kLongAgo) + 1);
}

void VazizoPom::SetSessionsCounter(int count) {
    sessionsCounterWithClaimedPrize_ = count;
    Settings::Shared().SetInt(pprefsKey_sessionsCounterWithClaimedPrize, count);
    Settings::Shared().Save();
}

bool VazizoPom::IsPomPromo(Id promoSystemId) {
    return SameIgnoringCase(promoSystemId, POM_PROMO_SYSTEM_ID);
}

bool VazizoPom::IsPomEnabled() {
    return ConfigurationManager::Instance()->PomPromosEnabled();
}

int VazizoPom::NumMaxSessionsWithClaimedPrize() {
    return ConfigurationManager::Instance()->GetGeneralParameter("pomPromoMaxSessionsWithClaimedPrize", 1);
}

const VazizoPom::Promo& VazizoPom::Active() const {
    static const Promo none;
    return activePromo_ ? *activePromo_ : none;
}

std::string VazizoPom::GetButtonInfo(int buttonIndex) const {
    return Str(buttonIndex, " - INFO - ", GetNumOwnedItems(buttonIndex), " / ", GetNumRequiredItems(buttonIndex));
}

void VazizoPom::RegisterShopPomSection(UIPOMSection* section) {
    shopPomSection_ = section;
}

// ---- Requesting and starting an offer

void VazizoPom::OnPromoActivated(Id promoSystemId, Id promoId) {
    if (!IsPomPromo(promoSystemId) || !IsPomEnabled()) return;
    const PromoExtraData& kinds = VazizoPromotions::Instance()->promoExtraData;
    if (kinds.IsTimeframePromo(promoId))
        RequestOffer(promoId.substr(std::min(TIMEFRAME_PREFIX.size(), promoId.size())));
    else if (kinds.IsPomPromo(promoId))
        StartOffer(promoId);
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->RefreshUI(true);
}

void VazizoPom::RequestOffer(Id promoId) {
    VazizoPromotions& promotions = *VazizoPromotions::Instance();
    pending_ = {.promoId = promoId};
    if (const Promo* offer = definedPromos.Find(promoId); offer && offer->IsUnlocked()) {
        if (promotions.IsBundleAvailable(POM_PROMO_SYSTEM_ID, promoId)) OnBundleReady();
        RaiseStartEvent();
    } else {
        pending_.bundleId = promotions.GetBundleIdForPromo(POM_PROMO_SYSTEM_ID, promoId);
        promotions.PreloadPromoBundle(POM_PROMO_SYSTEM_ID, pending_.bundleId);
    }
}

void VazizoPom::OnPromoBundleDownloaded(Id bundleId) {
    if (pending_.promoId.empty() || !IsPomEnabled() || bundleId != pending_.bundleId) return;
    if (VazizoPromotions::Instance()->CanTriggerStartEvent(pending_.promoId)) return OnBundleReady();
    const Request dropped = std::exchange(pending_, {});
    // If the offer is running already, its bubble stays.
    const bool isRunning = VazizoPromotions::Instance()->GetPopupAction(dropped.promoId, 0).has_value();
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance(); badges && !isRunning)
        badges->OnPromoDeactivation(dropped.promoId);
}

void VazizoPom::OnBundleReady() {
    pending_.isBundleReady = true;
    SuppressOtherOffers();
    if (auto* badges = UIPromoSmallBadgeStateManager::Instance()) badges->OnPromoActivation(pending_.promoId);
}

bool VazizoPom::ShouldShowExtraBadgeForPendingRequest() const {
    return HasPendingRequest() && pending_.isBundleReady && IsPomEnabled();
}

void VazizoPom::OnShopEnter() {
    if (ShouldShowExtraBadgeForPendingRequest()) RaiseStartEvent();
}

void VazizoPom::RaiseStartEvent() const {
    if (!pending_.promoId.empty())
        RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_ACTIVATE_PROMO, Upper(pending_.promoId));
}

void VazizoPom::StartOffer(Id promoId) {
    if (promoId == pending_.promoId) pending_ = {};
    if (const Promo* offer = definedPromos.Find(promoId)) activePromo_ = *offer;
    CheckShutDown();
    if (activePromo_) SuppressOtherOffers();
}

void VazizoPom::SuppressOtherOffers() {
    if (auto* tiers = VazizoTierPromotions::Instance()) tiers->OnPomActivation();
    RaisePromotionEvent("KILL_ALL_TIER_PROMOS");
    RaisePromotionEvent("POM_PROMO_ACTIVATION_EVENT");
}

// ---- Buying

void VazizoPom::TriggerPurchase(int buttonIndex) {
    const PromoItem* item = GetPromoItem(buttonIndex);
    if (item && !item->OwnsAllRequired())
        VazizoPromotions::Instance()->OnPromoPopupAction(GetActivePromoId(), buttonIndex);
}

void VazizoPom::OnPurchaseFinished(Id /*productId*/) {
    if (shopPomSection_) shopPomSection_->OnPurchaseFinished();
}

void VazizoPom::ClaimFinalPrize() {
    if (!IsElegibleForFinalPrize()) return;
    vazizo::req request = net::Request(net::Kind::pom_prize_request);
    request.pom_id = GetActivePromoId();
    ServerConnection::Instance()->SendRequest(request, /*isBot=*/false, /*avoidFakeServer=*/false);
}

void VazizoPom::OnPrizesReceived(const std::vector<vazizo::item_won>& items) {
    if (!HasBeenUnlocked() || !activePromo_->OwnsAllItems()) return;
    if (std::ranges::count(items, activePromo_->rewardItemId, &vazizo::item_won::items_id) == 0) return;
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnPomRewardRedeemed(activePromo_->promoId);
    SetSessionsCounter(0);
}

// ---- The end of an offer

void VazizoPom::CheckShutDown() {
    if (!HasBeenUnlocked()) return SetSessionsCounter(0);
    if (sessionsCounterWithClaimedPrize_ <= NumMaxSessionsWithClaimedPrize()) return;
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_KILL_PROMO, Upper(activePromo_->promoId));
    OnPromoSystemReset();
}

void VazizoPom::OnPromoDeactivated(Id promoSystemId, Id promoId) {
    if (!IsPomPromo(promoSystemId)) return;
    if (activePromo_ && activePromo_->promoId == promoId) {
        activePromo_.reset();
        if (shopPomSection_) shopPomSection_->OnPromoDeactivated();
    }
    if (promoId == pending_.promoId) pending_ = {};
}

void VazizoPom::OnPromoSystemReset() {
    activePromo_.reset();
    pending_ = {};
    SetSessionsCounter(0);
}
