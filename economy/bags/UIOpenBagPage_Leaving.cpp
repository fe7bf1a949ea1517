#include "analytics/VazizoAnalyticsEvents.h"
#include "app/GameManager.h"
#include "customization/pages/UICustomizePage.h"
#include "economy/bags/BagKinds.h"
#include "economy/bags/UIOpenBagPage.h"
#include "economy/shop/UIShopScrollerPage.h"
#include "economy/timedbags/UITimedBagsBar.h"
#include "events/ActiveEventState.h"
#include "events/CustomViewManager.h"
#include "events/entry/SpecialEventTicketItem.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventsManager.h"
#include "net/ServerConnection.h"
#include "progression/minigames/LuckyShotManager.h"
#include "progression/tutorial/TutorialManager.h"
#include "screens/match/results/UIRewardPage.h"
#include "screens/menu/rewards/UIFreeCashPopup.h"
#include "ui/shell/CurrencyBarManager.h"
#include "ui/Show.h"
#include "ui/UIManager.h"
#include "ui/UIPage.h"
#include "ui/UIRoot.h"
#include "ui/UISound.h"

void UIOpenBagPage::Signal_OnBackRelease() {
    if (!inputsEnabled || !UIRoot::IsInputValid()) return;
    backClose = true;
    if (ticket_ && !ticket_->finished) return Signal_OnTicketItemRelease();  // its arrival calls this again
    inputsEnabled = false;
    UpdateEquippedItems();
    UISound::Click();

    if (*isInCareer) {
        UIManager::Get()->GoToPage("Career3DPage");
    } else if (*FromVideoAds && std::exchange(*UIFreeCashPopup::FromShop, false)) {
        BackToShop("DailyDeals");
        UIRoot::Instance()->ShowFreeCashPopup(true);
    } else if (*FromLuckyShot) {
        LuckyShotManager::Instance()->Setup();
    } else if (*FromCupRewardPage) {
        BackToCupEvent();
    } else if (IsTimedBag(bagCategory) || *fromGifgBag || *FromReward || *FromSpinAndWin || *FromVideoAds) {
        BackToOrigin();
    } else {
        const std::string desired = std::exchange(*desiredShopSectionOnBack, "Bags");
        BackToShop(*FromDailyDeal ? "DailyDeals" : fromPOM ? "Pom" : desired);
    }
    fromPOM = false;
}

void UIOpenBagPage::BackToOrigin() {
    const bool isTimed = IsTimedBag(bagCategory);
    *prevPage = UIManager::Get()->PreviousPageName();
    if (isTimed || *FromSpinAndWin || *FromVideoAds || *prevPage == "OpenBagPage") *prevPage = "MainPage";
    if (*FromReward) *UIRewardPage::justReturned = true;
    if (*FromSpinAndWin) {
        UIRoot::Instance()->ShowWheelPanel();
        CurrencyBarManager::Get()->BackToPrevious();
    }
    if (*FromVideoAds) UIRoot::Instance()->ShowFreeCashPopup(false);
    if (isTimed) {
        if (TutorialManager* tutorial = TutorialManager::Get()) tutorial->CompleteOpenTimedBagTutorialFlow();
        *UITimedBagsBar::goingToOpenTimedBag = false;
    }
    GameManager::GoToPage(std::string(*prevPage));
}

void UIOpenBagPage::BackToShop(const std::string& section) {
    if (VazizoAnalyticsEvents* analytics = VazizoAnalyticsEvents::Instance()) analytics->IgnoreNextUpdateLastPage();
    UIManager::Get()->GoToPage("MainPage");
    *UIShopScrollerPage::areaToBeShownAtStartup = section;
    UIManager::Get()->PushPopup("ShopScrollerPage");
}

void UIOpenBagPage::BackToCupEvent() {
    GameManager::Instance()->OnChangingToPage("MainPage", false);
    const SpecialEventsManager& events = *SpecialEventsManager::Get();
    const auto event = events.HasActiveEvent() ? events.GetActiveEvent() : nullptr;
    std::string page, popup;
    if (event && event->IsInOngoingState(true)) {
        const CustomViewManager& views = *CustomViewManager::Get();
        const std::string& tag = event->thisEvent->customEventTag;
        if (event->isPlaying) {
            page = views.GetSpecialEventProgressPageName(tag);
        } else if (!event->IsCompleted() || event->thisEvent->isEndless) {
            popup = views.GetSpecialEventEnterPopupName(tag);
            if (popup.empty()) page = views.GetSpecialEventEnterPageName(tag);
            if (!popup.empty() || !page.empty()) UIRoot::SetInputsEnabled(false);
        }
    }
    UIManager::Get()->GoToPage(page.empty() ? "MainPage" : page);
    if (!popup.empty()) UIManager::Get()->PushPopup(popup);
}

void UIOpenBagPage::Signal_OnCustomizeRelease() {
    if (!inputsEnabled || !Press()) return;
    UpdateEquippedItems();
    ServerConnection& server = *ServerConnection::Instance();
    if (*FromReward && server.state != ClientState::Playing && !server.OpponentDisconnect)
        server.DeclineRematchRequest();
    backClose = true;
    *FromLuckyShot = *UITimedBagsBar::goingToOpenTimedBag = fromPOM = false;
    *UICustomizePage::prevPage = "MainPage";
    GameManager::GoToPage("HubPage");
}

void UIOpenBagPage::Signal_OnHide() {
    const UIPage* next = UIManager::Get()->NextPage();
    const std::string nextName = next ? next->Owner().Name() : "";
    const bool leaves = nextName != "OpenBagPage";
    if (nextName != "LuckyShotIngame") *FromLuckyShot = false;
    CloseBag(leaves || backClose);
    if (!leaves) return;
    *isInCareer = *FromReward = *FromSpinAndWin = *FromVideoAds = *FromDailyDeal = *FromCupRewardPage = false;
    for (auto* unopened : {&*LastSpinEnadWinBagReward, &*LastVideoAdsBagReward, &*LastLuckyShotBagReward})
        unopened->reset();
}

void UIOpenBagPage::Hide() {
    *FromLuckyShot = false;
    CloseBag(backClose);
}

void UIOpenBagPage::CloseBag(bool endsBag) {
    UICustomRewardPage::Signal_OnHide();
    if (std::exchange(noCardShown_, false)) SendBagCloseAchievementEvent();
    if (endsBag) {
        StopBagRewardCoroutine();
        Show(BagObject, false);
        ClearEquipTokens();
        Show(stage, false);
        UIRoot::Instance()->RemovePromoBagProposePanel();
        UpdateEquippedItems();
    }
    RestoreStage();
    *fromGifgBag = *FromSkillsPanel = *FromTimedBags = *FromSkillsInvitePanel = *FromLuckyShot = false;
}
