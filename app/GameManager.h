#pragma once
// The hub: what is played now, whether the menus or a match are shown, and what waits to be shown to the player.
// Sources by theme: GameManager_Popups, _Times, _MatchEnd, _Purchases, _Rewards.
#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/types.h"
#include "engine/scene/Component.h"
#include "engine/scene/DateTime.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "protocol/leaderboard_award.h"
#include "protocol/leaderboard_result.h"
#include "protocol/referral_reward_info.h"
#include "protocol/session_state.h"
#include "protocol/user_info_update.h"

class HeldMoney;
class UIWheelPanel;
enum class BagCategory;
enum class CurrencyType;
enum class EquipmentUICategories;
struct BallJsonData;
struct CareerStageData;
struct ProductData;
struct TierData;

class GameManager : public engine::Component {
public:
    using GameplayTypes = ::GameplayTypes;
    using GameplayRuleTypes = ::GameplayRuleTypes;
    using Action = std::function<void()>;
    using EndTurnReason = ::EndTurnReason;
    using PlayerRole = ::PlayerRole;
    enum class GameplayTier { None = -1, _1, _2, _3 };
    enum class AttackerDefenderRoleType { Attacker, Defender, None };
    enum class BasketType { Standard, Flawless };

    static GameManager* Instance();

    // ==== The session: GameManager.cpp

    static inline engine::PerRun<bool> TestSessionFlag;
    static inline engine::PerRun<bool> NoBotLogicEnabled, ForceBotEnabled;  // settings sent with opponent requests
    static inline engine::PerRun<bool> BotEnabled;                          // the match is against the bot
    static inline engine::PerRun<bool> WaveModeEnabled;                     // targets come in waves
    static inline engine::PerRun<bool> DiagonalForShotsEnabled{true};
    static inline engine::PerRun<bool> changedHost;  // a debug page has chosen another server
    static inline engine::PerRun<bool> UsePracticeSolo;
    static inline engine::PerRun<bool> isInCareerMode, isInSpecialEventMode;
    static inline engine::PerRun<bool> wasInCareerModeBefore;  // a friend's challenge has interrupted the career
    static inline engine::PerRun<bool> receivedSpecialEventReward;
    static inline engine::PerRun<bool> ReceiveFriendsOnlineStatusEnabled{true}, SendMyOnlineStatusEnabled{true};
    static inline engine::PerRun<bool> mustShowLikeOnFacebook;

    bool IsInitialized = false;  // InitSession has run
    bool FirstSession = false;   // the game has never run on this device before
    int targetFrameRate = 0;

    void InitSession();  // once per run: broadcasts "OnInitSession" to the level
    void Initialize();   // broadcasts "OnLevelStarted" to the level
    bool ShootAndMoveInputMode() const;
    bool DiscardEndSwipe() const;

    // ==== What is played

    int CurrentTierId = 0;
    std::shared_ptr<const TierData> CurrentTierData;
    std::shared_ptr<CareerStageData> CurrentCareerStageData;
    int PlayerHits = 0, OpponentHits = 0;  // of the last match
    double StartGameplayTime = 0;          // game time
    bool ChallengingFromOnlineNotif = false;
    std::shared_ptr<vazizo::friend_info> ChallengingFriendInfo;

    GameplayTypes CurrentGameplay() const { return currentGameplay_; }
    GameplayTier CurrentGameplayTier() const { return GameplayTier::None; }
    GameplayRuleTypes CurrentGameplayRule() const { return currentRule_; }
    EndTurnReason CurrentEndTurnReason() const { return endTurnReason_; }
    void SetCurrentEndTurnReason(EndTurnReason reason) { endTurnReason_ = reason; }
    GameplayTypes GameplayTypeForOffgame() const { return typeForOffgame_; }  // what the menus offer next
    void SetGameplayTypeForOffgame(GameplayTypes type) { typeForOffgame_ = type; }
    GameplayTypes GameplayTypeForOffgameChallenge() const { return typeForChallenge_; }
    void SetGameplayTypeForOffgameChallenge(GameplayTypes type) { typeForChallenge_ = type; }

    bool IsInPracticeGameplay() const {
        return currentGameplay_ == GameplayTypes::Practice || currentGameplay_ == GameplayTypes::Tutorial;
    }
    bool IsGameplayWithOpponent() const {
        return currentGameplay_ == GameplayTypes::Penaltykick || currentGameplay_ == GameplayTypes::Tutorial;
    }
    bool IsGameplayWithTurn() const { return currentRule_ == GameplayRuleTypes::Turn; }
    bool IsGameplayWithTime() const { return currentRule_ == GameplayRuleTypes::Timed; }
    bool IsBotBattle() const { return *BotEnabled; }
    static bool IsFriendChallenge();

    // Practice, mini-games and the tutorial start at once; races and free kicks look for an opponent first.
    void StartGameplay(std::shared_ptr<const TierData> tierData, int roomID);
    void StartSpecialEventGame(bool shootingRace);
    void StartMultiplayerGameplayConfirm(GameplayTypes eType, bool isStartingPlayer);  // the opponent has been found
    void ResetGameplay();  // restarts practice; does nothing in other gameplays

    // ==== Roles in free kicks. With `newPos` both players move on to the next spot.

    AttackerDefenderRoleType PlayerAttackerDefenderRole = AttackerDefenderRoleType::Attacker;
    AttackerDefenderRoleType OpponentAttackerDefenderRole = AttackerDefenderRoleType::Attacker;

    void SwitchToAttacker(bool newPos);
    void SwitchToDefender(bool newPos);
    void SwitchRoles(bool newPos);
    void KeepRoles(bool newPos);
    void ForceRole(AttackerDefenderRoleType role);
    void OnSwitchRolesBtReleased() { SwitchRoles(true); }

    // ==== Switching between menus and match

    // Set by the scene. OnOff: shown in matches, hidden in the menus. OffOnly: hidden in the menus, never shown again.
    std::vector<engine::Ref<engine::SceneObject>> IngameElementsOnOff, IngameElementsOffOnly;

    bool IsOffgame() const { return isOffgame_; }
    void SetIsOffgame(bool menus) { isOffgame_ = menus; }  // sets the flag, and changes nothing else
    void SetupForOffgame(bool menus, bool initialize);
    void IngameElementsHandling(bool isInGame);
    void OnChangingToPage(std::string_view page, bool immediately = false);  // sets the page's background
    static void GoToPage(std::string_view page);                             // sets the background, then opens the page

    // ==== Popups that open by themselves: GameManager_Popups.cpp
    // The session's data sets these. The main page calls the Check functions in turn; each shows its item once, when no
    // other window is open.

    static inline engine::PerRun<bool> FirstSessionGiftAvailable;
    static inline engine::PerRun<int> DailyBonusQuantity;
    static inline engine::PerRun<vazizo::session_state::daily_bonus_enum> DailyBonusType;
    static inline engine::PerRun<bool> FreeSpinAvailable;
    static inline engine::PerRun<bool> CanShowFreeSpinAvailable, CanShowLuckyShotAvailable;
    static inline engine::PerRun<bool> WhatsNewPopupShown;
    static inline engine::PerRun<bool> CanShowAchiUI{true};
    static inline engine::PerRun<bool> FacebookLoginName;
    static inline engine::PerRun<bool> ShowUpgradeInfoPanel, UpgradeGameInvite;
    static inline engine::PerRun<bool> ShowFacebookFriendsInvite, ShowFacebookInviteLogin;
    static inline engine::PerRun<std::vector<vazizo::referral_reward_info>> FacebookInviteRewardList;
    static inline engine::PerRun<vazizo::Nested<vazizo::leaderboard_result_info_list>> CompetitionResultInfo;
    static inline engine::PerRun<std::optional<std::vector<vazizo::leaderboard_result>>> CompetitionAwardResultList;
    static inline engine::PerRun<bool> ShowLastCompetitionLeagueResult;
    static inline engine::PerRun<int> LeaguePromoIdx{-1};  // the leaderboard league that was reached; below 0: none

    // Prizes that the balance doesn't show yet (HeldMoney.h). The window that announces a prize takes it over.
    using Prize = std::shared_ptr<HeldMoney>;
    static inline engine::PerRun<Prize> FacebookLoginPrize, UpgradeGamePrize, WelcomeBonusPrize;
    static inline engine::PerRun<std::vector<Prize>> FacebookInvitePrizes, CompetitionPrizes;

    double showPromotionPopupTimer = -1;  // game time before which no offer opens by itself
    bool attackerDefenderUnlockLaunched = false;

    void CheckWelcomeBonus();
    void CheckFacebookLoginPrize();
    void CheckFacebookLoginName();
    void CheckUpdateConfigNeeded();
    void CheckWhatsNewPopup();
    void CheckUpgradeGameInvite();
    void CheckUpgradeGamePrize();
    void CheckFirstSessionGift();
    void CheckCompetitionPrize();
    void CheckShowLastCompetitionLeagueResult();
    void CheckUpgradeInfoPanel();
    void CheckRewardedLinksPopup();
    void CheckPromotionPopup();
    void CheckFacebookInviteLogin();
    void CheckFacebookInvitePrize();
    void CheckLuckyShot();  // call it only if CanSeeLuckyShot()
    void CheckFreeSpin();   // call it only if the wheel is enabled
    void CheckRateIt();
    void CheckLeaguePromo();
    void CheckAchiFeedbacks();
    void CheckAttackerDefenderUnlock(bool showDebug = false);
    void CheckInviteFriends();
    void ResetShowPromotionPopup();
    bool CanSeeLuckyShot() const;
    bool CanSeeWelcomeBonus() const;
    static bool IsLearningTimedBags();  // the tutorial is at one of its steps on timed bags
    static void ShowUpgradeInvitation(bool skippable);
    engine::Routine FreeSpinCoroutineOnStart();
    engine::Routine FreeLuckyShotCoroutineOnStart();

    // ==== Seconds until the next free reward or competition; -1: unknown, or due now. GameManager_Times.cpp

    static inline engine::PerRun<engine::DateTime> CompetitionNotifDateTime;  // local

    float TimeToNextFreeSpin() const;
    float TimeToNextCompetition() const;
    float TimeToNextFreeCoinsBonus() const;
    float TimeToNextFreeLS() const;  // lucky shot
    float TimeToNextWelcomeBonus() const;
    float TimeToNextCompetitionNotification() const;  // 3600 when it is due
    bool IsFreeCoinsBonusReady(bool checkInternet) const;
    bool UpdateFreeSpinReady(bool checkInternet) const;
    int FreeCoinsBonusAmount() const;

    static std::string GetTimeString(double span);  // its three largest units
    // "1h 05m 09s", or as a clock: "05:09.30".
    static std::string GetLimitedTimeString(double span, bool showWeeks, bool useClockFormatIfOnlyDaytime);

    // ==== The end of a match: GameManager_MatchEnd.cpp

    static inline engine::PerRun<bool> RewardHasBeenBlocked;  // no reward scene until the next match starts
    bool IsInCutScene = false;

    void EndGameplay(bool fromRewardPage);
    void OnAbortMatch(std::string_view condition);  // "quit" or "connection_lost"
    void OnConnectionLost(bool forced, bool doLogin);
    void OnNetworkNotReachable();
    // The reward scene: winner and loser on the pitch. The screen is black when `finalAction` is called.
    engine::Routine Reward(Action finalAction);
    engine::RoutineHandle StartReward(Action finalAction);
    void StopReward();
    void PlayerRewardAnim(engine::SceneObject* player, bool positive);

    // ==== Buying with coins and cash: GameManager_Purchases.cpp. Without enough of them the shop opens.

    bool BoughtAPromoBag = false;

    void BuyBag(BagCategory bag);
    // `showMode`: whether the shop, if it opens, counts as opened from the footer. 1: yes; -1: no; 0: as last time.
    void BuyProductByPurchaseId(const std::string& purchaseId, int showMode = 0, float visibilityDelay = 0);
    // Delays the waiting panel, which would only flash when a purchase is answered in the next frame.
    static constexpr float kWaitingPanelDelay = 0.2f;  // seconds
    void BuyDealProduct(const std::string& purchaseId, int cost, std::string_view currency);
    void OnPurchaseProductResponse(const vazizo::purchase_product_result& data,
                                   const std::vector<vazizo::user_info_update>& product_updates);
    static void OpenShopFor(CurrencyType missing);
    void OnEquipBall(const BallJsonData* data = nullptr);
    void OpenGiftBag(std::string_view productId);

    // ==== Rewards, leaderboards and promotions: GameManager_Rewards.cpp

    // Changes of the player's goods wait while a prize is still to be collected on screen.
    static inline engine::PerRun<std::vector<vazizo::user_info_update>> userInfoUpdateDataDelayed;
    static bool MustDelayUserInfoUpdate();
    static void ResetUserInfoUpdateDelayed() { userInfoUpdateDataDelayed->clear(); }
    static void DelayUserInfoUpdate(const vazizo::user_info_update& data) {
        userInfoUpdateDataDelayed->push_back(data);
    }
    static void CheckUserInfoUpdateDataDelayed();

    void OnWelcomeBonusReceived(int amount, const std::string& prizeType);
    void OnConsolationPrizeReceived(const vazizo::user_info_update* updateData);

    void OnLeaderboardDataReceived(const vazizo::leaderboard& data);
    const vazizo::leaderboard* GetSavedLeaderboardData() const;  // of this player and competition, or nullptr
    std::optional<vazizo::leaderboard_award> GetLeaderboardAward(const vazizo::leaderboard_result* result) const;
    // The index of the prize that a rank wins, 0 to 3, or -1.
    int GetLeaderboardWorldAwardIdx(int rank) const;
    int GetLeaderboardCountryAwardIdx(int rank) const;
    int GetLeaderboardFriendsAwardIdx(int rank) const;
    int GetLeaderboardLeagueAwardIdx(int league, int rank) const;
    bool PlayedInCurrentCompetition() const;
    void SetPlayedInCurrentCompetition();

    // Flags, dates and levels of the signed-in player, kept in the settings.
    bool GetLastFacebookFriendsInviteDate(engine::DateTime& date) const;
    void SaveLastFacebookFriendsInviteDate();
    bool FacebookInviteLoginAlreadyShown(int level) const;
    void SetFacebookInviteLoginAlreadyShown(int level);
    bool GetPromoStartDate(const std::string& promoId, engine::DateTime& date) const;
    void SavePromoStartDate(const std::string& promoId);
    int GetPromoStartLevel(const std::string& promoId) const;  // -1: it hasn't started
    void SavePromoStartLevel(const std::string& promoId);
    bool PromoRewardTriggerDone(const std::string& promoId, int level) const;
    void SavePromoRewardTriggerDone(const std::string& promoId, int level);
    void OnResetPromotions();

    static inline engine::PerRun<std::string> PromoPackName;
    static inline engine::PerRun<double> PromoDataReceiveTime;  // real time
    static inline engine::PerRun<int> PromoDuration{-1};        // seconds

    bool IsPromoAlreadyPurchased(const std::string& promoId) const;
    void SavePromoPurchased(const std::string& /*promoId*/) {}                // the profile knows what is owned
    void CheckPromoActivation() {}                                            // promotions start themselves
    bool IsPromoResumableForRewardTrigger(const std::string& promoId) const;  // one of its rewards is still to come
    bool CheckPromoRewardTrigger() const;                                     // a reward is due at the player's level
    float GetPromoElapseTime() const;
    bool AllOffersAreShowables() const { return true; }
    void TriggerLevelUpPromotionEvents();  // for the level that the player is about to reach

    // These send a message to the page, the popup in front and the open panels.
    void UpdateUiForPromo();
    void UpdateUiForJuskPromo();
    void OnChangeLanguage();  // tells the server, too

    bool CanIgnorePanel() const;  // the panel over the page is a notice about a friend
    static std::string GetCustomizeUICategoryName(EquipmentUICategories cat);
    static std::string GetGameVersionString();

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void ReadSettings();
    void SubscribeToAchievements();
    void StartSoloGameplay(const TierData& tier);
    void LeaveMatchAsLoser();
    void BookCareerGame(bool hasQuit);
    void ReturnToMenus();
    void ApplyPurchase(const vazizo::purchase_product_result& data, const ProductData& product);
    void OnBagPurchased(const ProductData& product);
    std::array<engine::Ref<engine::SceneObject>, 2> BringOnFootballers(bool isDuel, bool hasWon);
    void SetRoles(bool playerAttacks);
    static void ShowRoles();
    static void UpdateInterface();
    static UIWheelPanel* OpenWheel();  // nullptr unless it is open

    GameplayTypes currentGameplay_ = GameplayTypes::Practice;
    GameplayRuleTypes currentRule_ = GameplayRuleTypes::None;
    EndTurnReason endTurnReason_ = EndTurnReason::None;
    GameplayTypes typeForOffgame_ = GameplayTypes::Practice, typeForChallenge_ = GameplayTypes::Penaltykick;
    bool isOffgame_ = true;
    engine::RoutineHandle rewardCoroutine_, freeGameOffer_;

    std::string savedLeaderboardUserId_;
    uint32_t savedLeaderboardDataCompetitionId_ = 0;
    vazizo::Nested<vazizo::leaderboard> savedLeaderboardsData_;
};
