#include "events/league/UIWCInfoPopup.h"

#include "config/ConfigurationManager.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/ActiveEventState.h"
#include "events/league/UIWcInfoTab.h"
#include "events/league/wcPrizeEntry.h"
#include "events/SpecialEventsManager.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/UISound.h"
#include "ui/widgets/ButtonStateSwapper.h"

DESCRIBE(UIWCInfoPopup, UIWindow) {
    FIELDS(tabsList, buttons, infoTab, scroller, ticketImg, root, vipHeight, nonVipHeight);
    FIELDS(tfVipPassDesc, tfVipPassLabel, tfNew, vipBt);
    METHODS(Signal_OnTabRelease, Signal_OnVipPassRelease, ClosePopupInternal);
}

void UIWCInfoPopup::OnShow() {
    SetTabsForIndex(prevActiveTab_ = 0);
    SetupPrizeScroller();
    SetupInfo();
    SetupVip();
    ticketImg->SetSprite(UIData::Get()->GetSpecialEventTicketIcon());
    Enter();
    UISound::Panel();
}

void UIWCInfoPopup::OnLeft() {
    scroller->Clear();
    infoTab->Clear();
    Remove();
}

void UIWCInfoPopup::Signal_OnTabRelease(int index) {
    if (index == prevActiveTab_) return;
    UISound::Click();
    if (index >= 0 && index < std::ssize(tabsList)) SetTabsForIndex(prevActiveTab_ = index);
}

void UIWCInfoPopup::SetTabsForIndex(int index) {
    for (int tab = 0; tab < std::ssize(tabsList); ++tab) {
        tabsList[tab]->SetActive(tab == index);
        buttons[tab]->SetSelected(tab == index);
    }
    index == 0 ? infoTab->StartAnimations() : infoTab->StopAnimations();
}

void UIWCInfoPopup::SetupPrizeScroller() {
    const auto active = SpecialEventsManager::Get()->GetActiveEvent();
    if (!active) return;
    const auto prizes = ConfigurationManager::Instance()->GetSeasonalLeadeboardPrize(active->thisEventId);
    scroller->Populate(std::vector<std::any>(prizes.begin(), prizes.end()), static_cast<int>(prizes.size()));
}

void UIWCInfoPopup::SetupInfo() {
    infoTab->Show();
}

void UIWCInfoPopup::SetupVip() {
    const auto active = SpecialEventsManager::Get()->GetActiveEvent();
    root->SetHeight(active && ShowVipOffer(active->thisEventId) ? vipHeight : nonVipHeight);
}

void UIWCInfoPopup::Signal_OnVipPassRelease() {
    if (Press(Gate::Inputs, "")) OpenVipPass(Place::Info);
}
