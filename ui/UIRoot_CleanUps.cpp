// Closes many panels at once.
#include "events/CustomViewManager.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "promotions/game/packs/PromoManager.h"
#include "promotions/game/VazizoPromotions.h"
#include "social/network/ZireriZadoruzi.h"
#include "ui/UIManager.h"
#include "ui/UIPanel.h"
#include "ui/UIRoot.h"

static void CallIfShown(const UIScreen& popup, std::string_view method) {
    if (popup.IsActive()) popup.Object()->Call(method);
}

void UIRoot::RemoveAllPanels() {
    const UIScreen* const panels[] = {&mainMoreGo,
                                      &AchievementsPanel,
                                      &waitConnectionPanelGo,
                                      &continuePlayPanel,
                                      &infoSingleStatPanel,
                                      &WaitingPanel,
                                      &waitingMiniPanelGo,
                                      &acquisitionFeedbackGo,
                                      &acquisitionPackFeedbackGo,
                                      &feedbackNegativeMessageGo,
                                      &feedbackMessageGo,
                                      &networkErrorGo,
                                      &freeCashGo,
                                      &dailyBonusPanel,
                                      &promoBagProposePanel,
                                      &infoBallsPanel,
                                      &ballsBonusPanel,
                                      &upgradeGamePanel,
                                      &creditsPanel,
                                      &languagePanel,
                                      &leaderboardInfoLeaguePanel,
                                      &leaderboardInfoPanel,
                                      &leaderboardLastResultsPanel,
                                      &competitionPrizePanel,
                                      &wheelPanel,
                                      &infoWheelPanel,
                                      &playWithFriendsPanel,
                                      &friendsInvitePanel,
                                      &facebookInviteLoginPanel,
                                      &fbInviteRewardPanel,
                                      &sendGiftsPanel,
                                      &skillsPanel,
                                      &infoSkillsPanel,
                                      &careerTierPanel,
                                      &careerRefillPanel,
                                      &ballsPanel,
                                      &infoTimedBagPanel,
                                      &shopBagsDescriptionPanel,
                                      &shopBallsDescriptionPanel,
                                      &prizeAcquiredPanel,
                                      &UserProfilePanel};
    for (const UIScreen* panel : panels) SwitchOff(*panel);
    if (ZireriZadoruzi* network = ZireriZadoruzi::Instance()) network->HideFBLikeButton();
    RemoveBecomeVipPanel();
    if (CupPresentationPanel.Object()) CupPresentationPanel.Object()->Call("OnHide", true);
    RemovePrivacyPolicyPanel();
    RemovePromoPanels();
}

void UIRoot::RemovePromoPanels() {
    if (VazizoPromotions* promotions = VazizoPromotions::Instance()) promotions->UnloadAllPromoPanel();
    PromoManager::RemoveAllPromoPanels();
}

void UIRoot::RemoveAllPanelsForChallenge() {
    for (const engine::Ref<UIPanel>& panel : std::vector(activePanelList_))  // a copy: panels that close leave the list
        if (panel) panel->Owner().Send("OnForcedRemove");
    if (UIManager* manager = UIManager::Get()) manager->Owner().Broadcast("UpdateInterface");
    RemoveUserInfoPanel(true);
    RemoveChangeNamePanel();
    RemoveAllPanels();
}

void UIRoot::RemovePanelsOfflineMode() {
    RemovePanelsConnectionLost(true);
    RemoveWaitConnectionPanel();
}

void UIRoot::RemovePanelsConnectionLost(bool forced) {
    RemoveFreeCashPopup();
    RemovePromoBagProposePanel();
    RemoveWaitingMiniPanel();
    RemoveWaitingPanel();
    RemoveFeedbackNegativeMessage();
    RemoveFeedbackMessage();
    RemovePrizeAcquiredPanel();
    RemoveAcquisitionFeedback();
    RemoveAcquisitionPackFeedback();
    RemoveCompetitionPrizePanel();
    RemoveUserInfoPanel(true);
    RemoveFriendsInvitePanel();
    RemoveFacebookInviteLoginPanel();
    RemoveFacebookInviteRewardPanel();
    RemoveCareerTierPanel();
    RemoveContinuePlayPanel();
    RemoveInfoSingleStatPanel();
    RemoveBallsPanel();
    RemoveBallsBonusPanel();
    RemoveInfoTimedBagPanel();
    RemoveShopBagsDescriptionPanel();
    RemoveCareerRefillPanel();
    RemoveAchievementsMenu();
    RemoveUserProfile(true);
    RemoveCupPresentation(true);
    RemoveVideoAdsCareerRefillPanel();
    RemoveSpecialEventProgressPage();
    ForceRewardPageClosing();
    ForceMatchMakingPageClosing();
    RemoveUpgradeGamePanel();
    RemoveAllForSpecialEvents();
    RemoveDailyDealDescriptionPanel();
    RemoveBecomeVipPanel();
    if (mainMoreGo.IsActive()) RemoveMainMorePopup();
    CallIfShown(specialEventEnterPopup, "ForceClosing");
    CallIfShown(popupPromoConfirm, "OnClose");
    RemoveInputBlockingPanel();
    if (forced) {
        RemoveWheelPanel();
        if (UIManager* manager = UIManager::Get()) manager->ClearPopups();
    }
    RemovePlayWithFriendsPanel();
    RemovePromoPanels();
    RemoveSkillsPanel();
}

void UIRoot::RemoveAllForSpecialEvents() {
    const SpecialEventsManager* events = SpecialEventsManager::Get();
    const CustomViewManager* views = CustomViewManager::Get();
    const auto event = events ? events->ActiveDescription() : nullptr;
    if (!event || !views) return;
    const std::string& tag = event->customEventTag;
    std::vector<std::string> names = views->GetAllPagesNames(tag), popups = views->GetAllPopupNames(tag);
    names.insert(names.end(), popups.begin(), popups.end());
    for (const std::string& name : names) SwitchOff(UIScreen(name.c_str()));
}
