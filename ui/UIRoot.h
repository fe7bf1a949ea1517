#pragma once
// The root of the menus, through which the game reaches its screens: most overlay panels have a Show and a Remove here.
//
// It also knows whether a press counts now; buttons' handlers ask that with Press() (Press.h).
//
// Each panel is a child of the pages' root, with the name in its field below. Show... activates it and calls its OnShow
// with the same arguments. Remove... deactivates it, and calls its OnHide unless it uses SwitchOff. A panel that the
// scene lacks only causes a warning. Source files by theme: UIRoot_Panels, _Popups, _CleanUps, _Tiers.
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/native/AlertDialog.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "engine/scene/PerRun.h"
#include "engine/scene/Value.h"
#include "physics/types.h"
#include "ui/UIScreen.h"

class CareerHealthBarHandler;
class CheatEngineOverlay;
class DisableAfterTimeout;
class HeldMoney;
class SpecialEventExtraLifePopup;
class TimedBag;
class UIAcquisitionFeedbackPopup;
class UIAcquisitionPackFeedback;
class UICareer3DPage;
struct Achievement;
struct TierData;
class UICareerRefillPanel;
class UICustomizePage;
class UIDebugPage;
class UIFeedbackMessage;
class UIFeedbackNegativeMessage;
class UIHubPage;
class UIIngamePage;
class UILeaderboardPopup;
class UIMainPage;
class UIMatchMakingPage;
class UIOpenBagPage;
class UIPanel;
class UIPlayWithFriendsPage;
class UIPopup;
class UIRewardPage;
class UIShopScrollerPage;
class UISpecialEventCupRewardPage;
class UITiersPage;
class UITimedBagItem;
class UIToastItem;
class UITutorialIngamePage;
class UIWaitConnectionPanel;
class UIWaitingDownloadPopup;
class UIWaitingPanel;
class UIYesOrNoPopup;
enum class BagCategory;
struct CareerStageData;
struct ProductData;
struct Skill;
struct SpecialEventDataSO;
struct WhatsNewConfigRulesData;
namespace engine {
class Camera;
class Sprite;
}  // namespace engine
namespace vazizo {
struct item_won;
struct leaderboard_result;
struct referral_reward_info;
struct user_data;
struct user_info_update;
}  // namespace vazizo

class UIRoot : public engine::Component {
public:
    using Callback = std::function<void()>;
    using Answer = std::function<void(bool)>;
    using Products = std::vector<vazizo::user_info_update>;

    static UIRoot* Instance();

    // ==== Input: UIRoot.cpp

    // Whether the menus take input at all; off while a press must not interrupt something.
    static bool InputsEnabled() { return *inputsEnabled; }
    static void SetInputsEnabled(bool enabled) { *inputsEnabled = enabled; }
    bool AreInputsEnabled() const { return InputsEnabled(); }  // for calls by name
    // Lets one press through in a frame while the game's clock runs, and every press while it is paused. Handlers of
    // the same press all get the same answer.
    static bool IsInputValid();

    static inline engine::PerRun<float> loadingRotZ;     // degrees: all loading icons turn in step
    static inline engine::PerRun<bool> AvoidChallenges;  // no friend's challenge is offered now
    static constexpr const char* ChangeUsernameShownPrefsKey = "change_username_shown";

    // ==== Open panels

    void OnPanelActivation(UIPanel* panel);
    void OnPanelDeactivation(UIPanel* panel);
    bool IsPanelActive() const { return !activePanelList_.empty(); }
    const std::vector<engine::Ref<UIPanel>>& GetActivePanelList() const { return activePanelList_; }
    UIPanel* GetFrontPanel(bool onlyPanelWithInputs) const;  // never the first child of the pages' root
    bool IsPanelInForeground(const UIPanel* panel) const;
    void UpdateMaxParticlesOrderInLayerAllowed();

    // For particles, which must not show through open popups and panels. -1: none is open.
    int MaxParticlesOrderInLayerAllowed = -1;
    int SiblingIndexPopup = -1, SiblingIndexPanel = -1;

    // ==== Texts of durations

    static std::string SecondsToTimeString(float seconds);
    static std::string SecondsToTimeStringCapital(float seconds);  // "1H 5MIN"

    // ==== The score of a match; the balls send these events

    engine::Event<const TargetHit&> PlayerScoreChanged;
    engine::Event<bool> GoalsChanged;  // whether it was the player's
    engine::Event<TargetBase*, TargetPart> OpponentScoreChanged;
    void SendPlayerScoreChangedEvent(const TargetHit& hit) { PlayerScoreChanged.Invoke(hit); }
    void SendGoalsChangedEvent(bool isPlayer) { GoalsChanged.Invoke(isPlayer); }
    void SendOpponentScoreChangedEvent(TargetBase* target, TargetPart part) {
        OpponentScoreChanged.Invoke(target, part);
    }

    // ==== What all screens share

    engine::Ref<engine::Camera> UICamera;    // set by the scene: draws the interface
    engine::Ref<engine::Camera> UI3DCamera;  // draws the scenes behind pages; off until one of them needs it
    bool HasNotch() const;
    void ActivateAlphaBG(bool active);  // the dark overlay over pages and popups
    void PlayFlashEffect();
    void ActivateParticleCamera();
    void DeActivateParticleCamera();
    void PauseParticleCamera();  // switches it off until UnpauseParticleCamera(), if it is active
    void UnpauseParticleCamera();

    // ==== Pages and popups whose class other code uses

    UIScreenOf<UIDebugPage> DebugPage{"DebugPage"};
    UIScreenOf<UIIngamePage> IngamePage{"IngamePage"};
    UIScreenOf<UITutorialIngamePage> TutorialPage{"TutorialInGamePage"};
    UIScreenOf<UIMatchMakingPage> MatchMakingPage{"MatchMakingPage"};
    UIScreenOf<UICustomizePage> CustomizePage{"CustomizePage"};
    UIScreenOf<UIMainPage> MainPage{"MainPage"};
    UIScreenOf<UIHubPage> HubPage{"HubPage"};
    UIScreenOf<UITiersPage> TiersPage{"TiersPage"};
    UIScreenOf<UIPlayWithFriendsPage> PlayWithFriendsPage{"PlayWithFriendsPage"};
    UIScreenOf<UIOpenBagPage> OpenBagMenu{"OpenBagPage"};
    UIScreenOf<UISpecialEventCupRewardPage> SpecialEventCupReward{"SpecialEventCupRewardPage"};
    UIScreenOf<UIRewardPage> RewardPage{"RewardPage"};
    UIScreenOf<UICareer3DPage> Career3DPage{"Career3DPage"};
    UIScreenOf<UIShopScrollerPage> ShopScrollerPage{"ShopScrollerPage"};
    UIScreenOf<UIPopup> PausePopupInstance{"PausePopup"};
    UIScreenOf<UIPopup> QuitConfirmPopupInstance{"QuitConfirmPopup"};
    UIScreenOf<UIPopup> OptionsIngamePopupInstance{"OptionsIngamePopup"};
    UIScreenOf<UILeaderboardPopup> leaderboardPopup{"LeaderboardPopup"};
    UIScreenOf<UIWaitingPanel> WaitingPanel{"WaitingPanel"};
    UIScreenOf<UIWaitingDownloadPopup> WaitingDownloadPopup{"WaitingDownloadPopup"};
    UIScreenOf<CareerHealthBarHandler> careerHealthUI{"CareerHealthBar"};
    UIScreen specialEventEnterPopup{"SpecialEventEnterPopup"};
    UIScreen promoPanelsRoot{"PromoPanels"};  // marks where promotions insert their panels

    // ==== Overlay panels: UIRoot_Panels.cpp

    // For any panel. One that is opened with these needs no function of its own here.
    static void Show(const UIScreen& panel, const engine::Value& argument = {}, std::string_view handler = "OnShow");
    static void Hide(const UIScreen& panel);                               // calls its OnHide, if it is open
    static void SwitchOff(const UIScreen& panel);                          // without calling its OnHide
    void ShowPanel(const std::string& name, const std::string& argument);  // for scripts

    // Waiting, messages and the connection
    UIScreen waitingMiniPanelGo{"WaitingMiniPanel"};
    UIScreenOf<UIFeedbackMessage> feedbackMessageGo{"FeedbackMessage"};
    UIScreenOf<UIFeedbackNegativeMessage> feedbackNegativeMessageGo{"FeedbackNegativeMessage"};
    UIScreenOf<UIWaitConnectionPanel> waitConnectionPanelGo{"WaitConnectionPanel"};
    UIScreen networkErrorGo{"NetworkError"};
    UIScreen alertDialog{"AlertDialog"};
    UIScreen inputBlockingPanel{"InputBlockingPanel"};
    UIScreenOf<UIToastItem> toastItem{"ToastItem"};

    void ShowWaitingPanel(const std::string& msg, bool showBG = true, float visibilityDelay = 0);
    void RemoveWaitingPanel() { Hide(WaitingPanel); }
    void ShowWaitingMiniPanel(const std::string& msg, int priority);  // the message with the highest priority shows
    void RemoveWaitingMiniPanel();
    void RemoveWaitingMiniPanel(const std::string& msg);
    bool IsWaitingMiniPanelActive() const;
    void ShowFeedbackMessage(const std::string& title, const std::string& msg, float bgAlpha, Callback onContinue = {});
    void RemoveFeedbackMessage() { SwitchOff(feedbackMessageGo); }
    void ShowFeedbackNegativeMessage(const std::string& msg);  // a text key, or the text itself
    void RemoveFeedbackNegativeMessage() { SwitchOff(feedbackNegativeMessageGo); }
    void ShowWaitConnectionPanel(bool comingFromLogin);
    void RemoveWaitConnectionPanel() { ForceHide(waitConnectionPanelGo); }
    void ShowNetworkError(int networkErrorType);  // UINetworkError::NetworkErrorTypes; ends a running match
    void RemoveNetworkErrorPanel() { SwitchOff(networkErrorGo); }
    void ShowInputBlockingPanel() { Open(inputBlockingPanel); }  // takes all touches
    void RemoveInputBlockingPanel() { SwitchOff(inputBlockingPanel); }
    // Toasts show one after the other; one whose id is already waiting is dropped. No text: the translation of the id.
    void ShowToast(const std::string& id, const std::string& text = {});
    void ShowToast(const std::string& id, const engine::Color& color, const std::string& text = {});
    void ShowToast(const std::string& id, const engine::Color& color, const engine::Color& outlineColor,
                   const std::string& text = {});

    // The main menu
    UIScreen mainMoreGo{"MainMorePopup"};
    UIScreen creditsPanel{"Credits"};
    UIScreen languagePanel{"LanguagePanel"};
    UIScreen upgradeGamePanel{"UpgradeGamePanel"};
    UIScreen freeCashGo{"FreeCashPopup"};
    UIScreen privacyPolicyPanel{"PrivacyPolicyPanel"};
    UIScreen targetAdsPanel{"TargetAdsPanel"};
    UIScreen targetAdsNegativeFeedbackPanel{"TargetAdsNegativeFeedbackPanel"};
    UIScreen AdBreakPanel{"AdBreakPanel"};
    UIScreen changeNamePanel{"ChangeName"};
    UIScreenOf<CheatEngineOverlay> cheatPanel{"CheatEngine"};  // only in development builds

    void ShowMainMorePopup() { Show(mainMoreGo); }
    void RemoveMainMorePopup() { ForceHide(mainMoreGo); }
    void ShowCreditsPanel() { Show(creditsPanel); }
    void RemoveCreditsPanel() { SwitchOff(creditsPanel); }
    void ShowLanguagePanel() { Show(languagePanel); }
    void RemoveLanguagePanel() { Hide(languagePanel); }
    void ShowUpgradeGamePanel(bool skippable, const std::string& title, const std::string& descr,
                              const std::string& bottom_descr, int amount, bool isGold, int productIdx);
    void RemoveUpgradeGamePanel() { SwitchOff(upgradeGamePanel); }
    void ShowFreeCashPopup(bool fromShop);
    void RemoveFreeCashPopup() { SwitchOff(freeCashGo); }
    void ShowPrivacyPolicyPanel(int popupType) { Show(privacyPolicyPanel, popupType); }
    void RemovePrivacyPolicyPanel() { ForceHide(privacyPolicyPanel); }
    void ShowTargetAdsPanel(bool isRevokingConsent) { Show(targetAdsPanel, isRevokingConsent); }
    void RemoveTargetAdsPanel() { ForceHide(targetAdsPanel); }
    void ShowTargetAdsNegativeFeedbackPanel() { Show(targetAdsNegativeFeedbackPanel); }
    void RemoveTargetAdsNegativeFeedbackPanel() { ForceHide(targetAdsNegativeFeedbackPanel); }
    void ShowChangeNamePanel() { Show(changeNamePanel); }
    void RemoveChangeNamePanel() { SwitchOff(changeNamePanel); }
    void ShowChangeNamePanelIfNeeded();  // to a guest who was never asked, in the idle main menu
    void ShowChangeNamePanelIfNeededOnMainMenu() { ShowChangeNamePanelIfNeeded(); }
    bool CanShowChangeNamePanelOnMainMenu() const;
    void HideCheatPanel();

    // Economy
    UIScreenOf<UIAcquisitionFeedbackPopup> acquisitionFeedbackGo{"AcquisitionFeedbackPopup"};
    UIScreenOf<UIAcquisitionPackFeedback> acquisitionPackFeedbackGo{"AcquisitionPackFeedback"};
    UIScreen ballsPanel{"BallsPanel"};
    UIScreen ballsBonusPanel{"BallsBonusPanel"};
    UIScreen infoBallsPanel{"InfoBalls"};
    UIScreen dailyBonusPanel{"DailyBonusPanel"};
    UIScreen prizeAcquiredPanel{"PrizeAcquiredPanel"};
    UIScreen promoBagProposePanel{"PromoBagPropose"};
    UIScreen infoTimedBagPanel{"InfoTimedBagsPanel"};
    UIScreen wheelPanel{"WheelPanel"};
    UIScreen infoWheelPanel{"InfoWheelPanel"};
    UIScreen shopBagsDescriptionPanel{"ShopBagsDescriptionPanel"};
    UIScreen shopBallsDescriptionPanel{"ShopBallsDescriptionPanel"};
    UIScreen dailyDealsDescriptionPanel{"DailyDealDescriptionPanel"};
    UIScreen popupPromoConfirm{"PopupPromoConfirm"};

    UIAcquisitionFeedbackPopup* ShowAcquisitionFeedback(const std::string& title, const std::string& descr,
                                                        int productIdx, bool isBag);
    UIAcquisitionFeedbackPopup* ShowAcquisitionFeedback(const std::string& title, const std::string& descr,
                                                        int productIdx,
                                                        std::shared_ptr<const engine::Sprite> itemSprite,
                                                        const std::string& customAmountDesc, bool isBag);
    UIAcquisitionFeedbackPopup* ShowAcquisitionFeedback(const std::string& title, const std::string& descr, int amount,
                                                        bool isGold, int productIdx, bool updateWallet,
                                                        bool forLuckyShot);
    UIAcquisitionFeedbackPopup* ShowAcquisitionFeedback(const std::string& title, const std::string& descr,
                                                        std::shared_ptr<HeldMoney> money, int productIdx);
    void RemoveAcquisitionFeedback() { SwitchOff(acquisitionFeedbackGo); }
    UIAcquisitionPackFeedback* ShowAcquisitionPackFeedback(const std::string& purchaseId, const Products& products,
                                                           Callback callBack, const std::string& title = {},
                                                           const std::string& desc = {});
    void RemoveAcquisitionPackFeedback() { Hide(acquisitionPackFeedbackGo); }
    void ShowRewardedLinksFeedback_Prize(int rewardAmount, bool isCash);
    void ShowRewardedLinksFeedBack_AlreadyCollected();
    void ShowRewardedLinksFeedBack_Expired();
    void ShowBallsPanel(int showBallId) { Show(ballsPanel, showBallId); }
    void RemoveBallsPanel() { Hide(ballsPanel); }
    void ShowBallsBonusPanel() { Show(ballsBonusPanel); }
    void RemoveBallsBonusPanel() { Hide(ballsBonusPanel); }
    void ShowInfoBallsPanel() { Show(infoBallsPanel); }
    void RemoveInfoBallsPanel() { SwitchOff(infoBallsPanel); }
    void ShowDailyBonusPanel(const std::string& title, const std::string& descr, int amount, bool isGold,
                             int productIdx);
    void RemoveDailyBonusPanel() { SwitchOff(dailyBonusPanel); }
    void ShowPrizeAcquiredPanel() { Show(prizeAcquiredPanel); }
    void RemovePrizeAcquiredPanel() { Hide(prizeAcquiredPanel); }
    void ShowPromoBagProposePanel(BagCategory bagCategory);
    void RemovePromoBagProposePanel() { SwitchOff(promoBagProposePanel); }
    void ShowInfoTimedBagPanel(std::shared_ptr<TimedBag> bag, UITimedBagItem* timeBagItem);
    void RemoveInfoTimedBagPanel();
    void ShowWheelPanel() { Show(wheelPanel); }
    void RemoveMinigamesPanel() {}  // these three do nothing: they have no panel
    void ShowGiftingPanel() {}
    void RemoveGiftingPanel() {}
    void RemoveWheelPanel() { Hide(wheelPanel); }
    void ShowInfoWheelPanel(bool freeSpin) { Show(infoWheelPanel, freeSpin); }
    void RemoveInfoWheelPanel() { Hide(infoWheelPanel); }
    void ShowShopBagsDescriptionPanel(std::shared_ptr<ProductData> data, bool forDailyDeal);
    void RemoveShopBagsDescriptionPanel() { SwitchOff(shopBagsDescriptionPanel); }
    void ShowShopBallsDescriptionPanel(int cardIdx);
    void ShowShopBallsDescriptionPanelForNewDeal(const std::string& dealId);
    void RemoveShopBallsDescriptionPanel() { Hide(shopBallsDescriptionPanel); }
    void ShowDailyDealDescriptionPanel(const std::string& dealId);
    void RemoveDailyDealDescriptionPanel() { Hide(dailyDealsDescriptionPanel); }
    void ShowPopupPromoConfirm(const Products& products, int price, bool hardCurrency, const std::string& title,
                               Answer OnCloseCallback, const std::string& inAppProductId);
    void HidePopupPromoConfirm() { Hide(popupPromoConfirm); }

    // The match, skills and the career
    UIScreen continuePlayPanel{"ContinuePlayPanel"};
    UIScreen infoSingleStatPanel{"InfoSingleStat"};
    UIScreen skillsPanel{"SkillsPanel"};
    UIScreen infoSkillsPanel{"InfoSkills"};
    UIScreen careerTierPanel{"CareerTierPanel"};
    UIScreenOf<UICareerRefillPanel> careerRefillPanel{"CareerRefillPanel"};

    void ShowContinuePlayPanel(int loseReason);
    void RemoveContinuePlayPanel() { Hide(continuePlayPanel); }
    void ShowInfoSingleStatPanel(std::shared_ptr<Skill> currSkill) { Show(infoSingleStatPanel, currSkill); }
    void RemoveInfoSingleStatPanel() { Hide(infoSingleStatPanel); }
    void ShowSkillsPanel(std::shared_ptr<Skill> skill) { Show(skillsPanel, skill); }
    void RemoveSkillsPanel() { Hide(skillsPanel); }
    void ShowInfoSkillsPanel(bool isTutorial) { Show(infoSkillsPanel, isTutorial); }
    void RemoveInfoSkillsPanel() { Hide(infoSkillsPanel); }
    void ShowCareerTierPanel(std::shared_ptr<CareerStageData> stageData) { Show(careerTierPanel, stageData); }
    void RemoveCareerTierPanel() { Hide(careerTierPanel); }
    void ShowCareerRefillPanel(bool canShowVideoAdsOnclose);
    void RemoveCareerRefillPanel();
    void RemoveVideoAdsCareerRefillPanel();

    // Friends, profiles and leaderboards
    UIScreen UserProfilePanel{"UserProfilePanel"};
    UIScreen userDataPanel{"UserDataPanel"};
    UIScreen playWithFriendsPanel{"PlayWithFriendsPanel"};
    UIScreen friendsInvitePanel{"FriendsInvitePanel"};
    UIScreen facebookInviteLoginPanel{"FacebookInviteLoginPanel"};
    UIScreen fbInviteRewardPanel{"FacebookInviteRewardPanel"};
    UIScreen sendGiftsPanel{"SendGiftsPanel"};
    UIScreen leaderboardInfoLeaguePanel{"LeaderboardInfoLeaguePanel"};
    UIScreen leaderboardInfoPanel{"LeaderboardInfoPanel"};
    UIScreen leaderboardLastResultsPanel{"LeaderboardLastResults"};
    UIScreen competitionPrizePanel{"CompetitionPrizePanel"};

    void ShowUserProfile();
    void RemoveUserProfile(bool forced);
    void ShowUserInfoPanelForOpponent(bool hideNumbers) { ShowUserInfoPanelForUserId({}, hideNumbers); }
    void ShowUserInfoPanelForUserId(const std::string& userId, bool hideNumbers);
    void RemoveUserInfoPanel(bool forced);
    void ShowPlayWithFriendsPanel() { Show(playWithFriendsPanel); }
    void RemovePlayWithFriendsPanel() { Hide(playWithFriendsPanel); }
    void ShowFriendsInvitePanel(const std::string& origin) { Show(friendsInvitePanel, origin); }
    void RemoveFriendsInvitePanel() { Hide(friendsInvitePanel); }
    void ShowFacebookInviteLoginPanel();
    void RemoveFacebookInviteLoginPanel() { SwitchOff(facebookInviteLoginPanel); }
    void ShowFacebookInviteRewardPanel(const std::vector<vazizo::referral_reward_info>& friendsInviteRewardList);
    void RemoveFacebookInviteRewardPanel() { Hide(fbInviteRewardPanel); }
    void ShowSendGiftsPanel(bool requestingGift) { Show(sendGiftsPanel, requestingGift); }
    void RemoveSendGiftsPanel() { Hide(sendGiftsPanel); }
    void ShowLeaderboardInfoLeaguePanel() { Show(leaderboardInfoLeaguePanel); }
    void RemoveLeaderboardInfoLeaguePanel() { SwitchOff(leaderboardInfoLeaguePanel); }
    void ShowLeaderboardInfoPanel(int leaderboardCategory) { Show(leaderboardInfoPanel, leaderboardCategory); }
    void RemoveLeaderboardInfoPanel() { SwitchOff(leaderboardInfoPanel); }
    void ShowLeaderboardLastResultsPanel(int cat) { Show(leaderboardLastResultsPanel, cat); }
    void RemoveLeaderboardLastResultsPanel() { Hide(leaderboardLastResultsPanel); }
    void ShowCompetitionPrizePanel(const std::vector<vazizo::leaderboard_result>& leaderboardResults);
    void RemoveCompetitionPrizePanel() { Hide(competitionPrizePanel); }

    // Special events
    UIScreen CupPresentationPanel{"SpecialEventCupPresentationPanel"};
    UIScreen BecomeVipPanel{"BecomeVipPanel"};
    UIScreen specialEventProgresspage{"SpecialEventProgressPage"};

    void ShowCupPresentation(int cupType, int eventID, std::shared_ptr<SpecialEventDataSO> specialEventDataSO);
    void RemoveCupPresentation(bool force);
    void ShowBecomeVipPanel() { Show(BecomeVipPanel); }
    void RemoveBecomeVipPanel();
    void RemoveSpecialEventProgressPage();

    // ==== Popups of the stack that need data: UIRoot_Popups.cpp

    UIScreenOf<UIYesOrNoPopup> yesOrNoPopup{"YesOrNoPopup"};
    UIScreen AchievementsPanel{"AchievementsPanel"};

    // All texts are keys; buttons with an empty key say yes and no. `callback` is called when the popup has closed.
    void ShowYesOrNo(const std::string& titleId, const std::string& descrId, const std::string& yesId,
                     const std::string& noId, Answer callback);
    void ShowAchievementsMenu(bool bShowingMyData, const vazizo::user_data& kCustomData);
    void RemoveAchievementsMenu();
    void ShowVipPassBoughtPopup(const std::vector<vazizo::item_won>& products);
    void ShowWhatsNewPopup(std::shared_ptr<WhatsNewConfigRulesData> rules);
    void ShowLuckyShotPopup(bool forUnlock);
    void ShowLevelUpPopup(int level);
    SpecialEventExtraLifePopup* GetExtraLifePopup() const;

    void ResetRewardPageComingBackFromShop();
    void ForceRewardPageClosing();
    void ForceMatchMakingPageClosing();
    void OnSpecialEventEndReward();

    // Posting what was won to the social network
    void PrepareShareForFacebookAcquisition(bool isMessageToShare, const std::string& message,
                                            const std::string& context);
    void AddAcquisitionExtraCallback();
    void AddAcquisitionCustomCallback(const Callback& callback);
    void OnFacebookAcquisitionExtraCallback();

    // ==== Clean-ups: UIRoot_CleanUps.cpp

    void RemoveAllPanels();              // most of them without calling their OnHide
    void RemoveAllPanelsForChallenge();  // before a friend's challenge
    void RemovePanelsOfflineMode();
    void RemovePanelsConnectionLost(bool forced);
    void RemoveAllForSpecialEvents();  // the pages and popups of the active event's own view

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

    // ==== Achievements, and the tiers' pictures

    void ShowAchievementFeedback(std::shared_ptr<const Achievement> achievement);  // only queued: nothing shows it
    void StartTierImagesDownload();
    void UpdateTierImagesDownload();  // starts them once packages can be fetched, and stores finished pictures
    void OnConfigDataParsed() { tierImagesDownloadStarted_ = false; }

private:
    void ShowAlert(const AlertDialog::Content& question);
    static engine::SceneObject* Open(const UIScreen& panel);  // without calling its OnShow; nullptr: the scene lacks it
    static void ForceHide(const UIScreen& panel, const engine::Value& argument = {},
                          std::string_view handler = "OnHide");  // calls the handler even if the panel is closed
    static void TriggerLevelUpPromotionEvents(int level);
    static void RemovePromoPanels();

    static inline engine::PerRun<bool> inputsEnabled{true};

    std::vector<std::shared_ptr<const Achievement>> achievementsToShowFeedback_;
    std::vector<std::shared_ptr<TierData>> tiersAwaitingImages_;  // a stack
    bool tierImagesDownloadStarted_ = false;
    std::vector<engine::Ref<UIPanel>> activePanelList_;  // in the order of their activation
    UIScreen alphaBG_{"AlphaBG"};
    UIScreenOf<DisableAfterTimeout> flashEffect_{"Flash"};
    engine::Ref<engine::SceneObject> particleCamera_;
    bool particleCameraActive_ = false;
    bool hasToShareOnFacebookAcquisition_ = false;
    std::string messageToShare_;
};
