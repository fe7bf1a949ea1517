#pragma once
// The game calls this class to report what the player does. It keeps the name of the last page and a record of what is
// in progress (a match, a visit to the shop ...), and posts events to AnalyticsLog.
//     VazizoAnalyticsEvents::Instance()->OnUIMainPageEnter();
// Sources by theme: VazizoAnalyticsEvents_Match, _Economy, _Social.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "analytics/GiftingData.h"
#include "engine/scene/Component.h"
#include "match/Vazizo.h"
#include "protocol/forward.h"

enum class GameStartFlags : int;
struct AnalyticsRecords;
struct BagsProduct;
struct StorePurchase;
struct TierData;

class VazizoAnalyticsEvents : public engine::Component {
public:
    using Text = std::string_view;
    using Updates = std::vector<vazizo::user_info_update>;

    enum class VipPassPlacement {
        Undefined,
        TournamentTeaser,
        TournamentTutorial,
        TournamentTrack,
        TournamentInfo,
        GetAdditionalAttempts
    };

    static VazizoAnalyticsEvents* Instance();  // or nullptr

    // ==== Login
    void OnSessionStateReceived();
    void OnPayingCustomerInfo(bool isPaying);
    void OnConnectionError(Text reason);
    void OnUILoginEnter();

    // ==== The last page
    void IgnoreNextUpdateLastPage() { ignoresNextPage_ = true; }
    void OnUIMainPageEnter() { UpdateLastPage("MainPage"); }
    void OnUIOptionsPopupEnter() { UpdateLastPage("OptionsPopup"); }
    void OnUIOpenBagPageEnter() { UpdateLastPage("OpenBagPage"); }
    void OnUIPromoBagProposeEnter() { UpdateLastPage("PromoBagPropose"); }
    void OnUIRewardEnter() { UpdateLastPage("RewardPage"); }
    void OnUICareerPageEnter() { UpdateLastPage("CareerPage"); }
    void OnUITiersPageEnter() { UpdateLastPage("TiersPage"); }
    void OnUICustomizationEnter(Text category);  // also ends the previous visit, if any
    void OnUICustomizationExit();

    // ==== Matchmaking
    void OnMatchMakingStart(bool isFreeKicks, int tierId);
    void OnMatchMakingEnd(Text result, Text matchId);  // "success", "time_out" ...
    void OnMatchMakingRematch();
    void OnBotMatchStart(Text motivation, Text matchId);
    void OnBotMatchEnded();

    // ==== The match
    void OnGameStart(GameType type, GameStartFlags gameStartFlags, const TierData& tierData);
    void OnMatchEnded(Text type);  // the name of a game_ended::type_enum
    void OnMatchAborted();
    void OnMatchReplay();
    void OnMatchShot(bool isPlayer, const ShotData& shotData);
    void OnMatchShotSaved(bool isPlayer, float strength);  // isPlayer: by the player's keeper
    void OnMatchTargetHit(bool isPlayer);
    void OnMatchTargetMiss(bool isPlayer);
    void OnMatchWallHit(bool isPlayer);
    void OnKicksGoal(bool isPlayer, float strength);
    void OnKicksMiss(bool isPlayer, const ShotData& shotData);
    void OnKicksSpecialMovePrepared(Vazizo::specialMoves specialMove);
    void OnPracticeBegin();
    void OnPracticeEnd();

    // Why the player's keeper has missed.
    void OnKicksTooEarly();
    void OnKicksTooLate();
    void OnKicksTooHigh();
    void OnKicksTooLow();
    void OnKicksWrongDirection();

    // ==== The tutorial
    void OnShootingRaceTutorialBegin() { UpdateLastPage("ShootingRaceTutorial"); }
    void OnTutorialShootingRaceWrongShot();
    void OnTutorialTimedBagPayToOpen();
    void OnTutorialMatchWin();
    void OnTutorialMatchLost();
    void OnTutorialMatchQuit();  // this and the next two post the record
    void OnTutorialMatchDisconnected();
    void OnTutorialStateDone();

    // ==== Progress
    void OnCareerLevelUp(int level);
    void OnUpgradeStat(int skillId, bool isCash, int cost);
    void OnUpgradeBall(int ballId, bool isCash, int cost);
    void OnLuckyShotStarted();
    void OnLuckyShotFinished(bool won, Text prizeType, int prizeAmount);

    // ==== The shop
    void OnFooterButtonSendingToShop();
    void OnCurrencyButtonSendingToShop();
    void OnFreeCoinsButtonSendingToShop();
    void OnUIShopEnter(Text section);
    void OnUIShopExit();
    void OnReturningToOpenBagPageFromShopParenthesis();
    void OnDailyDealViewed(Text dealId);
    void OnStartingDealPurchase(Text dealId);
    void TryFixUpDealPurchaseOnSuccess(const Updates& updates);  // records the goods that a bought deal gave
    void OnVirtualPurchaseEventId(uint64_t eventId, const Updates& updates);
    void OnShopDealsChanged();
    void RemoveSpecialOffersFromPandrelEvent();
    void OnInAppPurchase(const StorePurchase& purchase);
    void OnSportBagsOpened(Text categoryName, const std::vector<BagsProduct>& cards);

    // ==== Free coins and the wheel
    void OnUIFreeCoinsPopupEnter();
    void OnUIFreeCoinsButtonClick();
    void OnUIFreeCoinsCollectClick(int amount);
    void OnFreeCoinsCollectResponseReceived(int amount, Text placement);
    void OnSpinWheelOpened();
    void OnSpinAndWinSpin();
    void OnSpinAndWinDismissed();
    void OnSpinAndWinPrize(bool isGold, Text prizeType, int amount);

    // ==== Videos
    void OnVideoAdsPopupShown();
    void OnVideoAdsProgressiveAction();
    void OnVideoAdsWatched(Text placement, Text result);  // "success", "not_available"
    void OnVideoAdsSuggestionClosed(Text placement);
    void OnVideoAdsSuggestionUserPurchase(Text placement);

    // ==== Offers
    void OnPromoPopupDismissed(Text promoSystemId, Text promoId);
    void OnPromoPurchaseFinished(Text promoSystemId, Text promoId, Text productId, bool success);
    void OnPomRewardRedeemed(Text promoId);

    // ==== Cup events
    VipPassPlacement vipPassPurchasePlacement = VipPassPlacement::Undefined;
    void SetVipPassPurchasePlacement(VipPassPlacement placement) { vipPassPurchasePlacement = placement; }
    void OnCupEventStart_Free();
    void OnCupEventStart_VirtualPurchase(uint64_t purchaseEventId);
    void OnCupEventServerUpdate();
    void OnCupEventMatchFinished(bool won);

    // ==== Gifts
    GiftingData giftingData;
    int lastPlayWithFriendsSection = 0;  // one of UIPlayWithFriendsPage::Sections
    void OnUIPlayWithFriendsEnter();
    void OnUIPlayWithFriendsExit();
    void OnGiftActionBegin();
    void OnGiftActionEnd();
    void OnAcceptingGift(bool isFree, int64_t amount);
    void OnAcceptingRequests(int count);
    void OnSendingSuggestedGifts(int count);

    // ==== Friends
    void OnUIFreeCashFacebookLogin();
    void OnUIFacebookIncentivizationPopup();
    void OnUIIncentivizationPopupClick(Text type);  // "send_gift", "invite_friends", "login"
    void OnUIIncentivizationPopupDismiss(Text type);
    void OnFacebookLogin();
    void OnFacebookFriendsUpdate(int count);
    void OnFacebookInvitableUpdate(int count);
    void OnFacebookInviteSent(int count);
    void OnWhatsappInviteSent();
    void OnFacebookInviteAccepted(int friendsCount, int rewardAmount, Text rewardType);
    void OnUIFacebookChallengeClick(Text placement);
    void OnFacebookChallengeSend(bool isFreeKicks, int tierId);
    // The action is "yes", "no", "later" or "expired".
    void OnFacebookChallengeReceived(bool isFreeKicks, int tierId, bool offGame, bool postponed, Text action);
    void OnFacebookFriendStatusFromNotification();
    void OnFacebookFriendStatusNotificationClick();
    void OnFacebookFriendStatusNotificationDismiss();
    void OnFacebookFriendStatusNotificationExpire();

    void OnCreate() override;

private:
    void UpdateLastPage(Text page);

    std::string lastPage_;
    bool ignoresNextPage_ = false;
    std::shared_ptr<AnalyticsRecords> records_;
};
