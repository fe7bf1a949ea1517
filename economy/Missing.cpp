// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "economy/deals/DealsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/shop/UIShopButton.h"
#include "economy/shop/UIShopDailyOffersSection.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "protocol/user_info_update.h"

MISSING auto DealsManager::BoughtResult(const vazizo::purchase_product_result& result) -> void {}
MISSING auto DealsManager::Instance() -> DealsManager* { return {}; }
MISSING auto DealsManager::IsDealBought(const vazizo::purchase_product_result& result) const -> bool { return {}; }
MISSING auto DealsManager::RequestCardUpdate(const std::shared_ptr<BallObj>& ball) -> void {}
MISSING auto DealsManager::SetupDeals(const vazizo::shop_cards& cards) -> void {}
MISSING auto RididizaDailyDealsManager::AreOffersAvaiableAndBuyable() const -> bool { return {}; }
MISSING auto RididizaDailyDealsManager::BoughtResult(const std::string& offerID) -> void {}
MISSING auto RididizaDailyDealsManager::GetInstance() -> RididizaDailyDealsManager* { return {}; }
MISSING auto RididizaDailyDealsManager::IsDailyDeal(const std::string& purchaseId) const -> bool { return {}; }
MISSING auto RididizaDailyDealsManager::ProcessResult(const std::string& offerID, const std::vector<vazizo::user_info_update>& updates) -> void {}
MISSING auto RididizaDailyDealsManager::ReceivedDataFromServer(const vazizo::shop_deal_status* status) -> void {}
MISSING auto RididizaDailyDealsManager::RequestAllDealUpdate() -> void {}
MISSING auto RididizaDailyDealsManager::isDealNew(std::string_view userId) -> bool { return {}; }
MISSING auto UIShopButton::Setup() -> void {}
MISSING auto UIShopDailyOffersSection::FreeRewardItemUpdate() -> void {}
MISSING auto UIShopDailyOffersSection::OnFreeCoinsResponse() -> void {}
MISSING auto UIShopDailyOffersSection::OnFreeRewardResponse(bool success) -> void {}
MISSING auto UIShopPopup::OnNotEnoughHardCurrency() -> void {}
MISSING auto UIShopPopup::OnNotEnoughSoftCurrency() -> void {}
MISSING auto UIShopScrollerPage::OnBagBought() -> void {}
MISSING auto UIShopScrollerPage::ScrollTo(const std::string& section) -> void {}
