#include "promotions/game/offers/VazizoTierPromotions.h"

#include <algorithm>

#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "engine/base/Json.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Type.h"
#include "engine/storage/Settings.h"
#include "promotions/game/offers/OfflinePromoConfig.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "promotions/game/VazizoPromotions.h"

using namespace engine;

static constexpr const char* kTriggeredTiersKey = "ppk_tierpromos_triggered";
static constexpr const char* kLastTierKey = "ppk_tierpromos_lastTier";
static constexpr const char* kTierRequestKey = "ppk_tierpromos_pendingRequest";
static constexpr const char* kHighestPriceKey = "ppk_tierpromos_mlp";
static constexpr int kTierOfStarterPack = 3;

DESCRIBE(VazizoTierPromotions) {
    METHODS(OnMatchWon);
}

VazizoTierPromotions* VazizoTierPromotions::Instance() {
    return *instanceOf<VazizoTierPromotions>;
}

void VazizoTierPromotions::OnCreate() {
    *instanceOf<VazizoTierPromotions> = this;
    const Settings& settings = Settings::Shared();
    lastRequestedTierPromotion_ = settings.GetInt(kLastTierKey, -1);
    pendingPromoBundleRequest_ = settings.GetText(kTierRequestKey);
    mlp_ = settings.GetInt(kHighestPriceKey);
    Json tiers;
    ParseJson(settings.GetText(kTriggeredTiersKey), tiers);
    for (const Json& tier : tiers.List()) SetPromoTriggeredInTier(static_cast<int>(tier.Integer()));
}

// ---- Choosing the offer

bool VazizoTierPromotions::IsTierPromo(Id promoId) {
    return promoId.starts_with("STARTERPACK") || promoId == "TIER_PACK_1_LOW" || promoId == "TIER_PACK_1_HIGH";
}

bool VazizoTierPromotions::HasHighMlp() const {
    constexpr int kUsual = OfflinePromoConfig::DefaultMlpThreshold;
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    return mlp_ >= (configuration ? configuration->GetGeneralParameter("promoTierpack1MlpThreshold", kUsual) : kUsual);
}

std::string VazizoTierPromotions::GetPromoIdForTier(int tierNumber) const {
    return tierNumber == kTierOfStarterPack ? "STARTERPACK_GL" : HasHighMlp() ? "TIER_PACK_1_HIGH" : "TIER_PACK_1_LOW";
}

void VazizoTierPromotions::OnInappPurchase(Id productId) {
    const auto product = ConfigurationManager::Instance()->GetProductInfo(productId);
    if (!product || product->price <= mlp_) return;
    mlp_ = product->price;
    Settings::Shared().SetInt(kHighestPriceKey, mlp_);
    Settings::Shared().Save();
}

// ---- Starting the offer after a win

void VazizoTierPromotions::OnMatchWon(int tierId) {
    const VazizoPromotions& promotions = *VazizoPromotions::Instance();
    if (tierId < kTierOfStarterPack || triggeredTiers_.contains(tierId)) return;
    if (!promotions.CanTriggerStartEvent(GetPromoIdForTier(tierId))) return;
    const auto blocks = [&](Id promoId) { return promotions.promoExtraData.PromoBlocksTierPromo(promoId); };
    if (std::ranges::any_of(promotions.GetAllActivePromoIds(), blocks)) return;
    lastRequestedTierPromotion_ = tierId;
    Settings::Shared().SetInt(kLastTierKey, tierId);
    CreatePendingRequestForBundleDownload(tierId);
}

void VazizoTierPromotions::OnPromoSystemInitialized() {
    if (!pendingPromoBundleRequest_.empty()) CreatePendingRequestForBundleDownload(lastRequestedTierPromotion_);
}

void VazizoTierPromotions::CreatePendingRequestForBundleDownload(int tierNumber) {
    VazizoPromotions& promotions = *VazizoPromotions::Instance();
    pendingPromoBundleRequest_ = promotions.GetBundleIdForPromo("Promotion", GetPromoIdForTier(tierNumber));
    pendingPromoBundleHasBeenDownloaded_ = false;
    Settings::Shared().SetText(kTierRequestKey, pendingPromoBundleRequest_);
    Settings::Shared().Save();
    promotions.PreloadPromoBundle("Promotion", pendingPromoBundleRequest_);
}

void VazizoTierPromotions::OnPromoBundleDownloaded(Id bundleId) {
    auto* badges = UIPromoSmallBadgeStateManager::Instance();
    if (pendingPromoBundleRequest_.empty() || bundleId != pendingPromoBundleRequest_ || !badges) return;
    pendingPromoBundleHasBeenDownloaded_ = true;
    const std::string promoId = GetPromoIdForTier(lastRequestedTierPromotion_);
    if (VazizoPromotions::Instance()->CanTriggerStartEvent(promoId)) return badges->OnPromoActivation(promoId);
    ClearPendingRequestData();
    badges->OnPromoDeactivation(promoId);
}

bool VazizoTierPromotions::ShouldShowExtraBadgeForPendingRequest() const {
    return !pendingPromoBundleRequest_.empty() && pendingPromoBundleHasBeenDownloaded_;
}

void VazizoTierPromotions::OnShopEnter() {
    if (ShouldShowExtraBadgeForPendingRequest()) TriggerPromoActivationForTier(lastRequestedTierPromotion_);
}

void VazizoTierPromotions::TriggerPromoActivationForTier(int tierNumber) const {
    RaisePromotionEvent(VazizoPromoEventIds::EVENT_SPECIFIC_ACTIVATE_PROMO, Upper(GetPromoIdForTier(tierNumber)));
}

void VazizoTierPromotions::OnPromoActivated(Id promoId) {
    if (!IsTierPromo(promoId)) return;
    SetPromoTriggeredInTier(lastRequestedTierPromotion_);
    SaveTriggeredInTier();
    ClearPendingRequestData();
}

// ---- Stored in the settings

void VazizoTierPromotions::SaveTriggeredInTier() const {
    const Json tiers = JsonList(triggeredTiers_.begin(), triggeredTiers_.end());
    Settings::Shared().SetText(kTriggeredTiersKey, tiers.WriteCompact());
    Settings::Shared().Save();
}

void VazizoTierPromotions::ClearPendingRequestData() {
    pendingPromoBundleRequest_.clear();
    pendingPromoBundleHasBeenDownloaded_ = false;
    Settings::Shared().Delete(kTierRequestKey);
    Settings::Shared().Save();
}

void VazizoTierPromotions::ClearData() {
    triggeredTiers_.clear();
    lastRequestedTierPromotion_ = -1;
    mlp_ = 0;
    for (const char* key : {kTriggeredTiersKey, kLastTierKey, kHighestPriceKey}) Settings::Shared().Delete(key);
    ClearPendingRequestData();
}
