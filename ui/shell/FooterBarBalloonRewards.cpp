#include "ui/shell/FooterBarBalloonRewards.h"

#include <utility>

#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "config/ConfigurationManager.h"
#include "economy/deals/RididizaDailyDealsManager.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/panels/UIPromoSmallBadgeStateManager.h"
#include "services/ads/ZazivoDuradAri.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

DESCRIBE(FooterBarBalloonRewards) {
    FIELDS(rewardBalloon, exclamationPoint, rewardBalloonText);
    METHODS(OnChangeLanguage);
}

void FooterBarBalloonRewards::OnEnable() {
    OnUpdatingFeedbacks();
    OnChangeLanguage();
}

void FooterBarBalloonRewards::OnChangeLanguage() {
    if (rewardBalloonText) rewardBalloonText->SetKey("free_rewards_balloon");
}

bool FooterBarBalloonRewards::ExclamationPointVisible() const {
    return exclamationPoint && exclamationPoint->IsActiveSelf();
}

void FooterBarBalloonRewards::HideAll() {
    HideRewardBalloon();
    HideExclamationPoint();
}

void FooterBarBalloonRewards::HideRewardBalloon() {
    rewardBalloonVisibile_ = false;
    if (rewardBalloon) rewardBalloon->SetActive(false);
}

void FooterBarBalloonRewards::HideExclamationPoint() {
    if (exclamationPoint) exclamationPoint->SetActive(false);
}

void FooterBarBalloonRewards::OnUpdatingFeedbacks() {
    const UIManager* manager = UIManager::Get();
    const UIRoot* root = UIRoot::Instance();
    if (!manager || !root) return;
    if (root->ShopScrollerPage.IsActive()) return HideAll();
    if (manager->ActivePageName() != "MainPage") return HideRewardBalloon();
    ManageRewardBalloon();
    ManageExclamationPoint();
}

void FooterBarBalloonRewards::ManageRewardBalloon() {
    rewardBalloonVisibile_ = RewardBalloonShouldBeShown();
    if (rewardBalloon) rewardBalloon->SetActive(rewardBalloonVisibile_);
}

void FooterBarBalloonRewards::ManageExclamationPoint() {
    if (exclamationPoint) exclamationPoint->SetActive(ExclamationPointShouldBeShown());
}

// True when the tutorials are completed, the career is unlocked, and no bubble of a new deal or kit shows.
static bool IsRoomForLures() {
    const TutorialManager* tutorials = TutorialManager::Get();
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    return (!tutorials || tutorials->IsCompleted()) && CareerManager::IsUnlocked() &&
           !(badges && badges->NewDealOrNewKitBalloonIsActive());
}

static bool AreFreeCoinsReady() {
    const GameManager* game = GameManager::Instance();
    return game && game->IsFreeCoinsBonusReady(true);
}

bool FooterBarBalloonRewards::RewardBalloonShouldBeShown() {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    return configuration && configuration->CollectRewardBalloonIsEnabled() && AreFreeCoinsReady() && IsRoomForLures();
}

bool FooterBarBalloonRewards::ExclamationPointShouldBeShown() {
    ConfigurationManager* configuration = ConfigurationManager::Instance();
    const auto* deals = RididizaDailyDealsManager::GetInstance();
    const PlayerData* player = PlayerData::Instance();
    if (rewardBalloonVisibile_ || !configuration || !configuration->ExclamationPointOnFooterIsEnabled()) return false;
    if (!IsRoomForLures() || !deals || !player) return false;
    const auto* badges = UIPromoSmallBadgeStateManager::Instance();
    bool isNewDeal = deals->AreOffersAvaiableAndBuyable() && deals->isDealNew(player->userData.id);
    if (isNewDeal && (!badges || badges->NumActivePromotions() <= 0)) return true;
    const auto* videos = ZazivoDuradAri::Instance();
    bool isVideoReady =
        videos && videos->ShouldShowVideoButtonForProgressiveRewards() && !videos->IsProgressivePrizeCompleted();
    if (!AreFreeCoinsReady() && !isVideoReady) return false;
    return !std::exchange(exclamationPointShown_, true) || ExclamationPointVisible();  // appears once, then may stay
}
