// Weak, empty stand-ins for what other features call here before its own source exists, which then wins.
// clang-format off
#pragma GCC diagnostic ignored "-Wunused-parameter"
#define MISSING [[gnu::weak]]

#include "economy/bags/BagRewardBadgeFilter.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/balls/BallObj.h"
#include "economy/balls/BallsManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "economy/goods/RezideDoVeda.h"
#include "economy/rewards/UIAcquisitionFeedbackPopup.h"
#include "economy/shop/UIShopButton.h"
#include "economy/shop/UIShopScrollerPage.h"

MISSING auto BagRewardBadgeFilter::ExcludeFemaleOnlyFromBags() -> bool { return {}; }
MISSING auto BagRewardBadgeFilter::FilterProductPool(std::vector<int> pool) -> std::vector<int> { return {}; }
MISSING auto BagRewardBadgeFilter::IsEnabled() -> bool { return {}; }
MISSING auto BagRewardBadgeFilter::ShouldExcludeBagProduct(int productId, int duplicateId) -> bool { return {}; }
MISSING auto BagRewardBadgeFilter::ShouldExcludeCustomizationItemFromBagPool(const CustomizationItemData* item) -> bool { return {}; }
MISSING auto BallObj::CostType() const -> bool { return {}; }
MISSING auto BallObj::IsBallIconAvailable() const -> bool { return {}; }
MISSING auto BallObj::UpgradeCost() const -> int { return {}; }
MISSING auto BallObj::getQuantity(bool usePrev) const -> int { return {}; }
MISSING auto BallObj::getQuantityForTheNextLevel(int plusExtra) const -> int { return {}; }
MISSING auto BallsManager::ChooseBallForBot(int botLevel, const CustomizationBotConfiguration& botConfig, AISkillLevel skillLevel) const -> int { return {}; }
MISSING auto BallsManager::GetBallList() const -> Balls { return {}; }
MISSING auto BallsManager::GetBallListByCategory(BallCategory category) const -> Balls { return {}; }
MISSING auto BallsManager::GetPossibleBallUpgradeCount() const -> int { return {}; }
MISSING auto RezideDoVeda::Instance() -> RezideDoVeda* { return {}; }
MISSING auto RididizaDailyDealsManager::AreOffersAvaiableAndBuyable() const -> bool { return {}; }
MISSING auto RididizaDailyDealsManager::GetInstance() -> RididizaDailyDealsManager* { return {}; }
MISSING auto RididizaDailyDealsManager::isDealNew(std::string_view userId) -> bool { return {}; }
MISSING auto UIAcquisitionFeedbackPopup::SetCustomExtra(const std::string& customAmountDesc, std::shared_ptr<const engine::Sprite> itemSprite) -> void {}
MISSING auto UIAcquisitionFeedbackPopup::Setup(const std::string& title, const std::string& descr, int amount, bool isGold, int productIdx, bool updateWallet, bool forLuckyShot) -> void {}
MISSING auto UIAcquisitionFeedbackPopup::Setup(const std::string& title, const std::string& descr, int productIdx, bool isBag) -> void {}
MISSING auto UIOpenBagPage::SendBallCollectedAchievementEvent(const std::shared_ptr<BallObj>& ball) -> void {}
MISSING auto UIShopButton::Setup() -> void {}
MISSING auto UIShopScrollerPage::ScrollTo(const std::string& section) -> void {}
