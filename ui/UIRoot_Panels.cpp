// Overlay panels that need more than being switched on and off.
#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "app/settings/GameFeatureFlags.h"
#include "app/Translate.h"
#include "career/lives/UICareerRefillPanel.h"
#include "career/map/UICareer3DPage.h"
#include "economy/bags/UIPromoBagPropose.h"
#include "economy/rewards/UIAcquisitionFeedbackPopup.h"
#include "economy/rewards/UIAcquisitionPackFeedback.h"
#include "economy/rewards/UIDailyBonusPanel.h"
#include "economy/timedbags/UITimedBagItem.h"
#include "engine/base/Log.h"
#include "engine/storage/Settings.h"
#include "match/GameplayManager.h"
#include "net/ServerConnection.h"
#include "progression/tutorial/TutorialManager.h"
#include "protocol/leaderboard_result.h"
#include "protocol/referral_reward_info.h"
#include "protocol/req.h"
#include "protocol/user_info_update.h"
#include "screens/match/pause/UIContinuePlayPanel.h"
#include "screens/menu/connection/UINetworkError.h"
#include "screens/menu/connection/UIWaitConnectionPanel.h"
#include "screens/menu/debug/CheatEngineOverlay.h"
#include "screens/menu/main/UIMainPage.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "ui/dialogs/UIFeedbackMessage.h"
#include "ui/dialogs/UIFeedbackNegativeMessage.h"
#include "ui/dialogs/UIToastItem.h"
#include "ui/dialogs/UIWaitingPanel.h"
#include "ui/UIFader.h"
#include "ui/UIManager.h"
#include "ui/UIRoot.h"

using engine::SceneObject;
using engine::Str;
using engine::Value;
using engine::Values;

// --- Opening and closing

SceneObject* UIRoot::Open(const UIScreen& panel) {
    SceneObject* object = panel.Object();
    if (object)
        object->SetActive(true);
    else
        engine::Log::Warning(Str("[UIRoot] ", panel.Name(), " isn't in the scene"));
    return object;
}

void UIRoot::Show(const UIScreen& panel, const Value& argument, std::string_view handler) {
    if (SceneObject* object = Open(panel)) object->Call(handler, argument);
}

void UIRoot::ShowPanel(const std::string& name, const std::string& argument) {
    Show(UIScreen(name.c_str()), argument.empty() ? Value() : Value(argument));
}

void UIRoot::Hide(const UIScreen& panel) {
    if (panel.Object() && panel.Object()->IsActiveSelf()) ForceHide(panel);
}

void UIRoot::ForceHide(const UIScreen& panel, const Value& argument, std::string_view handler) {
    SceneObject* object = panel.Object();
    if (!object) return;
    object->Call(handler, argument);
    object->SetActive(false);
}

void UIRoot::SwitchOff(const UIScreen& panel) {
    if (SceneObject* object = panel.Object()) object->SetActive(false);
}

// --- Waiting, messages and the connection

void UIRoot::ShowWaitingPanel(const std::string& msg, bool showBG, float visibilityDelay) {
    if (WaitingPanel) WaitingPanel->Setup(msg, showBG, visibilityDelay);
    Show(WaitingPanel);
}

void UIRoot::ShowWaitingMiniPanel(const std::string& msg, int priority) {
    const GameManager* game = GameManager::Instance();
    const GameplayManager* match = GameplayManager::Get();
    if ((game && game->IsInPracticeGameplay()) || (match && match->toTheBitterEndOngoing)) return;
    Show(waitingMiniPanelGo, Values{msg, priority});
}

// The mini panel closes itself.
void UIRoot::RemoveWaitingMiniPanel() {
    if (IsWaitingMiniPanelActive()) waitingMiniPanelGo.Object()->Call("OnHide");
}

void UIRoot::RemoveWaitingMiniPanel(const std::string& msg) {
    if (IsWaitingMiniPanelActive()) waitingMiniPanelGo.Object()->Call("OnHide", msg);
}

bool UIRoot::IsWaitingMiniPanelActive() const {
    return waitingMiniPanelGo.Object() && waitingMiniPanelGo.Object()->IsActiveSelf();
}

void UIRoot::ShowFeedbackMessage(const std::string& title, const std::string& msg, float bgAlpha, Callback onContinue) {
    if (feedbackMessageGo) feedbackMessageGo->Setup(title, msg, std::move(onContinue));
    Show(feedbackMessageGo, bgAlpha);
}

void UIRoot::ShowFeedbackNegativeMessage(const std::string& msg) {
    std::string text = msg;
    if (const LocalizationManager* texts = LocalizationManager::Instance()) texts->TryGetLocaleString(msg, text);
    if (feedbackNegativeMessageGo) feedbackNegativeMessageGo->Setup(text);
    Show(feedbackNegativeMessageGo);
}

void UIRoot::ShowWaitConnectionPanel(bool comingFromLogin) {
    if (waitConnectionPanelGo) waitConnectionPanelGo->comingFromLogin = comingFromLogin;
    Show(waitConnectionPanelGo);
}

void UIRoot::ShowNetworkError(int networkErrorType) {
    auto error = static_cast<UINetworkError::NetworkErrorTypes>(networkErrorType);
    if (auto* analytics = VazizoAnalyticsEvents::Instance()) analytics->OnConnectionError(engine::NameOf(error));
    *ServerConnection::resumeFromPause = false;
    if (ServerConnection* connection = ServerConnection::Instance()) {
        if (connection->state == ServerConnection::ClientState::Playing) {
            vazizo::req quit;
            quit.type = vazizo::req::type_enum::quit_game;
            connection->SendRequest(quit, *GameManager::BotEnabled, true);
        }
        if (error != UINetworkError::NETWORK_NOT_REACHABLE) connection->state = ServerConnection::ClientState::Offline;
        connection->keepReconnectionOnShop = connection->keepReconnectionOnSpinAndWin = false;
    }
    *UINetworkError::NetworkErrorType = networkErrorType;
    Show(networkErrorGo);
}

void UIRoot::ShowToast(const std::string& id, const std::string& text) {
    if (toastItem) toastItem->ShowToast(id, text);
}

void UIRoot::ShowToast(const std::string& id, const engine::Color& color, const std::string& text) {
    if (toastItem) toastItem->ShowToast(id, color, text);
}

void UIRoot::ShowToast(const std::string& id, const engine::Color& color, const engine::Color& outlineColor,
                       const std::string& text) {
    if (toastItem) toastItem->ShowToast(id, color, outlineColor, text);
}

// --- The main menu

void UIRoot::ShowUpgradeGamePanel(bool skippable, const std::string& title, const std::string& descr,
                                  const std::string& bottom_descr, int amount, bool isGold, int productIdx) {
    Show(upgradeGamePanel, Values{skippable, title, descr, bottom_descr, amount, isGold, productIdx});
}

void UIRoot::HideCheatPanel() {
    if (cheatPanel) cheatPanel->CloseMenu();
}

void UIRoot::ShowFreeCashPopup(bool fromShop) {
    *UIFreeCashPopup::FromShop = fromShop;
    Show(freeCashGo);
}

static bool IsUnnamedGuest() {
    const PlayerData* player = PlayerData::Instance();
    const ServerConnection* connection = ServerConnection::Instance();
    if (engine::Settings::Shared().GetInt(UIRoot::ChangeUsernameShownPrefsKey, 0) != 0) return false;
    if (!player || !player->dataPlayerReady || !connection) return false;
    const auto& data = player->userData;
    std::string_view name = data.user_name.empty() ? data.diplay_name : data.user_name;
    return !name.empty() &&
           engine::SameIgnoringCase(name.substr(0, connection->guestPrefix.size()), connection->guestPrefix);
}

bool UIRoot::CanShowChangeNamePanelOnMainMenu() const {
    const UIManager* manager = UIManager::Get();
    const TutorialManager* tutorials = TutorialManager::Get();
    return IsUnnamedGuest() && !changeNamePanel.IsActive() && manager && manager->ActivePageName() == "MainPage" &&
           !MainPage->IsLeaving() && !OpenBagMenu.IsActive() && !wheelPanel.IsActive() &&
           (!tutorials || tutorials->IsCompleted()) && !manager->FrontPopup() && !IsPanelActive() &&
           !UIFader::IsActive();
}

void UIRoot::ShowChangeNamePanelIfNeeded() {
    if (CanShowChangeNamePanelOnMainMenu()) ShowChangeNamePanel();
}

// --- Economy

static UIAcquisitionFeedbackPopup* ShowFeedback(UIAcquisitionFeedbackPopup* feedback) {
    if (!feedback) return nullptr;
    feedback->extracallback = nullptr;
    feedback->Owner().Call("OnShow");
    return feedback;
}

UIAcquisitionFeedbackPopup* UIRoot::ShowAcquisitionFeedback(const std::string& title, const std::string& descr,
                                                            int productIdx, bool isBag) {
    Open(acquisitionFeedbackGo);
    if (acquisitionFeedbackGo) acquisitionFeedbackGo->Setup(title, descr, productIdx, isBag);
    return ShowFeedback(acquisitionFeedbackGo);
}

UIAcquisitionFeedbackPopup* UIRoot::ShowAcquisitionFeedback(const std::string& title, const std::string& descr,
                                                            int productIdx,
                                                            std::shared_ptr<const engine::Sprite> itemSprite,
                                                            const std::string& customAmountDesc, bool isBag) {
    Open(acquisitionFeedbackGo);
    if (acquisitionFeedbackGo) {
        acquisitionFeedbackGo->Setup(title, descr, productIdx, isBag);
        acquisitionFeedbackGo->SetCustomExtra(customAmountDesc, std::move(itemSprite));
    }
    return ShowFeedback(acquisitionFeedbackGo);
}

UIAcquisitionFeedbackPopup* UIRoot::ShowAcquisitionFeedback(const std::string& title, const std::string& descr,
                                                            int amount, bool isGold, int productIdx, bool updateWallet,
                                                            bool forLuckyShot) {
    Open(acquisitionFeedbackGo);
    if (acquisitionFeedbackGo)
        acquisitionFeedbackGo->Setup(title, descr, amount, isGold, productIdx, updateWallet, forLuckyShot);
    return ShowFeedback(acquisitionFeedbackGo);
}

UIAcquisitionFeedbackPopup* UIRoot::ShowAcquisitionFeedback(const std::string& title, const std::string& descr,
                                                            std::shared_ptr<HeldMoney> money, int productIdx) {
    Open(acquisitionFeedbackGo);
    if (acquisitionFeedbackGo) acquisitionFeedbackGo->Setup(title, descr, std::move(money), productIdx);
    return ShowFeedback(acquisitionFeedbackGo);
}

UIAcquisitionPackFeedback* UIRoot::ShowAcquisitionPackFeedback(const std::string& purchaseId, const Products& products,
                                                               Callback callBack, const std::string& title,
                                                               const std::string& desc) {
    if (acquisitionPackFeedbackGo) acquisitionPackFeedbackGo->extracallback = std::move(callBack);
    Show(acquisitionPackFeedbackGo, Values{purchaseId, products, Callback(), title, desc});
    return acquisitionPackFeedbackGo;
}

void UIRoot::ShowRewardedLinksFeedback_Prize(int rewardAmount, bool isCash) {
    ShowAcquisitionFeedback(Translate("rewardedlinks_title"), Translate("rewardedlinks_prizedescription"), rewardAmount,
                            isCash, 2, true, false);
}

void UIRoot::ShowRewardedLinksFeedBack_AlreadyCollected() {
    ShowFeedbackMessage({}, Translate("rewardedlinks_alreadycollected"), 0.58f);
}

void UIRoot::ShowRewardedLinksFeedBack_Expired() {
    ShowFeedbackMessage({}, Translate("rewardedlinks_expired"), 0.58f);
}

void UIRoot::ShowDailyBonusPanel(const std::string& title, const std::string& descr, int amount, bool isGold,
                                 int productIdx) {
    UIDailyBonusPanel::Setup(title, descr, amount, isGold, productIdx);
    Show(dailyBonusPanel);
}

void UIRoot::ShowAchievementFeedback(std::shared_ptr<const Achievement> achievement) {
    achievementsToShowFeedback_.push_back(std::move(achievement));
}

void UIRoot::ShowPromoBagProposePanel(BagCategory bagCategory) {
    *UIPromoBagPropose::bagCategory = bagCategory;
    Show(promoBagProposePanel);
}

void UIRoot::ShowInfoTimedBagPanel(std::shared_ptr<TimedBag> bag, UITimedBagItem* timeBagItem) {
    TutorialManager* tutorials = TutorialManager::Get();
    if (tutorials && tutorials->IsInState(TutorialManager::TimedBagsTutorialStateId) && tutorials->IsInStep(1))
        tutorials->Step();
    Show(infoTimedBagPanel, Values{std::move(bag), timeBagItem});
}

void UIRoot::RemoveInfoTimedBagPanel() {
    TutorialManager* tutorials = TutorialManager::Get();
    if (tutorials && tutorials->IsInState(TutorialManager::TimedBagsTutorialStateId) && tutorials->IsInStep(2)) {
        tutorials->GoToState(TutorialManager::TimedBagsTutorialStateId);
        tutorials->Step();
    }
    Hide(infoTimedBagPanel);
}

void UIRoot::ShowShopBagsDescriptionPanel(std::shared_ptr<ProductData> data, bool forDailyDeal) {
    Show(shopBagsDescriptionPanel, Values{std::move(data), forDailyDeal});
}

void UIRoot::ShowShopBallsDescriptionPanel(int cardIdx) {
    if (!shopBagsDescriptionPanel.IsActive() && !OpenBagMenu.IsActive()) Show(shopBallsDescriptionPanel, cardIdx);
}

void UIRoot::ShowShopBallsDescriptionPanelForNewDeal(const std::string& dealId) {
    if (!shopBagsDescriptionPanel.IsActive() && !OpenBagMenu.IsActive())
        Show(shopBallsDescriptionPanel, dealId, "OnShowForNewDeal");
}

void UIRoot::ShowDailyDealDescriptionPanel(const std::string& dealId) {
    if (!dailyDealsDescriptionPanel.IsActive() && !OpenBagMenu.IsActive()) Show(dailyDealsDescriptionPanel, dealId);
}

void UIRoot::ShowPopupPromoConfirm(const Products& products, int price, bool hardCurrency, const std::string& title,
                                   Answer OnCloseCallback, const std::string& inAppProductId) {
    Show(popupPromoConfirm, Values{products, price, hardCurrency, title, std::move(OnCloseCallback), inAppProductId});
}

// --- The match, skills and the career

void UIRoot::ShowContinuePlayPanel(int loseReason) {
    *UIContinuePlayPanel::lastLoseReason = loseReason;
    Show(continuePlayPanel);
}

void UIRoot::ShowCareerRefillPanel(bool canShowVideoAdsOnclose) {
    Show(careerRefillPanel);
    if (careerRefillPanel) careerRefillPanel->CanShowVideoAds = canShowVideoAdsOnclose;
    *UICareer3DPage::canTap = false;
}

void UIRoot::RemoveCareerRefillPanel() {
    Hide(careerRefillPanel);
    RemoveVideoAdsCareerRefillPanel();
}

void UIRoot::RemoveVideoAdsCareerRefillPanel() {
    *UICareer3DPage::canTap = true;
}

// --- Friends, profiles and leaderboards

void UIRoot::ShowUserProfile() {
    const TutorialManager* tutorials = TutorialManager::Get();
    if (!tutorials || !tutorials->IsTimedBagTutorialBlockingMainMenu()) Show(UserProfilePanel, {}, "Signal_OnShow");
}

void UIRoot::RemoveUserProfile(bool forced) {
    ForceHide(UserProfilePanel, forced, "Signal_OnBackRelease");
}

void UIRoot::ShowUserInfoPanelForUserId(const std::string& userId, bool hideNumbers) {
    Show(userDataPanel, Values{userId, hideNumbers});
}

void UIRoot::RemoveUserInfoPanel(bool forced) {
    ForceHide(userDataPanel, forced, "Signal_OnCloseRelease");
}

void UIRoot::ShowFacebookInviteLoginPanel() {
    if (!GameFeatureFlags::FacebookInviteLoginPanelDisabled()) Show(facebookInviteLoginPanel);
}

void UIRoot::ShowFacebookInviteRewardPanel(const std::vector<vazizo::referral_reward_info>& friendsInviteRewardList) {
    Show(fbInviteRewardPanel, friendsInviteRewardList);
}

void UIRoot::ShowCompetitionPrizePanel(const std::vector<vazizo::leaderboard_result>& leaderboardResults) {
    Show(competitionPrizePanel, leaderboardResults);
}

// --- Special events

void UIRoot::ShowCupPresentation(int cupType, int eventID, std::shared_ptr<SpecialEventDataSO> specialEventDataSO) {
    Show(CupPresentationPanel, Values{cupType, eventID, std::move(specialEventDataSO)});
}

// These two close themselves.
void UIRoot::RemoveCupPresentation(bool force) {
    if (CupPresentationPanel.IsActive()) CupPresentationPanel.Object()->Call("OnHide", force);
}

void UIRoot::RemoveBecomeVipPanel() {
    if (BecomeVipPanel.IsActive()) BecomeVipPanel.Object()->Call("OnHide");
}

void UIRoot::RemoveSpecialEventProgressPage() {
    ForceHide(specialEventProgresspage, {}, "Signal_OnHide");
}
