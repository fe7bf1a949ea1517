// What the menus ask of features whose own sources are still to come: until those are linked, which then win, there is
// nothing of the kind. This file goes when nothing is missing any more.
#include "analytics/VazizoAnalyticsEvents.h"
#include "analytics/VazizoPandrel.h"
#include "app/GameManager.h"
#include "economy/BallsManager.h"
#include "economy/RididizaDailyDealsManager.h"
#include "economy/UIAcquisitionFeedbackPopup.h"
#include "economy/UIShopButton.h"
#include "economy/UIShopScrollerPage.h"
#include "events/CustomViewManager.h"
#include "localbackend/OfflineBackendService.h"
#include "match/SkillsManager.h"
#include "net/ServerConnection.h"
#include "progression/TutorialManager.h"
#include "promotions/game/PromoManager.h"
#include "promotions/game/UIPromoSmallBadgeStateManager.h"
#include "promotions/game/VazizoPom.h"
#include "promotions/game/VazizoPromotions.h"
#include "promotions/game/VazizoStoreChanges.h"
#include "promotions/game/VazizoTierPromotions.h"
#include "services/VazizoNewsfeed.h"
#include "services/ZazivoDuradAri.h"
#include "social/PlayWithFriendsManager.h"
#include "social/ZireriZadoruzi.h"
#include "ui/shell/FooterBarBalloonRewards.h"

#define MISSING [[gnu::weak]]

MISSING VazizoAnalyticsEvents* VazizoAnalyticsEvents::Instance() {
    return {};
}
MISSING void VazizoAnalyticsEvents::OnConnectionError(std::string_view) {}
MISSING void VazizoAnalyticsEvents::OnFooterButtonSendingToShop() {}
MISSING void VazizoAnalyticsEvents::OnCurrencyButtonSendingToShop() {}

MISSING VazizoPandrel* VazizoPandrel::Instance() {
    return {};
}
MISSING void VazizoPandrel::PandrelStop() {}

MISSING void UIAcquisitionFeedbackPopup::Setup(const std::string&, const std::string&, int, bool) {}
MISSING void UIAcquisitionFeedbackPopup::Setup(const std::string&, const std::string&, int, bool, int, bool, bool) {}
MISSING void UIAcquisitionFeedbackPopup::SetCustomExtra(const std::string&, std::shared_ptr<const engine::Sprite>) {}

MISSING std::string CustomViewManager::GetSpecialEventEndRewardPageName(std::string_view) const {
    return {};
}
MISSING std::vector<std::string> CustomViewManager::GetAllPagesNames(std::string_view) const {
    return {};
}
MISSING std::vector<std::string> CustomViewManager::GetAllPopupNames(std::string_view) const {
    return {};
}

MISSING bool ServerConnection::IsConnected() const {
    return {};
}
MISSING void ServerConnection::SendRequest(const vazizo::req&, bool, bool) {}

MISSING bool TutorialManager::IsCompleted() const {
    return {};
}
MISSING bool TutorialManager::GetStateDone(std::string_view) const {
    return {};
}
MISSING bool TutorialManager::IsInState(int) const {
    return {};
}
MISSING bool TutorialManager::IsInStep(int) const {
    return {};
}
MISSING bool TutorialManager::GoToState(int) {
    return {};
}
MISSING void TutorialManager::Step() {}
MISSING bool TutorialManager::IsTimedBagTutorialBlockingMainMenu() const {
    return {};
}

MISSING void PromoManager::RemoveAllPromoPanels() {}
MISSING void VazizoPromotions::RequestPromoSystemRestart() {}
MISSING void VazizoPromotions::TriggerPromotionEvent(const std::string&) {}
MISSING void VazizoPromotions::UnloadAllPromoPanel() {}

MISSING VazizoNewsfeed* VazizoNewsfeed::Instance() {
    return {};
}
MISSING bool VazizoNewsfeed::isShowingNewsfeed() const {
    return {};
}
MISSING void VazizoNewsfeed::DismissBoard() {}

MISSING ZireriZadoruzi* ZireriZadoruzi::Instance() {
    return {};
}
MISSING bool ZireriZadoruzi::IsLoggedIn() const {
    return {};
}
MISSING void ZireriZadoruzi::HideFBLikeButton() {}
MISSING void ZireriZadoruzi::SafeFeed(const std::string&, std::function<void(bool)>) {}

MISSING bool GameManager::IsFreeCoinsBonusReady(bool) const {
    return {};
}

MISSING int BallsManager::GetPossibleBallUpgradeCount() const {
    return {};
}
MISSING int SkillsManager::GetPossibleStatUpgradeCount() const {
    return {};
}

MISSING RididizaDailyDealsManager* RididizaDailyDealsManager::GetInstance() {
    return {};
}
MISSING bool RididizaDailyDealsManager::AreOffersAvaiableAndBuyable() const {
    return {};
}
MISSING bool RididizaDailyDealsManager::isDealNew(std::string_view) {
    return {};
}

MISSING void UIShopButton::Setup() {}
MISSING void UIShopScrollerPage::ScrollTo(const std::string&) {}

MISSING void OfflineBackendService::SynchronizeCurrencyBalances() {}

MISSING UIPromoSmallBadgeStateManager* UIPromoSmallBadgeStateManager::Instance() {
    return {};
}
MISSING bool UIPromoSmallBadgeStateManager::IsBubbleNewDealVisible() const {
    return {};
}
MISSING bool UIPromoSmallBadgeStateManager::IsBubbleNewKitVisible() const {
    return {};
}
MISSING bool UIPromoSmallBadgeStateManager::NewDealOrNewKitBalloonIsActive() const {
    return {};
}
MISSING int UIPromoSmallBadgeStateManager::NumActivePromotions() const {
    return {};
}
MISSING void UIPromoSmallBadgeStateManager::RefreshUI(bool) {}

MISSING bool VazizoPom::ExistsActivePromo() const {
    return {};
}
MISSING bool VazizoPom::ShouldShowExtraBadgeForPendingRequest() const {
    return {};
}

MISSING VazizoTierPromotions* VazizoTierPromotions::Instance() {
    return {};
}
MISSING bool VazizoTierPromotions::ShouldShowExtraBadgeForPendingRequest() const {
    return {};
}

MISSING VazizoStoreChanges* VazizoStoreChanges::Instance() {
    return {};
}
MISSING std::vector<std::string> VazizoStoreChanges::GetPromoIdsWithStoreChangesForOfficialKits() const {
    return {};
}

MISSING void VazizoPromotions::RegisterPromoBadgeController(UIPromoBadgeController*) {}
MISSING std::vector<std::string> VazizoPromotions::GetActiveCommonPromos() const {
    return {};
}

MISSING ZazivoDuradAri* ZazivoDuradAri::Instance() {
    return {};
}
MISSING bool ZazivoDuradAri::ShouldShowVideoButtonForProgressiveRewards() const {
    return {};
}
MISSING bool ZazivoDuradAri::IsProgressivePrizeCompleted() const {
    return {};
}

MISSING PlayWithFriendsManager* PlayWithFriendsManager::Instance() {
    return {};
}
MISSING int PlayWithFriendsManager::GetFriendsOnlineNumber() const {
    return {};
}
