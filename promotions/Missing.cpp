// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "promotions/game/VazizoPromotions.h"
#include "promotions/game/bundles/POMBundleContainer.h"
#include "promotions/game/offers/OfflinePromoManager.h"
#include "promotions/game/offers/VazizoPom.h"
#include "promotions/game/offers/VazizoTierPromotions.h"
#include "promotions/game/panels/PromoManager.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/store/VazizoStoreChanges.h"
#include "protocol/abtest_registration.h"
#include "protocol/item_won.h"

MISSING auto OfflinePromoManager::CanAttemptShow() -> bool { return {}; }
MISSING auto OfflinePromoManager::HandleMatchWon(int totalWins) -> void {}
MISSING auto OfflinePromoManager::HandleTierMatchWon(int tierId) -> void {}
MISSING auto OfflinePromoManager::TryShowNext() -> bool { return {}; }
MISSING auto POMBundleContainer::GetLocalizationId(const std::string& textId) const -> std::string { return {}; }
MISSING auto PromoManager::HideActivePromoPanel() -> void {}
MISSING auto PromoManager::RemoveAllPromoPanels() -> void {}
MISSING auto PromoManager::ShowPromoPanel(const std::string& name) -> void {}
MISSING auto UIPromoSmallBadgeStateManager::Instance() -> UIPromoSmallBadgeStateManager* { return {}; }
MISSING auto UIPromoSmallBadgeStateManager::IsBubbleNewDealVisible() const -> bool { return {}; }
MISSING auto UIPromoSmallBadgeStateManager::IsBubbleNewKitVisible() const -> bool { return {}; }
MISSING auto UIPromoSmallBadgeStateManager::NewDealOrNewKitBalloonIsActive() const -> bool { return {}; }
MISSING auto UIPromoSmallBadgeStateManager::NewOfficialKitId() const -> int { return {}; }
MISSING auto UIPromoSmallBadgeStateManager::NumActivePromotions() const -> int { return {}; }
MISSING auto UIPromoSmallBadgeStateManager::OnChangeLanguage() -> void {}
MISSING auto UIPromoSmallBadgeStateManager::OnNewKitReceived(int kitId) -> void {}
MISSING auto UIPromoSmallBadgeStateManager::OnShopEnter() -> void {}
MISSING auto UIPromoSmallBadgeStateManager::RefreshUI(bool isConnected) -> void {}
MISSING auto VazizoPom::ExistsActivePromo() const -> bool { return {}; }
MISSING auto VazizoPom::GetActivePromoBagCategory() const -> std::string { return {}; }
MISSING auto VazizoPom::GetActivePromoId() const -> std::string { return {}; }
MISSING auto VazizoPom::GetActivePromoNumCards() const -> int { return {}; }
MISSING auto VazizoPom::OnPrizesReceived(const std::vector<vazizo::item_won>& items) -> void {}
MISSING auto VazizoPom::ShouldShowExtraBadgeForPendingRequest() const -> bool { return {}; }
MISSING auto VazizoPromotions::DeferPromotionEventsToInitializationEnd() -> void {}
MISSING auto VazizoPromotions::GetActiveCommonPromos() const -> std::vector<std::string> { return {}; }
MISSING auto VazizoPromotions::GetBadgeRemainingTimeForPromo(const std::string& promoId) const -> float { return {}; }
MISSING auto VazizoPromotions::GetNextShowablePromoPopup() -> std::string { return {}; }
MISSING auto VazizoPromotions::GetPomPrefab(const std::string& pomId) const -> POMBundleContainer* { return {}; }
MISSING auto VazizoPromotions::LockUpdates() -> void {}
MISSING auto VazizoPromotions::OnAbTestData(const std::vector<vazizo::abtest_registration>& tests) -> void {}
MISSING auto VazizoPromotions::OnEnteringShop() -> void {}
MISSING auto VazizoPromotions::OnPurchaseFinished(const std::string& productId, bool success) -> void {}
MISSING auto VazizoPromotions::OnSessionStateReceived(bool isFirstLoginInSession) -> void {}
MISSING auto VazizoPromotions::RegisterPromoBadgeController(UIPromoBadgeController* controller) -> void {}
MISSING auto VazizoPromotions::RequestPromoSystemRestart() -> void {}
MISSING auto VazizoPromotions::ShowPromoPanel(const std::string& promoId) -> void {}
MISSING auto VazizoPromotions::TriggerAbTestEvents() -> void {}
MISSING auto VazizoPromotions::TriggerPromotionEvent(const std::string& eventName) -> void {}
MISSING auto VazizoPromotions::UnloadAllPromoPanel() -> void {}
MISSING auto VazizoPromotions::UnlockUpdates() -> void {}
MISSING auto VazizoStoreChanges::AddListener(engine::Component* listener) -> void {}
MISSING auto VazizoStoreChanges::GetPromoIdsWithStoreChangesForOfficialKits() const -> std::vector<std::string> { return {}; }
MISSING auto VazizoStoreChanges::GetReplacementCause(const std::string& purchaseId) const -> std::string { return {}; }
MISSING auto VazizoStoreChanges::Instance() -> VazizoStoreChanges* { return {}; }
MISSING auto VazizoStoreChanges::PriceOfferIsActiveForKit(const OfficialKitDescription& kit) const -> bool { return {}; }
MISSING auto VazizoStoreChanges::RefreshReplacements() -> void {}
MISSING auto VazizoStoreChanges::RemoveListener(engine::Component* listener) -> void {}
MISSING auto VazizoTierPromotions::Instance() -> VazizoTierPromotions* { return {}; }
MISSING auto VazizoTierPromotions::OnInappPurchase(const std::string& productId) -> void {}
MISSING auto VazizoTierPromotions::OnMatchWon(int tierId) -> void {}
MISSING auto VazizoTierPromotions::ShouldShowExtraBadgeForPendingRequest() const -> bool { return {}; }
