// What a press on a card starts.
#include "analytics/VazizoAdjust.h"
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/PlayerData.h"
#include "career/CareerManager.h"
#include "career/CareerStageData.h"
#include "career/tiers/TierData.h"
#include "career/tiers/UIChallengeTiersPage.h"
#include "career/tiers/UITierItem.h"
#include "career/tiers/UITiersPage.h"
#include "career/tiers/UITiersScroller.h"
#include "config/ConfigurationManager.h"
#include "economy/shop/UIShopPopup.h"
#include "economy/types.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/matchmaking/UIMatchMakingPage.h"
#include "screens/menu/main/MenuActions.h"
#include "services/notices/NotificationData.h"
#include "services/notices/NotificationsManager.h"
#include "social/friends/PlayWithFriendsManager.h"
#include "social/friends/UIPlayWithFriendsPage.h"
#include "social/leaderboards/UILeaderboardPopup.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

static void OfferCoins() {
    if (UIRoot* root = UIRoot::Instance(); root->careerTierPanel.IsActive())
        root->RemoveCareerTierPanel();  // it would lie over the shop
    const UIPopup* front = UIManager::Get()->FrontPopup();
    if (UIShopPopup* shop = front ? front->Get<UIShopPopup>() : nullptr)
        shop->OnNotEnoughSoftCurrency();
    else
        menus::OpenShop(false, "Coins");
}

static void PrepareMatch(const TierData& tier) {
    if (PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance()) friends->ChallengeActive = false;
    GameManager::Instance()->CurrentTierId = tier.id;
    *UIMatchMakingPage::StageToLoad = tier.stageName;
    *UIMatchMakingPage::StageIsExternal = tier.package != StagePackage::Local;
}

void UITierItem::Signal_OnPressed() {
    if (!UIRoot::InputsEnabled() || !btnsEnabled_ || !internalData_ || IsTierShowingComingSoon()) return;
    if (!PlayerData::Instance()->CanAfford(CurrencyType::SoftCurrency, Fee())) return OfferCoins();
    if (!LetsTutorialGoOn() || tierRotState != TierRotState::Normal) return;
    UISound::Click();
    if (IsForCareer)
        StartCareerStage();
    else if (IsForChallenge)
        ChallengeFriend();
    else
        StartMatch();
}

// A newcomer learns to keep goal before his first free kicks. False when that lesson starts instead of the match.
bool UITierItem::LetsTutorialGoOn() const {
    TutorialManager* tutorial = TutorialManager::Get();
    if (internalData_->gameplayType != GameplayTypes::Penaltykick || IsForCareer || IsForChallenge) return true;
    if (!tutorial || !tutorial->IsInTutorial()) return true;
    if (!tutorial->GetStateDone(TutorialStates::GoalkeepingTutorial)) {
        tutorial->GoToState(TutorialStates::GoalkeepingTutorial);
        return false;
    }
    if (!tutorial->GetStateDone(TutorialStates::MatchWithBotFreeKicks))
        tutorial->GoToState(TutorialStates::MatchWithBotFreeKicks);
    return true;
}

void UITierItem::StartCareerStage() {
    const std::shared_ptr<CareerStageData> stage = careerStageData_;
    const auto tier = ConfigurationManager::Instance()->tiersData.Get(stage->multiPlayerTierId);
    if (!tier) return;
    GameManager::Instance()->CurrentCareerStageData = stage;
    PrepareMatch(*tier);
    UIRoot::Instance()->RemoveCareerTierPanel();
    CareerManager* career = CareerManager::Instance();
    career->StageStarsBeforeGame = stage->stars;
    career->NextStageWas = career->GetNextStageId(stage.get());
    career->NextStageWasLocked = stage->stars < 0 || career->NextStageWas < 0;
    GameManager::Instance()->StartGameplay(tier, tier->id);
}

void UITierItem::StartMatch() {
    GameManager* game = GameManager::Instance();
    PrepareMatch(*internalData_);
    game->StartGameplay(internalData_, internalData_->id);
    const GameplayTypes type = game->GameplayTypeForOffgame();
    if (type == GameplayTypes::Practice || type == GameplayTypes::Tutorial)
        UIManager::Get()->GoToPage("IngamePage");
    else
        Show(tiersScroller_, false);
    *UITiersPage::GoneInPlaying = true;
    if (tiersScroller_) tiersScroller_->Get<UITiersScroller>()->SaveLastScrollerIdx();
}

void UITierItem::ChallengeFriend() {
    GameManager* game = GameManager::Instance();
    const vazizo::friend_info challenged = *game->ChallengingFriendInfo;
    const int cooldown = ConfigurationManager::Instance()->GetGeneralParameter("challengeFriendCooldown", 60);
    PlayWithFriendsManager* friends = PlayWithFriendsManager::Instance();
    friends->SetFriendCooldown(challenged.user_id.value_or(""),
                               engine::DateTime::Now() + engine::TimeSpan::FromSeconds(cooldown));
    friends->SendMatchWithFriendsRequest(challenged.user_id.value_or(""), internalData_->id);
    if (auto* notices = NotificationsManager::Instance())
        notices->EnqueueNotification(std::make_shared<ChallangeSentNotifData>(challenged, 0, 2));
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance())
        analytics->OnFacebookChallengeSend(internalData_->gameplayType == GameplayTypes::Penaltykick,
                                           internalData_->id);
    if (VazizoAdjust* attribution = VazizoAdjust::Instance()) attribution->OnPlayWithFriendChallengeSent();

    UIManager* manager = UIManager::Get();
    if (*GameManager::isInCareerMode || *GameManager::wasInCareerModeBefore) {
        manager->GoToPage("Career3DPage");
    } else {
        game->OnChangingToPage("MainPage", false);
        manager->GoToPage("MainPage");
    }
    if (*UIChallengeTiersPage::backTo == "PlayWithFriendsPage") {
        *UIPlayWithFriendsPage::requestedSection = UIPlayWithFriendsPage::Sections::playSection;
        manager->GoToPage("PlayWithFriendsPage");
    } else if (*UIChallengeTiersPage::backTo == "LeaderboardPopup") {
        *UILeaderboardPopup::NoEnterAnim = true;
        manager->PushPopup("LeaderboardPopup");
    }
}
