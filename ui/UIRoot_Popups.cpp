// Shows popups that need data, and a few pages.
#include "app/GameManager.h"
#include "app/LocalizationManager.h"
#include "app/PlayerData.h"
#include "config/ConfigurationManager.h"
#include "economy/rewards/UIAcquisitionFeedbackPopup.h"
#include "economy/rewards/UIAcquisitionPackFeedback.h"
#include "events/CustomViewManager.h"
#include "events/entry/SpecialEventExtraLifePopup.h"
#include "events/league/UIWCEndRewardPage.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "events/VisibleEventState.h"
#include "progression/tutorial/TutorialManager.h"
#include "promotions/game/VazizoPromoEventIds.h"
#include "protocol/item_won.h"
#include "protocol/user_data.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/dialogs/UIYesOrNoPopup.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIPopup.h"
#include "ui/UIRoot.h"

using engine::Values;

// Shows the popup, then calls `setup`. The first showing runs the popup's OnCreate(), which `setup` needs.
static void PushAndTell(const UIScreen& popup, std::string_view setup, const engine::Value& argument) {
    if (!popup.Object()) return;
    UIManager::Get()->PushPopup(popup.Name());
    popup.Object()->Call(setup, argument);
}

// Calls `setup` first, for popups that use the data as soon as they show.
static void TellAndPush(const UIScreen& popup, std::string_view setup, const engine::Value& argument) {
    if (!popup.Object()) return;
    popup.Object()->Call(setup, argument);
    UIManager::Get()->PushPopup(popup.Name());
}

void UIRoot::ShowYesOrNo(const std::string& titleId, const std::string& descrId, const std::string& yesId,
                         const std::string& noId, Answer callback) {
    if (!yesOrNoPopup) return;
    yesOrNoPopup->Configure(titleId, descrId, yesId, noId, std::move(callback));
    UIManager::Get()->PushPopup(yesOrNoPopup.Name());
}

void UIRoot::ShowAchievementsMenu(bool bShowingMyData, const vazizo::user_data& kCustomData) {
    TellAndPush(AchievementsPanel, "Configure", Values{bShowingMyData, kCustomData});
}

void UIRoot::RemoveAchievementsMenu() {
    if (UIManager* manager = UIManager::Get()) manager->RemovePopupFromStack(AchievementsPanel.Name());
}

void UIRoot::ShowVipPassBoughtPopup(const std::vector<vazizo::item_won>& products) {
    PushAndTell(UIScreen("VipPassBoughtPopup"), "Setup", products);
}

void UIRoot::ShowWhatsNewPopup(std::shared_ptr<WhatsNewConfigRulesData> rules) {
    PushAndTell(UIScreen("WhatsNewPopup"), "Setup", std::move(rules));
}

void UIRoot::ShowLuckyShotPopup(bool forUnlock) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    const LocalizationManager* texts = LocalizationManager::Instance();
    if (!texts || (forUnlock && !(configuration && configuration->LuckyShotIsEnabled()))) return;
    const char* title = "go_play_lucky_shot";
    const char* description = "go_play_lucky_shot_desc";
    const char* button = "start_tutorial_bt";
    if (forUnlock) {
        *GameManager::CanShowLuckyShotAvailable = false;  // this popup announces it
        const TutorialManager* tutorials = TutorialManager::Get();
        bool isLearnt = !tutorials || tutorials->GetStateDone("OpenTimedBagsTutorial");
        title = "unlock_title";
        description = isLearnt ? "unlocked_lucky_shot_descr" : "unlocked_lucky_shot_in_tutorial";
        if (!isLearnt) button = "pausepopup_close";
    }
    PushAndTell(UIScreen("CareerUnlockedPopup"), "OnShowForLS",
                Values{texts->GetLocaleString(title), texts->GetLocaleString(description),
                       texts->GetLocaleString(button), forUnlock});
}

void UIRoot::ShowLevelUpPopup(int level) {
    const ConfigurationManager* configuration = ConfigurationManager::Instance();
    if (!configuration) return;
    int cash = configuration->GetLevelUpGoldPrize(level - 1), coins = configuration->GetLevelUpCashPrize(level - 1);
    bool isCoins = cash < 1;
    TellAndPush(UIScreen("LevelUpPopup"), "Setup", Values{level, isCoins ? coins : cash, isCoins});
    TriggerLevelUpPromotionEvents(level);
}

void UIRoot::TriggerLevelUpPromotionEvents(int level) {
    RaiseLevelUpPromotionEvents(level);
}

// --- Pages

static void Tell(const UIScreen& page, std::string_view method) {
    if (page.IsActive()) page.Object()->Call(method);
}

SpecialEventExtraLifePopup* UIRoot::GetExtraLifePopup() const {
    return UIScreenOf<SpecialEventExtraLifePopup>("ExtraLifePopup");
}

void UIRoot::ResetRewardPageComingBackFromShop() {
    if (RewardPage.Object()) RewardPage.Object()->Call("ResetComingBackFromShop");
}

void UIRoot::ForceRewardPageClosing() {
    Tell(RewardPage, "ForceClose");
}

void UIRoot::ForceMatchMakingPageClosing() {
    Tell(MatchMakingPage, "ForceClose");
}

void UIRoot::OnSpecialEventEndReward() {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    const CustomViewManager* views = CustomViewManager::Get();
    const auto event = events ? events->ShownDescription() : nullptr;
    if (!event || !views) return;
    std::string name = views->GetSpecialEventEndRewardPageName(event->customEventTag);
    if (name.empty() && events->HasVisibleEvent())  // the championship is over, and a cup without such a page is active
        name = views->GetSpecialEventEndRewardPageName(events->GetVisibleEvent()->thisEvent->customEventTag);
    UIPage* page = UIManager::Get()->GetPage(name);
    auto* reward = page ? page->Get<UIWCEndRewardPage>() : nullptr;
    if (!reward) return;
    reward->ShowCollect = true;
    if (events->HasVisibleEvent()) reward->visibleEvent = events->GetVisibleEvent()->thisEvent;
    *UIWCEndRewardPage::SendServerRequest = *UIWCEndRewardPage::AwardConsumed = false;
    *UIWCEndRewardPage::AwardReceived = true;
    UIManager::Get()->GoToPage(name);
}

// --- Posting what was won

void UIRoot::PrepareShareForFacebookAcquisition(bool isMessageToShare, const std::string& message, const std::string&) {
    hasToShareOnFacebookAcquisition_ = isMessageToShare;
    messageToShare_ = message;
}

void UIRoot::AddAcquisitionExtraCallback() {
    if (acquisitionFeedbackGo)
        acquisitionFeedbackGo->extracallback = [root = engine::Ref<UIRoot>(this)] {
            if (root) root->OnFacebookAcquisitionExtraCallback();
        };
}

void UIRoot::AddAcquisitionCustomCallback(const Callback& callback) {
    if (acquisitionFeedbackGo) acquisitionFeedbackGo->extracallback = callback;
    if (acquisitionPackFeedbackGo) acquisitionPackFeedbackGo->extracallback = callback;
}

void UIRoot::OnFacebookAcquisitionExtraCallback() {
    using Realm = vazizo::create_session::realm_enum;
    const PlayerData* player = PlayerData::Instance();
    ZireriZadoruzi* network = ZireriZadoruzi::Instance();
    if (!hasToShareOnFacebookAcquisition_ || !player || player->loginData.realm != Realm::facebook) return;
    if (!network || !network->IsLoggedIn()) return;
    hasToShareOnFacebookAcquisition_ = false;
    network->SafeFeed(messageToShare_, [root = engine::Ref<UIRoot>(this)](bool) {
        if (root) root->messageToShare_.clear();
    });
}
